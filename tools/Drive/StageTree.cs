/*
 * Walks the scene depth first and writes each object before its children, two spaces deeper per
 * level. All calls append to one StringBuilder, so the order of the walk is the order of the
 * lines. What a component adds is picked by its type and state.
 */
using System.Text;
using Bandwagon.Engine;

namespace Bandwagon.Drive;

/// <summary>The stage in words: an object a line, children indented, with its place, its text and what is special about it.</summary>
public static class StageTree
{
    public static string Describe(IEnumerable<SceneObject> objects)
    {
        var lines = new StringBuilder();
        foreach (var o in objects)
            Describe(o, 0, lines);
        return lines.ToString().TrimEnd();
    }

    private static void Describe(SceneObject o, int depth, StringBuilder lines)
    {
        var box = o.StageRect;
        lines.Append(' ', depth * 2).Append(o.Name);
        // A hidden object ends its branch: neither its components nor its children are told.
        if (!o.ActiveSelf)
        {
            lines.AppendLine(" (hidden)");
            return;
        }
        // The middle comes first, then the size: a box from (10,20) to (110,60) gives [60,40
        // 100x40].
        lines.Append($" [{box.MidX:0},{box.MidY:0} {box.Width:0}x{box.Height:0}]");
        foreach (var component in o.Components.Where(c => !c.IsDestroyed))
            lines.Append(' ').Append(Describe(component));
        lines.AppendLine();
        foreach (var child in o.Children)
            Describe(child, depth + 1, lines);
    }

    /// <summary>
    /// The first arm that fits wins, so a Selectable that is off is told as such before later arms
    /// are tried.
    /// </summary>
    private static string Describe(Component component) => component switch
    {
        Text text => $"\"{text.Words.ReplaceLineEndings(" ")}\"",
        Selectable { IsInteractable: false } => $"{component.GetType().Name}(off)",
        Group { Alpha: < 1 } group => $"Group({group.Alpha:0.##})",
        Image { Sprite: not "" } image => $"{component.GetType().Name}({image.Sprite})",
        Figure figure => $"Figure({figure.Rig}:{figure.Skin})",
        ParticleSystem particles => $"ParticleSystem({particles.Effect})",
        _ => component.GetType().Name,
    };
}
