namespace Bandwagon.Engine;

/// <summary>
/// Keeps the sum of all sounds below full scale, however many coins fall at once. It hears each chunk one chunk ahead, so the
/// level is already down when the loud one arrives, and comes back slowly: nothing is clipped and nothing pumps.
/// </summary>
internal sealed class Limiter(int chunkLength)
{
    private const float Ceiling = 0.97f;
    private const float Recovery = 0.01f;

    private float[] _waiting = new float[chunkLength];
    private float _waitingGain = 1;
    private float _gain = 1;

    /// <summary>Takes the next chunk in and gives the one before it out, in the same span.</summary>
    public void Process(Span<float> chunk)
    {
        var peak = 0f;
        foreach (var sample in chunk)
            peak = Math.Max(peak, Math.Abs(sample));
        var nextGain = peak > Ceiling ? Ceiling / peak : 1;

        // Both ends of the outgoing chunk are low enough for it, so the line between them is too.
        var end = Math.Min(Math.Min(_waitingGain, nextGain), _gain + Recovery);
        var step = (end - _gain) / (chunk.Length / 2);
        for (var i = 0; i < chunk.Length; i += 2)
        {
            _gain += step;
            (chunk[i], _waiting[i]) = (_waiting[i] * _gain, chunk[i]);
            (chunk[i + 1], _waiting[i + 1]) = (_waiting[i + 1] * _gain, chunk[i + 1]);
        }
        _gain = end;
        _waitingGain = nextGain;
    }
}
