namespace Bandwagon.Engine;

/// <summary>Somebody who stands still: for pictures that are painted once.</summary>
internal sealed class FigureStill
{
    private readonly FigureBody _body;
    private readonly Pose _pose;

    /// <param name="rig">Who.</param>
    /// <param name="skin">What is worn, as <see cref="Figure.Skin"/>.</param>
    /// <param name="face">As <see cref="Figure.Face"/>.</param>
    /// <param name="move">The move as which it stands, at its beginning.</param>
    /// <param name="behind">Turns its back to us.</param>
    public FigureStill(FigureRig rig, string skin, string face = "", string move = "idle", bool behind = false)
    {
        Skin = skin;
        _body = new FigureBody(rig, rig.NewLook(skin, rig.Face(face), behind));
        _pose = new Pose(rig.Bones.Length, rig.Parts.Length);
        if (rig.Move(move) is { } posed)
            posed.Apply(0, _pose);
        else if (move is not ("" or "idle"))
            Log.Warning($"Figure \"{rig.Name}\" has no move \"{move}\".");
        _body.Solve(_pose);
    }

    public string Skin { get; }

    /// <summary>The box around the head with hair and hat, in the space of the drawings.</summary>
    public SKRect Head => _body.Head(_pose);

    /// <summary>Paints it so that a view of its rig, or any other part of the space of the drawings, fills a box from its lower edge up.</summary>
    public void Draw(SKCanvas canvas, SKRect view, SKRect box, bool mirrored = false)
    {
        var scale = Math.Min(box.Width / view.Width, box.Height / view.Height);
        canvas.Save();
        canvas.Translate(box.MidX, box.Bottom);
        canvas.Scale(mirrored ? -scale : scale, scale);
        canvas.Translate(-view.MidX, -view.Bottom);
        _body.Draw(canvas, _pose, view);
        canvas.Restore();
    }
}
