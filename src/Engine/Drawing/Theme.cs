using System.Text.Json;

namespace Bandwagon.Engine;

/// <summary>The look of everything, by name: colours, text styles and the recipes of shapes. It is read from assets/theme.json.</summary>
public static class Theme
{
    /// <summary>What a palette holds, in its order; one that is left out is like the one before it.</summary>
    private static readonly string[] s_tones = ["top", "bottom", "lip", "outline"];

    private static readonly HashSet<string> s_missing = [];
    private static ThemeFile? s_file;
    private static Task<ThemeFile>? s_reading;
    private static Dictionary<string, SKColor> s_colors = [];
    private static string s_livery = "";

    static Theme() => AssetFiles.Changed += Reload;

    /// <summary>Tells everything drawn by name that the names may mean something else now.</summary>
    internal static int Version { get; private set; }

    internal static IReadOnlyDictionary<string, ShapeStyle> Shapes => Loaded.Shapes;

    /// <summary>Pictures that take the place of others.</summary>
    internal static IReadOnlyDictionary<string, string> SpriteNames => Loaded.Sprites;

    /// <summary>
    /// Another look for a while: what assets/liveries/NAME.json says of colours, texts, shapes and sprites counts in place of the theme's own words.
    /// "" is the theme as it is, and so is a name without a file.
    /// </summary>
    public static string Livery
    {
        get => s_livery;
        set
        {
            if (s_livery == value)
                return;
            s_livery = value;
            s_file = null;
            Sprites.Reload();
            Template.Recolour();
            AnimationFile.Forget();
            Refresh();
        }
    }

    /// <summary>The livery has a file, so what it names has its colours already.</summary>
    public static bool IsDressed => Loaded.IsDressed;

    /// <summary>The names of single colours and of palettes.</summary>
    public static IEnumerable<string> ColorNames => Loaded.Colors.Keys.Concat(Loaded.Palettes.Keys);

    public static IEnumerable<string> TextStyleNames => Loaded.Texts.Keys;

    private static ThemeFile Loaded => s_file ?? Load();

    /// <summary>
    /// A colour by name ("paper"), of a palette ("gold" is its lower tone, "gold-top" and "gold-lip" the others), or as #RRGGBB[AA];
    /// "/30" behind any of them leaves 30 % of its strength. An unknown name is logged once and comes out in a colour that can't be missed.
    /// </summary>
    public static SKColor Color(string name)
    {
        _ = Loaded;
        if (s_colors.TryGetValue(name, out var known))
            return known;
        if (TryColor(name, out var color))
            return s_colors[name] = color;
        Missing("colour", name);
        return s_colors[name] = SKColors.Magenta;
    }

    public static bool TryColor(string name, out SKColor color)
    {
        var slash = name.IndexOf('/');
        if (slash >= 0)
        {
            if (!TryColor(name[..slash], out color) || !float.TryParse(name.AsSpan(slash + 1), System.Globalization.CultureInfo.InvariantCulture, out var share))
                return false;
            color = color.WithAlpha((byte)MathF.Round(color.Alpha * Math.Clamp(share / 100, 0, 1)));
            return true;
        }
        if (name.StartsWith('#'))
            return TryHex(name, out color);
        if (Loaded.Colors.TryGetValue(name, out var text))
            return TryHex(text, out color);
        var dash = name.LastIndexOf('-');
        var tone = dash < 0 ? 1 : Array.IndexOf(s_tones, name[(dash + 1)..]);
        if (tone >= 0 && Loaded.Palettes.TryGetValue(dash < 0 ? name : name[..dash], out var tones) && tones.Length > 0)
            return TryHex(tones[Math.Min(tone, tones.Length - 1)], out color);
        color = default;
        return false;
    }

    /// <summary>The colour of a text style's letters, the upper one where it has two.</summary>
    public static SKColor TextColor(string style)
    {
        var look = TextStyle(style);
        return Tone(look.Color.Split(' ')[0], look.Palette);
    }

