namespace Bandwagon.Engine;

/// <summary>
/// Head and shoulders of a figure on a badge, or without one. Who wears a high hat stands a little further away. A figure that is a thing has a view of its
/// own for each skin, named like it.
/// </summary>
internal sealed class PortraitSprite(string name, string who, string colors, BadgeFrame frame, string rim = "")
    : BadgeSprite(name, new Vector2(82), colors, frame, rim)
{
    /// <summary>Room above the hat, in the space of the figure.</summary>
    private const float Air = 6;

    /// <summary>Around a thing, as a share of the side.</summary>
    private const float ThingMargin = 0.085f;

    /// <summary>"RIG:SKIN colours frame", with :FACE behind the skin if it is another than usual; null if it is something else.</summary>
    public static PortraitSprite? Read(string name)
    {
        // A player's name may have blanks and colons in it.
        var words = name.Split(' ');
        return words.Length > 2 && name.Contains(':') && Enum.TryParse<BadgeFrame>(words[^1], true, out var frame)
            ? new PortraitSprite(name, string.Join(' ', words[..^2]), words[^2].Replace(',', ' '), frame) : null;
    }

    public override Sprite WithRim(string palette) => new PortraitSprite($"{Name}+{palette}", who, Colors, Frame, palette);

    public override Sprite Bare() => new PortraitSprite($"{Name}+{Sprites.Bare}", who, Colors, BadgeFrame.None);

    protected internal override void Paint(SKCanvas canvas, Vector2 size, float pressed)
    {
        var side = Math.Min(size.X, size.Y);
        canvas.Translate((size.X - side) / 2, (size.Y - side) / 2);
        if (Frame != BadgeFrame.None)
        {
            side = PaintTile(canvas, side);
            using var face = Face(side);
            canvas.ClipRoundRect(face, antialias: true);
        }
        var (first, last) = (who.IndexOf(':'), who.LastIndexOf(':'));
        var rig = FigureRig.Get(who[..first]) ?? throw new InvalidDataException($"there is no figure \"{who[..first]}\"");
        var person = first == last ? new FigureStill(rig, who[(first + 1)..]) : new FigureStill(rig, who[(first + 1)..last], who[(last + 1)..]);
        if (rig.Knows(nameof(Figure.View), person.Skin))
        {
            var margin = side * ThingMargin;
            person.Draw(canvas, rig.View(person.Skin), SKRect.Create(margin, margin, side - (2 * margin), side - (2 * margin)));
            return;
        }
        var view = rig.View("portrait");
        view.Top = Math.Min(view.Top, person.Head.Top - Air);
        if (Frame == BadgeFrame.None)
            view.Inflate(Math.Max(0, Math.Max(view.Left - person.Head.Left, person.Head.Right - view.Right)), 0);
        var edge = Frame == BadgeFrame.None ? 0 : Border(side);
        person.Draw(canvas, view, SKRect.Create(edge, edge, side - (2 * edge), side - (2 * edge)));
    }
}
