namespace Bandwagon.Engine;

/// <summary>Chance that repeats itself: the same seed gives the same row on every machine.</summary>
internal struct Noise(int seed)
{
    private uint _state = ((uint)seed * 2654435769u) ^ 0x5F3C21D7u;

    /// <summary>The next number, from -1 to 1.</summary>
    public float Next()
    {
        _state ^= _state << 13;
        _state ^= _state >> 17;
        _state ^= _state << 5;
        return (int)_state * (1f / 2147483648f);
    }
}
