namespace Bandwagon.Engine;

/// <summary>Sines and powers that come out the same on every machine; those of the system differ in their last digits.</summary>
internal static class ExactMath
{
    private const int Steps = 4096;
    private static readonly double[] s_exponential = [1.0 / 40320, 1.0 / 5040, 1.0 / 720, 1.0 / 120, 1.0 / 24, 1.0 / 6, 0.5, 1, 1];
    private static readonly float[] s_sine = MakeSine();

    /// <summary>The sine of an angle in whole turns.</summary>
    public static float Sine(float turns)
    {
        var at = (turns - MathF.Floor(turns)) * Steps;
        var step = float.ConvertToIntegerNative<int>(at);
        return s_sine[step] + (at - step) * (s_sine[step + 1] - s_sine[step]);
    }

    public static float Power2(float exponent)
    {
        if (exponent < -100)
            return 0;
        var whole = (int)MathF.Floor(exponent);
        var x = (exponent - whole) * 0.6931471805599453;
        var sum = 0.0;
        foreach (var part in s_exponential)
            sum = sum * x + part;
        return (float)(sum * BitConverter.Int64BitsToDouble((whole + 1023L) << 52));
    }

    /// <summary>Loudness factor of a number of decibels.</summary>
    public static float FromDecibels(float decibels) => Power2(decibels * 0.1660964f);

    /// <summary>Hertz of a key, counted in semitones; 69 is the A that orchestras tune to.</summary>
    public static float Frequency(float key) => 440 * Power2((key - 69) / 12);

    private static float[] MakeSine()
    {
        // Two more than a turn has: rounding can reach the end, and its neighbour is asked for too.
        var sine = new float[Steps + 2];
        for (var i = 0; i < sine.Length; i++)
        {
            var turns = i % Steps / (double)Steps;
            var x = (turns > 0.75 ? turns - 1 : turns > 0.25 ? 0.5 - turns : turns) * 2 * Math.PI;
            double term = x, sum = x;
            for (var n = 2; n < 24; n += 2)
                sum += term *= -x * x / (n * (n + 1));
            sine[i] = (float)sum;
        }
        return sine;
    }
}
