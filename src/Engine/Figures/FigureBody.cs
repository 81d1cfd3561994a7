namespace Bandwagon.Engine;

/// <summary>A figure of a rig in what it wears: finds where its bones are in a pose, and paints its parts there.</summary>
internal sealed class FigureBody(FigureRig rig, Look look)
{
    private readonly int _head = Array.FindIndex(rig.Bones, b => b.Name == "head");

    private readonly SKMatrix[] _bones = new SKMatrix[rig.Bones.Length];

    public Look Look { get; set; } = look;

    /// <summary>What the pose that was solved last does to each bone.</summary>
    public ReadOnlySpan<SKMatrix> Bones => _bones;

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

    /// <summary>The box around all that it paints.</summary>
    /// <param name="pose">The one that was solved last.</param>
    /// <param name="frame">Cuts the parts that are "framed".</param>
    /// <param name="blinks">Its eyes are closed for a moment.</param>
    public SKRect Bounds(Pose pose, SKRect frame, bool blinks)
    {
        var bounds = SKRect.Empty;
        for (var part = 0; part < rig.Parts.Length; part++)
        {
            var box = Bounds(part, pose, blinks);
            if (rig.Parts[part].Framed)
                box.Intersect(frame);
            if (!box.IsEmpty)
                bounds = bounds.IsEmpty ? box : SKRect.Union(bounds, box);
        }
        return bounds;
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
            var variant = Variant(part, pose, blinks);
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
        canvas.Concat(PlaceOf(p));
        drawing.Draw(canvas);
        canvas.RestoreToCount(saved);
    }

    private void DrawLimb(SKCanvas canvas, in Part part, Pose pose, Tube[] tubes)
    {
        var (from, over, to) = Way(part, pose);
        foreach (var tube in tubes)
            tube.Draw(canvas, from, over, to);
    }

    private SKRect Bounds(int part, Pose pose, bool blinks)
    {
        var p = rig.Parts[part];
        var variant = Variant(part, pose, blinks);
        if (p.To < 0)
            return Look.Drawing(part, variant) is { } drawing ? Affine.Map(PlaceOf(p), drawing.Bounds) : SKRect.Empty;
        var tubes = Look.Limb(part, variant);
        if (tubes.Length == 0)
            return SKRect.Empty;
        var (from, over, to) = Way(p, pose);
        var (least, most) = (Vector2.Min(Vector2.Min(from, over), to), Vector2.Max(Vector2.Max(from, over), to));
        var width = tubes.Max(t => t.Width) / 2;
        return SKRect.Inflate(new SKRect(least.X, least.Y, most.X, most.Y), width, width);
    }

    private string Variant(int part, Pose pose, bool blinks)
    {
        var variant = Look.Variant(part, pose.Shown);
        return blinks && rig.Parts[part].Family is "eyes" or "pupils" && variant is "open" or "wide" ? "closed" : variant;
    }

    /// <summary>Where a part that is no limb is drawn.</summary>
    private SKMatrix PlaceOf(in Part part)
    {
        var place = _bones[part.Bone];
        if (part.Local)
            place = Affine.Concat(place, SKMatrix.CreateTranslation(rig.Bones[part.Bone].X, rig.Bones[part.Bone].Y));
        return part.Flip ? Affine.Concat(place, SKMatrix.CreateScale(-1, 1)) : place;
    }

    /// <summary>The ends of a limb, and towards where it bends in between.</summary>
    private (Vector2 From, Vector2 Over, Vector2 To) Way(in Part limb, Pose pose)
    {
        var (from, to) = (Place(limb.Bone), Place(limb.To));
        var way = to - from;
        var bend = rig.Bones[limb.To].Bend + pose[limb.To, Channel.Bend];
        return (from, ((from + to) / 2) + (Vector2.Normalize(new Vector2(-way.Y, way.X + 0.001f)) * bend), to);
    }
}
