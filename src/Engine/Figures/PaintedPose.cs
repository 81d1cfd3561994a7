namespace Bandwagon.Engine;

/// <summary>As a figure was last painted. Who only breathes needn't be painted again for each breath that nobody can see.</summary>
internal sealed class PaintedPose(FigureRig rig)
{
    /// <summary>From its bone the far end of a drawing is about so far away.</summary>
    private const float Reach = 60;

    private readonly SKMatrix[] _bones = new SKMatrix[rig.Bones.Length];
    private readonly float[] _bends = new float[rig.Bones.Length];
    private readonly string?[] _shown = new string?[rig.Parts.Length];
    private bool _blinks;

    public void Remember(FigureBody body, Pose pose, bool blinks)
    {
        body.Bones.CopyTo(_bones);
        pose.Shown.CopyTo(_shown, 0);
        for (var i = 0; i < _bends.Length; i++)
            _bends[i] = pose[i, Channel.Bend];
        _blinks = blinks;
    }

    /// <summary>Something has moved by at least so much since then, or another drawing shows.</summary>
    public bool Differs(FigureBody body, Pose pose, bool blinks, float least)
    {
        if (blinks != _blinks || !pose.Shown.AsSpan().SequenceEqual(_shown))
            return true;
        for (var i = 0; i < _bones.Length; i++)
        {
            if (Shift(body.Bones[i], _bones[i], rig.Bones[i]) >= least || MathF.Abs(pose[i, Channel.Bend] - _bends[i]) >= 2 * least)
                return true;
        }
        return false;
    }

    /// <summary>How far the drawings on a bone have moved at most.</summary>
    private static float Shift(in SKMatrix now, in SKMatrix before, in Bone bone)
    {
        var (a, b, c, d) = (now.ScaleX - before.ScaleX, now.SkewX - before.SkewX, now.SkewY - before.SkewY, now.ScaleY - before.ScaleY);
        var x = MathF.Abs((a * bone.X) + (b * bone.Y) + now.TransX - before.TransX) + (Reach * (MathF.Abs(a) + MathF.Abs(b)));
        var y = MathF.Abs((c * bone.X) + (d * bone.Y) + now.TransY - before.TransY) + (Reach * (MathF.Abs(c) + MathF.Abs(d)));
        return MathF.Max(x, y);
    }
}
