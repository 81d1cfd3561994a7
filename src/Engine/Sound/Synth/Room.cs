using System.Runtime.CompilerServices;
using System.Runtime.Intrinsics;

namespace Bandwagon.Engine;

/// <summary>The air around the players: eight echoes of different length that feed each other and lose their highs on the way.</summary>
internal sealed class Room
{
    /// <summary>Seconds until an echo is gone.</summary>
    private const float Fading = 1.1f;

    private const int Echoes = 8;
    private const float Dullness = 0.45f;
    private static readonly float[] s_seconds = [0.0231f, 0.0293f, 0.0317f, 0.0379f, 0.0413f, 0.0437f, 0.0479f, 0.0533f];

    // What was sent into the eight echoes, one row a frame; each is heard again after a time of its own.
    private readonly Vector256<float>[] _sent = new Vector256<float>[4096];
    private readonly int[] _delays;
    private readonly Vector256<float> _losses;
    private Vector256<float> _highs;
    private int _now;

    private Room(int rate)
    {
        _delays = [.. s_seconds.Select(seconds => (int)(seconds * rate))];
        _losses = Vector256.Create([.. s_seconds.Select(seconds => ExactMath.FromDecibels(-60 * seconds / Fading))]);
    }

    /// <summary>Adds echoes to a stereo sound. Those of a loop's end are heard at its beginning.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public static void Fill(Span<float> sound, float amount, int rate, bool loop)
    {
        var room = new Room(rate);
        if (loop)
        {
            for (var i = Math.Max(0, sound.Length - (int)(Fading * rate) * 2); i < sound.Length; i += 2)
                room.Next(sound[i], sound[i + 1]);
        }
        for (var i = 0; i < sound.Length; i += 2)
        {
            var (left, right) = room.Next(sound[i], sound[i + 1]);
            sound[i] += left * amount;
            sound[i + 1] += right * amount;
        }
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private (float Left, float Right) Next(float left, float right)
    {
        var last = _sent.Length - 1;
        float a = Heard(0), b = Heard(1), c = Heard(2), d = Heard(3), e = Heard(4), f = Heard(5), g = Heard(6), h = Heard(7);
        var shared = (a + b + (c + d) + (e + f + (g + h))) * (2f / Echoes);
        var back = (Vector256.Create(a, b, c, d, e, f, g, h) - Vector256.Create(shared)) * _losses;
        _highs += (back - _highs) * (1 - Dullness);
        _sent[_now] = _highs + Vector256.Create(left, right, left, right, left, right, left, right);
        _now = (_now + 1) & last;
        return (a - c + e - g, b - d + f - h);

        float Heard(int echo) => _sent[(_now - _delays[echo]) & last][echo];
    }
}
