namespace Bandwagon.Engine;

/// <summary>A figure of a rig in what it wears: finds where its bones are in a pose, and paints its parts there.</summary>
internal sealed class FigureBody(FigureRig rig, Look look)
{
    private readonly int _head = Array.FindIndex(rig.Bones, b => b.Name == "head");

    private readonly SKMatrix[] _bones = new SKMatrix[rig.Bones.Length];

    public Look Look { get; set; } = look;

    /// <summary>Finds where all bones are.</summary>
    public void Solve(Pose pose)
    {
        for (var i = 0; i < _bones.Length; i++)
        {
            var bone = rig.Bones[i];
            var own = SKMatrix.CreateTranslation(bone.X + pose[i, Channel.X], bone.Y + pose[i, Channel.Y])
                .PreConcat(SKMatrix.CreateRotationDegrees(bone.Angle + pose[i, Channel.Angle]))
                .PreConcat(SKMatrix.CreateScale(1 + pose[i, Channel.Sx], 1 + pose[i, Channel.Sy]))
                .PreConcat(SKMatrix.CreateTranslation(-bone.X, -bone.Y));
            _bones[i] = bone.Parent < 0 ? own : _bones[bone.Parent].PreConcat(own);
        }
    }

    /// <summary>A bone's place in the space of the drawings.</summary>
    public Vector2 Place(int bone)
    {
        var point = _bones[bone].MapPoint(rig.Bones[bone].X, rig.Bones[bone].Y);
        return new Vector2(point.X, point.Y);
    }

    /// <summary>The box around the head and all that is on it, at rest.</summary>
    public SKRect Head(Pose pose)
    {
        var head = SKRect.Empty;
        for (var part = 0; part < rig.Parts.Length; part++)
        {
            var p = rig.Parts[part];
            var bone = rig.Bones[p.Bone];
            if (p.To >= 0 || (p.Bone != _head && bone.Parent != _head) || Look.Drawing(part, Look.Variant(part, pose.Shown)) is not { Bounds.IsEmpty: false } drawing)
                continue;
            var box = drawing.Bounds;
            if (p.Local)
                box.Offset(bone.X, bone.Y);
            head = head.IsEmpty ? box : SKRect.Union(head, box);
        }
        return head;
    }

    /// <summary>Paints the pose that was solved last.</summary>
    /// <param name="canvas">In the space of the drawings.</param>
    /// <param name="pose">Its bends and what it shows.</param>
    /// <param name="frame">Cuts the parts that are "framed".</param>
    /// <param name="blinks">Its eyes are closed for a moment.</param>
    public void Draw(SKCanvas canvas, Pose pose, SKRect frame, bool blinks = false)
    {
        for (var part = 0; part < rig.Parts.Length; part++)
        {
            var p = rig.Parts[part];
            var variant = Look.Variant(part, pose.Shown);
            if (blinks && p.Family is "eyes" or "pupils" && variant is "open" or "wide")
                variant = "closed";
            if (p.To >= 0)
                DrawLimb(canvas, p, pose, Look.Limb(part, variant));
            else if (Look.Drawing(part, variant) is { } drawing)
                Draw(canvas, p, drawing, frame);
        }
    }

    private void Draw(SKCanvas canvas, in Part p, VectorDrawing drawing, SKRect frame)
    {
        var saved = canvas.Save();
        if (p.Framed)
            canvas.ClipRect(frame);
        canvas.Concat(_bones[p.Bone]);
        if (p.Local)
            canvas.Translate(rig.Bones[p.Bone].X, rig.Bones[p.Bone].Y);
        if (p.Flip)
            canvas.Scale(-1, 1);
        drawing.Draw(canvas);
        canvas.RestoreToCount(saved);
    }

    private void DrawLimb(SKCanvas canvas, in Part part, Pose pose, Tube[] tubes)
    {
        var (from, to) = (Place(part.Bone), Place(part.To));
        var way = to - from;
        var bend = rig.Bones[part.To].Bend + pose[part.To, Channel.Bend];
        var over = ((from + to) / 2) + (Vector2.Normalize(new Vector2(-way.Y, way.X + 0.001f)) * bend);
        foreach (var tube in tubes)
            tube.Draw(canvas, from, over, to);
    }
}
