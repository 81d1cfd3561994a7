using System.Runtime.InteropServices;

namespace Bandwagon.Engine;

/// <summary>
/// Keeps the sum of all sounds below full scale, however many coins fall at once. It hears each chunk one chunk ahead, so the
/// level is already down when the loud one arrives, and comes back slowly: nothing is clipped and nothing pumps.
/// </summary>
internal sealed class Limiter(int chunkLength)
{
    private const float Ceiling = 0.97f;
    private const float Recovery = 0.01f;

    private readonly Vector2[] _waiting = new Vector2[chunkLength / 2];
    private float _waitingGain = 1;
    private float _gain = 1;

    /// <summary>Takes the next chunk in and gives the one before it out, in the same span.</summary>
    public void Process(Span<float> chunk)
    {
        var frames = MemoryMarshal.Cast<float, Vector2>(chunk);
        var peaks = Vector2.Zero;
        foreach (var frame in frames)
            peaks = Vector2.Max(peaks, Vector2.Abs(frame));
        var peak = Math.Max(peaks.X, peaks.Y);
        var nextGain = peak > Ceiling ? Ceiling / peak : 1;

        // Both ends of the outgoing chunk are low enough for it, so the line between them is too.
        var end = Math.Min(Math.Min(_waitingGain, nextGain), _gain + Recovery);
        var step = (end - _gain) / frames.Length;
        for (var i = 0; i < frames.Length; i++)
        {
            _gain += step;
            (frames[i], _waiting[i]) = (_waiting[i] * _gain, frames[i]);
        }
        _gain = end;
        _waitingGain = nextGain;
    }
}
