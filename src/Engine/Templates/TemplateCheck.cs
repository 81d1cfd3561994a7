using System.Reflection;

namespace Bandwagon.Engine;

/// <summary>
/// Reads all built-in templates and animations as the game would, and finds what is wrong with them before a player does: elements that a class
/// needs and the template lacks, and names that lead nowhere.
/// </summary>
public static class TemplateCheck
{
    /// <summary>Whether there is something of this name. The game adds its text tables.</summary>
    public static Dictionary<NameKind, Func<string, bool>> Exists { get; } = new()
    {
        [NameKind.Sprite] = Sprites.Exists,
        [NameKind.TextStyle] = HasTextStyle,
        [NameKind.TextKey] = _ => true,
        [NameKind.Figure] = name => FigureRig.Names.Contains(name),
        [NameKind.Animation] = name => AssetFiles.Exists($"animations/{name}.anim"),
        [NameKind.Effect] = name => ParticleSystem.EffectNames.Contains(name),
        [NameKind.Sound] = name => SoundLibrary.Names.Contains(name),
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
            if (!compiler.IsBase)
                problems.AddRange(compiler.BrokenPromises);
            problems.AddRange(compiler.MethodsAbove.Where(method => !TemplateMethods.IsKnown(method.Name, method.Signature))
                .Select(method => $"{method.Line}: no component has a public method {method.Name} for {method.Event}"));
            problems.AddRange(TemplateSlips.Find(compiler));
            problems.AddRange(compiler.Texts.SelectMany(text => Check(text, compiler)));
        }
        foreach (var file in AssetFiles.List("animations", "*.anim"))
            problems.AddRange(AnimationFile.Read(Path.GetFileNameWithoutExtension(file))!.Problems);
        return [.. problems.Distinct()];
    }

    private static IEnumerable<string> Check(PlannedText text, TemplateCompiler template)
    {
        if (text.Value == "")
            return [];
        if (Text.KeyOf(text.Value) is { } key)
            return Exists[NameKind.TextKey](key) ? [] : [$"{text.Line}: there is no text \"{key}\""];
        var kind = text.Member.GetCustomAttribute<NamesAttribute>()?.Kind;
        if (kind is { } known && !Exists[known](text.Value))
            return [$"{text.Line}: there is no {TemplateMembers.NameOf(text.Member)} \"{text.Value}\""];
        return kind == NameKind.Animation ? CheckAnimation(text, template) : text.Member.DeclaringType == typeof(Figure) ? CheckFigure(text, template) : [];
    }

    /// <summary>Skins, faces and moves are those of the rig.</summary>
    private static IEnumerable<string> CheckFigure(PlannedText text, TemplateCompiler template)
    {
        var rig = template.Texts.Find(t => t.Component == text.Component && t.Member.Name == nameof(Figure.Rig))?.Value;
        if (rig is not null && FigureRig.Get(rig)?.Knows(text.Member.Name, text.Value) == false)
            yield return $"{text.Line}: {rig} has no {TemplateMembers.NameOf(text.Member)} \"{text.Value}\"";
    }

    /// <summary>What an animation moves must stand below its animator.</summary>
    private static IEnumerable<string> CheckAnimation(PlannedText text, TemplateCompiler template)
    {
        var animator = template.Nodes.Find(n => n.Components.Exists(c => c.Index == text.Component))!;
        var below = template.Nodes.Where(n => n.Index > animator.Index && n.Index <= animator.LastIndex).Select(n => n.Name).Append("").ToHashSet();
        return AnimationFile.Read(text.Value)!.Tracks.Select(track => track.Target).Distinct().Where(target => !below.Contains(target))
            .Select(target => $"{text.Line}: {text.Value} moves {target}, and there is none");
    }

    /// <summary>Styles come also in the tones of a palette: "button-gold".</summary>
    private static bool HasTextStyle(string name)
    {
        var styles = Theme.TextStyleNames.ToList();
        var dash = name.LastIndexOf('-');
        return styles.Contains(name) || (dash > 0 && styles.Contains(name[..dash]) && Theme.ColorNames.Contains(name[(dash + 1)..]));
    }
}