    /// <summary>
    /// A text style by name, also in the tones of a palette: "button-gold" is "button" with outlines for gold.
    /// An unknown one is logged once and comes out as plain text.
    /// </summary>
    internal static TextStyle TextStyle(string name)
    {
        var texts = Loaded.Texts;
        if (texts.TryGetValue(name == "" ? "body" : name, out var style))
            return style;
        var dash = name.LastIndexOf('-');
        if (dash > 0 && texts.TryGetValue(name[..dash], out style) && Loaded.Palettes.ContainsKey(name[(dash + 1)..]))
            return texts[name] = style with { Palette = name[(dash + 1)..] };
        Missing("text style", name);
        return texts[name] = texts.GetValueOrDefault("body") ?? new TextStyle();
    }

    /// <summary>
    /// To be called before anything else. It begins on workers what would hold up the first picture: Skia looks for the system's fonts before its first
    /// paint, the list of all content is made, and this file is read. Whoever needs them meanwhile waits by itself.
    /// </summary>
    public static void Prepare()
    {
        SkiaBuild.Choose();
        FreedMemory.Limit();
        Task.Run(() => new SKPaint().Dispose());
        Task.Run(() => AssetFiles.Find("theme"));
        s_reading = Task.Run(Read);
    }

    /// <summary>Reads the file again at the next use, for when other files have come.</summary>
    public static void Reload()
    {
        s_file = null;
        Fonts.Reload();
        Sprites.Reload();
        Refresh();
    }

    /// <summary>Has everything laid out and drawn anew, because names now mean something else.</summary>
    internal static void Refresh()
    {
        Version++;
        if (!World.Exists)
            return;
        foreach (var graphic in World.Current.FindAll<Graphic>())
        {
            graphic.Object.ContentChanged();
            graphic.Redraw();
        }
    }

    /// <summary>A colour where "top", "bottom", "lip" and "outline" mean those of a palette.</summary>
    internal static SKColor Tone(string name, string palette) =>
        palette != "" && s_tones.Contains(name.Split('/')[0]) ? Color(palette + "-" + name) : Color(name);

    private static ThemeFile Load()
    {
        s_colors = [];
        s_missing.Clear();
        s_file = s_reading?.Result ?? Read();
        s_reading = null;
        return s_livery != "" && ReadFile($"liveries/{s_livery}.json") is { } livery ? s_file.Wear(livery) : s_file;
    }

    private static ThemeFile Read()
    {
        var file = ReadFile("theme.json");
        if (file is null)
            Log.Error("There is no theme.json that can be read: everything is drawn plainly.");
        return file ?? new ThemeFile();
    }

    /// <summary>Null if there is none or it can't be read.</summary>
    private static ThemeFile? ReadFile(string path)
    {
        try
        {
            return AssetFiles.ReadText(path) is { } text ? PlainJson.Read<ThemeFile>(text) : null;
        }
        catch (JsonException e)
        {
            Log.Exception(e, path);
            return null;
        }
    }

    /// <summary>#RGB, #RRGGBB or #RRGGBBAA.</summary>
    private static bool TryHex(string text, out SKColor color)
    {
        color = default;
        if (text.Length == 4)
            text = $"#{text[1]}{text[1]}{text[2]}{text[2]}{text[3]}{text[3]}";
        if (text.Length is not (7 or 9) || text[0] != '#' || !uint.TryParse(text.AsSpan(1), System.Globalization.NumberStyles.HexNumber, null, out var value))
            return false;
        if (text.Length == 7)
            value = (value << 8) | 0xFF;
        color = new SKColor((byte)(value >> 24), (byte)(value >> 16), (byte)(value >> 8), (byte)value);
        return true;
    }

    private static void Missing(string kind, string name)
    {
        if (s_missing.Add(kind + name))
            Log.Error($"The theme has no {kind} \"{name}\".");
    }
}
