namespace Bandwagon.Engine;

/// <summary>
/// All pictures by name: the shapes of theme.json, the lines of the tables assets/sprites/**/*.txt ("name glyph colours frame"),
/// and the drawings and bitmaps beside them, named like their files. Portraits need no name: "RIG:SKIN colours frame" is one.
/// "NAME+palette" is a badge of the tables with a rim in that palette, "NAME+bare" what is on the badge, alone.
/// </summary>
public static class Sprites
{
    internal const string Bare = "bare";

    private static readonly Dictionary<string, Sprite> s_made = [];
    private static readonly List<(string File, Lazy<Sprite> Sprite)> s_drawings = [];
    private static Dictionary<string, Func<Sprite>>? s_known;
    private static Dictionary<string, float[]> s_borders = [];

    public static IEnumerable<string> Names => Known.Keys;

    /// <summary>What the finished pictures of sprites take, and may take, in bytes.</summary>
    public static long CachedBytes => PictureCache.Bytes;

    public static long MaxCachedBytes
    {
        get => PictureCache.MaxBytes;
        set => PictureCache.MaxBytes = value;
    }

    private static Dictionary<string, Func<Sprite>> Known => s_known ?? Load();

    public static bool Exists(string name) => Known.ContainsKey(name) || PortraitSprite.Read(name) is not null
        || (name.IndexOf('+') is > 0 and var plus && Known.ContainsKey(name[..plus]) && (name[(plus + 1)..] == Bare || Theme.TryColor(name[(plus + 1)..] + "-top", out _)));

    /// <summary>Never null: a missing or broken one is logged once and has a stand-in.</summary>
    public static Sprite Get(string name)
    {
        var known = Known;
        return s_made.TryGetValue(name, out var sprite) ? sprite : s_made[name] = Make(known, name);
    }

    /// <summary>
    /// Reads drawings on a worker. The first one takes as long as ten frames, and nobody should wait for it when he opens a screen. Broken ones are
    /// told of when they are asked for.
    /// </summary>
    /// <param name="isNeeded">Asked with each file.</param>
    public static void Prepare(Predicate<string> isNeeded)
    {
        _ = Known;
        Lazy<Sprite>[] drawings = [.. s_drawings.Where(drawing => isNeeded(drawing.File)).Select(drawing => drawing.Sprite)];
        Task.Run(() =>
        {
            foreach (var drawing in drawings)
            {
                try
                {
                    _ = drawing.Value;
                }
                catch (Exception)
                {
                    // It keeps its failure.
                }
            }
        });
    }

    /// <summary>Looks for all files again at the next use, for when others have come.</summary>
    public static void Reload()
    {
        s_known = null;
        s_made.Clear();
        PictureCache.Forget(0);
    }

    private static Sprite Make(Dictionary<string, Func<Sprite>> known, string name)
    {
        if (name.IndexOf('+') is > 0 and var plus && Exists(name) && PortraitSprite.Read(name) is null)
        {
            var (whole, how) = (Get(name[..plus]), name[(plus + 1)..]);
            return whole is not BadgeSprite badge ? whole : how == Bare ? badge.Bare() : badge.WithRim(how);
        }
        if (!known.TryGetValue(name, out var make))
        {
            if (PortraitSprite.Read(name) is { } portrait)
                return portrait;
            Log.Error($"There is no sprite \"{name}\".");
            return new MissingSprite(name);
        }
        try
        {
            return make();
        }
        catch (Exception e)
        {
            Log.Exception(e, $"Sprite \"{name}\"");
            return new MissingSprite(name);
        }
    }

    private static Dictionary<string, Func<Sprite>> Load()
    {
        s_known = [];
        s_borders = [];
        s_made.Clear();
        s_drawings.Clear();
        foreach (var (name, shape) in Theme.Shapes)
        {
            if (shape.Palettes.Length == 0)
                Add(name, () => new ShapeSprite(name, shape, ""));
            foreach (var palette in shape.Palettes)
                Add($"{name}-{palette}", () => new ShapeSprite($"{name}-{palette}", shape, palette));
        }
        var files = AssetFiles.List("sprites").ToLookup(file => AssetFiles.Bundles.Any(b => b.Contains(file)));
        foreach (var file in files[false])
            Read(file);
        var builtIn = s_known;
        s_known = [];
        foreach (var file in files[true])
            Read(file);
        foreach (var (name, make) in builtIn)
            s_known.TryAdd(name, make); // What was downloaded under the same name has taken its place.
        foreach (var (name, other) in Theme.SpriteNames)
        {
            if (s_known.TryGetValue(other, out var make))
                s_known[name] = make;
            else
                Log.Error($"There is no sprite \"{other}\" to take the place of \"{name}\".");
        }
        AssetFiles.ApplyVariants(s_known);
        return s_known;
    }

    private static void Read(string file)
    {
        var name = Path.GetFileNameWithoutExtension(file);
        switch (Path.GetExtension(file))
        {
            case ".txt":
                ReadTable(file);
                break;
            case ".svg":
                var drawing = new Lazy<Sprite>(() => SvgSprite.Load(name, AssetFiles.ReadBytes(file)!));
                s_drawings.Add((file, drawing));
                Add(name, () => drawing.Value);
                break;
            case ".png" or ".jpg" or ".webp":
                Add(name, () => BitmapSprite.Load(name, AssetFiles.ReadBytes(file)!, s_borders.GetValueOrDefault(name)));
                break;
        }
    }

    private static void Add(string name, Func<Sprite> make)
    {
        if (!s_known!.TryAdd(name, make))
            Log.Error($"Two sprites are named \"{name}\"; the first one counts.");
    }

    /// <summary>
    /// Lines of "name glyph colours frame", the frame being square, round or none, the colours a palette or "upper,lower", with a "figure:skin"
    /// in the glyph's place for a portrait;
    /// or of "name border left,top,right,bottom" for a bitmap whose corners keep their size.
    /// </summary>
    private static void ReadTable(string file)
    {
        var number = 0;
        foreach (var line in AssetFiles.ReadText(file)!.Split('\n'))
        {
            number++;
            var words = line.Split(' ', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);
            if (words.Length == 0 || words[0].StartsWith('#'))
                continue;
            if (words.Length == 3 && words[1] == "border" && Border(words[2]) is { } border)
                s_borders[words[0]] = border;
            else if (words.Length == 4 && Enum.TryParse<BadgeFrame>(words[3], true, out var frame))
                Add(words[0], () => MakeBadge(words, frame));
            else
                Log.Error($"{file}, line {number}: expected \"name glyph colours frame\", found \"{line.Trim()}\".");
        }
    }

    /// <summary>"TimerSandFull*3" is a pile of three.</summary>
    private static Sprite MakeBadge(string[] words, BadgeFrame frame)
    {
        var colors = words[2].Replace(',', ' ');
        if (words[1].Contains(':'))
            return new PortraitSprite(words[0], words[1], colors, frame);
        var glyph = words[1].Split('*');
        var count = glyph.Length > 1 ? int.Parse(glyph[1], System.Globalization.CultureInfo.InvariantCulture) : 1;
        return new GlyphSprite(words[0], Glyphs.Find(glyph[0]), colors, frame, count);
    }

    private static float[]? Border(string text)
    {
        var numbers = text.Split(',').Select(n => float.TryParse(n, System.Globalization.CultureInfo.InvariantCulture, out var value) ? value : -1).ToArray();
        return numbers.Length == 4 && numbers.All(n => n >= 0) ? numbers : null;
    }
}
