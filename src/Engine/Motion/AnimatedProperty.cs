namespace Bandwagon.Engine;

/// <summary>
/// Something that animations can move: how its values are written, how an object has it, and how it is set from the value at rest and the track's.
/// Neutral is the track's value that changes nothing; where there is none, tracks replace the value at rest.
/// </summary>
internal sealed record AnimatedProperty(
    Func<string, Vector4?> Parse, Vector4? Neutral, Func<SceneObject, Vector4> Read, Action<SceneObject, Vector4, Vector4> Write)
{
    public static readonly Dictionary<string, AnimatedProperty> All = new()
    {
        ["position"] = new(Pair, Vector4.Zero, o => new Vector4(o.Position, 0, 0), (o, rest, v) => o.Position = new Vector2(rest.X + v.X, rest.Y + v.Y)),
        ["scale"] = new(Pair, Vector4.One, o => new Vector4(o.Scale, 0, 0), (o, rest, v) => o.Scale = new Vector2(rest.X * v.X, rest.Y * v.Y)),
        ["rotation"] = new(Single, Vector4.Zero, o => new Vector4(o.Rotation), (o, rest, v) => o.Rotation = rest.X + v.X),
        ["alpha"] = new(Single, Vector4.One, o => new Vector4(GroupOf(o).Alpha), (o, rest, v) => GroupOf(o).Alpha = Math.Clamp(rest.X * v.X, 0, 1)),
        ["color"] = new(Color, null, o => ReadColor(o, g => g.Color, SKColors.White), (o, _, v) => WriteColor(o, (g, c) => g.Color = c, v)),
        ["wash"] = new(Color, null, o => ReadColor(o, g => g.Wash, SKColors.Transparent), (o, _, v) => WriteColor(o, (g, c) => g.Wash = c, v)),
        ["sprite"] = new(_ => Vector4.Zero, Vector4.Zero, _ => Vector4.Zero, (_, _, _) => { }),
    };

    private static Vector4? Single(string text) => TemplateValue.TryNumbers(text, 1, out var n) ? new Vector4(n[0]) : null;

    private static Vector4? Pair(string text) => TemplateValue.TryVector(text, out var v) ? new Vector4(v, 0, 0) : null;

    private static Vector4? Color(string text) => TemplateValue.TryRead(typeof(SKColor), text, out var color) ? ToVector((SKColor)color!) : null;

    private static Group GroupOf(SceneObject o) => o.GetComponent<Group>() is { } group ? group : o.AddComponent<Group>();

    private static Vector4 ToVector(SKColor c) => new Vector4(c.Red, c.Green, c.Blue, c.Alpha) / 255;

    private static Vector4 ReadColor(SceneObject o, Func<Graphic, SKColor> get, SKColor none) =>
        ToVector(o.GetComponent<Graphic>() is { } graphic ? get(graphic) : none);

    private static void WriteColor(SceneObject o, Action<Graphic, SKColor> set, Vector4 v)
    {
        if (o.GetComponent<Graphic>() is not { } graphic)
            return;
        v = Vector4.Clamp(v, Vector4.Zero, Vector4.One) * 255;
        set(graphic, new SKColor((byte)v.X, (byte)v.Y, (byte)v.Z, (byte)v.W));
    }
}
