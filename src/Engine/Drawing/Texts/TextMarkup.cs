/*
 * Splits a marked-up string into spans, each carrying the look that holds for its stretch. Parse
 * goes from one '<' to the next, Open turns an opening tag into a changed copy of the current
 * look, and a stack keeps the look to return to on closing. Whatever is not recognised stays
 * inside the running stretch.
 */
namespace Bandwagon.Engine;

/// <summary>A stretch of text with one look.</summary>
internal readonly record struct TextSpan(string Text, bool Bold, float Size, SKColor? Color);

/// <summary>
/// Reads the tags in a text: &lt;b&gt;, &lt;size=25&gt; and &lt;color=#RRGGBBAA&gt;, each closed by its like. What is no such tag stays as text.
/// </summary>
internal static class TextMarkup
{
    public static List<TextSpan> Parse(string text)
    {
        var spans = new List<TextSpan>();
        var open = new Stack<(string Name, TextSpan Before)>();
        var look = new TextSpan("", false, 0, null);
        var from = 0;
        for (var at = text.IndexOf('<'); at >= 0; at = text.IndexOf('<', at + 1))
        {
            var end = text.IndexOf('>', at);
            if (end < 0)
                break;
            var tag = text[(at + 1)..end];
            // Only the innermost open tag can be closed: with b and then size open, a closing b
            // stays as text.
            var next = open.TryPeek(out var last) && tag == "/" + last.Name ? last.Before : Open(tag, look);
            // As from stays put, the '<' remains in the text, and the search resumes right behind
            // it, so a lone '<' can't swallow a real tag after it.
            if (next is null)
                continue;
            Add(spans, look, text[from..at]);
            if (tag[0] == '/')
                open.Pop();
            else
                open.Push((tag.Split('=')[0], look));
            look = next.Value;
            from = end + 1;
            at = end;
        }
        Add(spans, look, text[from..]);
        return spans;
    }

    private static void Add(List<TextSpan> spans, TextSpan look, string text)
    {
        if (text != "")
            spans.Add(look with { Text = text });
    }

    private static TextSpan? Open(string tag, TextSpan look)
    {
        var equals = tag.IndexOf('=');
        var value = equals < 0 ? "" : tag[(equals + 1)..].Trim('\'', '"');
        switch (equals < 0 ? tag : tag[..equals])
        {
            case "b":
                return look with { Bold = true };
            // Zero is refused because a Size of 0 marks a span without a size tag.
            case "size" when float.TryParse(value, System.Globalization.CultureInfo.InvariantCulture, out var size) && size > 0:
                return look with { Size = size };
            case "color" when Theme.TryColor(value, out var color):
                return look with { Color = color };
            default:
                return null;
        }
    }
}
