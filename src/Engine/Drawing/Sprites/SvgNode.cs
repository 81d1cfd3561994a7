/*
 * Turns the text of a drawing into a tree of elements with their attributes. Read walks through
 * the tags in order, keeps track of the innermost open element and hangs each new one below it.
 * Attributes stay raw text until Number, InheritedNumber or Numbers parses them, so a malformed
 * number only throws when it is asked for.
 */
using System.Globalization;
using System.Text.RegularExpressions;

namespace Bandwagon.Engine;

/// <summary>An element of a drawing's file.</summary>
internal sealed partial class SvgNode(string name, SvgNode? parent)
{
    /// <summary>
    /// Read refuses any attribute that isn't listed, "style" and "class" for example. One that the
    /// drawing code learns to use has to be added here too.
    /// </summary>
    private static readonly HashSet<string> s_known =
    [
        "xmlns", "id", "viewBox", "width", "height", "x", "y", "rx", "ry", "cx", "cy", "r", "d", "transform", "opacity", "clip-path",
        "fill", "fill-opacity", "stroke", "stroke-opacity", "stroke-width", "stroke-linecap", "stroke-linejoin", "stroke-dasharray",
        "x1", "y1", "x2", "y2", "gradientUnits", "gradientTransform", "offset", "stop-color", "stop-opacity",
    ];

    private readonly SvgNode? _parent = parent;
    private readonly Dictionary<string, string> _attributes = [];

    public string Name => name;

    public List<SvgNode> Children { get; } = [];

    /// <summary>An attribute of its own.</summary>
    public string? this[string attribute] => _attributes.GetValueOrDefault(attribute);

    /// <summary>The root. Only elements and their attributes count, and a drawing has no other text, so this little does (.NET's reader takes 3 MB).</summary>
    public static SvgNode Read(string file)
    {
        SvgNode? root = null, open = null;
        var read = 0;
        foreach (Match tag in Tag().Matches(file))
        {
            // The expression skips what it can't match. A "<" between the last tag and this one
            // therefore means a malformed element, while other text there is ignored.
            if (file.IndexOf('<', read, tag.Index - read) is >= 0 and var unread)
                throw new FormatException($"This is no element: {file[unread..tag.Index]}");
            read = tag.Index + tag.Length;
            // An end must name the innermost open element; then its parent is the open one again.
            if (tag.Groups["end"].Success)
                open = open?.Name == tag.Groups["end"].Value ? open._parent : throw new FormatException($"{tag} ends nothing.");
            if (!tag.Groups["name"].Success)
                continue;
            var node = new SvgNode(tag.Groups["name"].Value, open);
            open?.Children.Add(node);
            root ??= node;
            // Each attribute adds one capture to both groups, whichever quotes it has, so equal
            // indexes belong together.
            var (keys, values) = (tag.Groups["key"].Captures, tag.Groups["value"].Captures);
            for (var i = 0; i < keys.Count; i++)
            {
                if (!s_known.Contains(keys[i].Value))
                    throw new FormatException($"Drawings can't have {keys[i].Value}=\"{values[i].Value}\".");
                node._attributes[keys[i].Value] = values[i].Value;
            }
            // An element that ends itself never becomes the open one, so what follows is its
            // sibling.
            if (!tag.Groups["empty"].Success)
                open = node;
        }
        return open is null && root is not null ? root : throw new FormatException($"<{open?.Name}> doesn't end.");
    }

    /// <summary>
    /// Blanks and commas separate alike: "0 0,24 24" gives four numbers. "10-5" isn't split and
    /// throws.
    /// </summary>
    public static float[] Numbers(string text) =>
        Array.ConvertAll(text.Split([' ', ','], StringSplitOptions.RemoveEmptyEntries), number => float.Parse(number, CultureInfo.InvariantCulture));

    public IEnumerable<SvgNode> All() => Children.SelectMany(child => child.All()).Prepend(this);

    /// <summary>An attribute that holds for all below it.</summary>
    public string? Inherited(string attribute) => this[attribute] ?? _parent?.Inherited(attribute);

    public float Number(string attribute, float missing = 0) => Parse(this[attribute], missing);

    public float InheritedNumber(string attribute, float missing) => Parse(Inherited(attribute), missing);

    /// <summary>
    /// The fallback is only for an absent attribute; text such as "50%" throws.
    /// </summary>
    private static float Parse(string? text, float missing) => text is null ? missing : float.Parse(text, CultureInfo.InvariantCulture);

    /// <summary>A comment, the end of an element, or its beginning with all attributes.</summary>
    [GeneratedRegex("""<!--.*?-->|<\?.*?>|</(?<end>[\w:]+)\s*>|<(?<name>[\w:]+)(\s+(?<key>[\w:-]+)\s*=\s*("(?<value>[^"]*)"|'(?<value>[^']*)'))*\s*(?<empty>/)?>""",
        RegexOptions.Singleline | RegexOptions.ExplicitCapture)]
    private static partial Regex Tag();
}
