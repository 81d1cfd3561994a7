namespace Bandwagon.Engine;

/// <summary>The game's own fonts, and those of the system for characters that they lack.</summary>
internal static class Fonts
{
    private static readonly string[] s_folders =
    [
        "/usr/share/fonts", "/usr/local/share/fonts", "/System/Library/Fonts", "/Library/Fonts",
        Environment.GetFolderPath(Environment.SpecialFolder.Fonts),
        Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.UserProfile), ".fonts"),
        Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.UserProfile), ".local/share/fonts"),
    ];

    private static readonly Dictionary<string, FontFace> s_own = [];
    private static readonly List<FontFace> s_foreign = [];
    private static readonly HashSet<int> s_lacking = [];
    private static string[]? s_files;

    /// <summary>"black", "bold" or "regular"; what is missing is replaced by any other font, and logged once.</summary>
    public static FontFace Get(string name)
    {
        if (s_own.TryGetValue(name, out var face))
            return face;
        var file = $"Roboto-{char.ToUpperInvariant(name[0])}{name[1..].ToLowerInvariant()}.ttf";
        var path = new[] { AssetFiles.Folder, Path.Combine(AppContext.BaseDirectory, "assets") }.Select(f => Path.Combine(f, "fonts", file)).FirstOrDefault(File.Exists);
        var typeface = path is null ? null : SKTypeface.FromFile(path);
        if (typeface is null)
        {
            Log.Error($"There is no font \"{name}\": fonts/{file} is missing or broken.");
            typeface = SystemFiles().Select(f => SKTypeface.FromFile(f)).FirstOrDefault(t => t is { IsEmpty: false }) ?? SKTypeface.Empty;
        }
        return s_own[name] = new FontFace(typeface);
    }

    public static void Reload() => s_own.Clear();

    /// <summary>The face itself, or one of the system that has this character; the face itself again (it draws a box) if there is none.</summary>
    public static FontFace For(int character, FontFace face)
    {
        if (face.Glyph(character) != 0 || s_lacking.Contains(character >> 7))
            return face;
        foreach (var known in s_foreign)
        {
            if (known.Glyph(character) != 0)
                return known;
        }
        if (FindTypeface(character) is { } found)
        {
            s_foreign.Add(new FontFace(found));
            return s_foreign[^1];
        }
        s_lacking.Add(character >> 7);
        return face;
    }

    private static SKTypeface? FindTypeface(int character)
    {
        // The system's own search answers with an empty face on some builds, so look into the files then.
        if (SKFontManager.Default.MatchCharacter(character) is { IsEmpty: false } matched && Has(matched, character))
            return matched;
        foreach (var file in SystemFiles())
        {
            var typeface = SKTypeface.FromFile(file);
            if (typeface is null)
                continue;
            if (Has(typeface, character))
                return typeface;
            typeface.Dispose();
        }
        return null;
    }

    private static bool Has(SKTypeface typeface, int character)
    {
        using var font = new SKFont(typeface, 16);
        return font.ContainsGlyph(character);
    }

    /// <summary>Plain and widely equipped fonts first.</summary>
    private static string[] SystemFiles() => s_files ??= s_folders
        .Where(Directory.Exists)
        .SelectMany(f => Directory.EnumerateFiles(f, "*", new EnumerationOptions { RecurseSubdirectories = true, IgnoreInaccessible = true }))
        .Where(f => Path.GetExtension(f).ToLowerInvariant() is ".ttf" or ".otf" or ".ttc")
        .OrderBy(f => Path.GetFileName(f) is var n && (n.Contains("Sans") || n.Contains("Arial") || n.Contains("CJK")) ? 0 : 1)
        .ThenBy(f => Path.GetFileName(f) is var n && (n.Contains("Italic") || n.Contains("Oblique") || n.Contains("Mono")) ? 1 : 0)
        .ThenBy(f => f, StringComparer.Ordinal)
        .ToArray();
}
