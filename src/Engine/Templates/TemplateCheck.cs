namespace Bandwagon.Engine;

/// <summary>Reads all built-in templates and animations as the game would, and finds what is wrong with them before a player does.</summary>
public static class TemplateCheck
{
    /// <summary>Texts in templates that name something else, by component class and member. Other subsystems add theirs.</summary>
    public static Dictionary<string, Func<string, bool>> Names { get; } = new()
    {
        ["Image.Sprite"] = Sprites.Exists,
        ["Clip.Shape"] = Sprites.Exists,
        ["MeshGraphic.Texture"] = Sprites.Exists,
        ["Toggle.OnSprite"] = Sprites.Exists,
        ["Toggle.OffSprite"] = Sprites.Exists,
        ["Text.Style"] = HasTextStyle,
        ["Figure.Rig"] = name => FigureRig.Names.Contains(name),
        ["Animator.Animation"] = name => AssetFiles.Exists($"animations/{name}.anim"),
    };

    /// <summary>Each with file and line; empty if all is well.</summary>
    public static List<string> Problems()
    {
        var problems = new List<string>();
        var texts = new TemplateTexts();
        texts.Set("", problems);
        foreach (var twice in AssetFiles.List("templates", "*.ui").GroupBy(Path.GetFileNameWithoutExtension).Where(g => g.Count() > 1))
            problems.Add($"Several templates have the name {twice.Key}: {string.Join(", ", twice)}");
        foreach (var name in texts.Names)
        {
            var compiler = new TemplateCompiler(texts, problems);
            compiler.Compile(name);
            foreach (var (member, value, place) in compiler.Texts)
            {
                if (value != "" && Names.TryGetValue($"{member.DeclaringType!.Name}.{member.Name}", out var exists) && !exists(value))
                    problems.Add($"{place}: there is no {member.Name.ToLowerInvariant()} \"{value}\"");
            }
        }
        foreach (var file in AssetFiles.List("animations", "*.anim"))
            problems.AddRange(AnimationFile.Read(Path.GetFileNameWithoutExtension(file))!.Problems);
        return [.. problems.Distinct()];
    }

    /// <summary>Styles come also in the tones of a palette: "button-gold".</summary>
    private static bool HasTextStyle(string name)
    {
        var styles = Theme.TextStyleNames.ToList();
        var dash = name.LastIndexOf('-');
        return styles.Contains(name) || (dash > 0 && styles.Contains(name[..dash]) && Theme.ColorNames.Contains(name[(dash + 1)..]));
    }
}
