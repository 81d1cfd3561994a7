/*
 * Draws a clip as a row of bars, and colours those already played differently. Loudness works out
 * the bar heights in a worker, started by OnCreate for short clips and by each press that starts
 * the sound. Update turns the time since that press into a number of played bars, which Draw uses
 * to split the row. Until the heights arrive all bars are zero.
 */
using System.Numerics;
using SkiaSharp;

namespace Quillfen;

/// <summary>A sound as one sees it. A press plays it, another one ends it.</summary>
public sealed class SoundWave : Graphic, IPointerClick
{
    const int BARS = 44;

    /// <summary>Longer ones are only made when they are first played.</summary>
    const float LONG = 10;

    static readonly SoundLibrary s_sounds = new();

    readonly SoundSource m_source = new(AudioManager.instance.mixer);
    float[] m_bars = new float[BARS];
    double m_startedAt;
    int m_played;

    /// <summary>Name of a file in assets/sounds.</summary>
    [Names(NameKind.Sound)]
    public string Clip = "";

    public override void Draw(SKCanvas canvas, Vector2 size)
    {
        var step = (size.X - 20) / BARS;
        using var paint = new SKPaint { IsAntialias = true, StrokeWidth = step * 0.6f, StrokeCap = SKStrokeCap.Round };
        var ends = new SKPoint[BARS * 2];
        for (var i = 0; i < BARS; i++)
        {
            var half = m_bars[i] * (size.Y - 18) / 2;
            ends[i * 2] = new SKPoint(10 + ((i + 0.5f) * step), (size.Y / 2) - half);
            // The extra 0.1 keeps a silent bar from being a line without length.
            ends[(i * 2) + 1] = new SKPoint(ends[i * 2].X, (size.Y / 2) + half + 0.1f);
        }
        paint.Color = Theme.Color("gilt");
        // Each bar takes two points, so 11 played bars are points 0 to 21 and the rest begin at
        // 22.
        canvas.DrawPoints(SKPointMode.Lines, ends[..(m_played * 2)], paint);
        paint.Color = Theme.Color("steel");
        canvas.DrawPoints(SKPointMode.Lines, ends[(m_played * 2)..], paint);
    }

    void IPointerClick.OnPointerClick(Pointer pointer)
    {
        if (m_source.IsPlaying)
        {
            m_source.Stop();
            return;
        }
        m_source.Play();
        m_startedAt = GameTime.RealNow;
        Measure();
    }

    protected override void OnCreate()
    {
        m_source.Clip = s_sounds.Get(Clip);
        if (m_source.Clip.Length < LONG)
            Measure();
    }

    protected override void Update()
    {
        // Halfway through the clip this gives 22 bars. When the sound stops the share is 0, which
        // returns every bar to the unplayed colour.
        var share = m_source.IsPlaying ? (float)(GameTime.RealNow - m_startedAt) / m_source.Clip!.Length : 0;
        Set(ref m_played, Math.Clamp((int)(share * BARS), 0, BARS));
    }

    protected override void OnDisable() => m_source.Stop();

    void Measure()
    {
        var clip = m_source.Clip!;
        MainThread.RunWorker(() => Loudness(clip.Samples), bars => Set(ref m_bars, bars));
    }

    /// <summary>The loudest moment of each stretch, beside the loudest of all.</summary>
    static float[] Loudness(ReadOnlySpan<short> samples)
    {
        var bars = new float[BARS];
        for (var i = 0; i < samples.Length; i++)
        {
            // The product is taken as a long because i * 44 leaves the range of int after some
            // 48.8 million samples. With 88,200 samples, sample 44,100 falls into bar 22.
            ref var bar = ref bars[(int)((long)i * BARS / samples.Length)];
            // Widened to int first, since Math.Abs throws for the short -32768.
            bar = MathF.Max(bar, Math.Abs((int)samples[i]));
        }
        // At least 1, so that a silent or empty clip gives bars of 0 and no division by zero.
        var loudest = MathF.Max(bars.Max(), 1);
        return Array.ConvertAll(bars, b => b / loudest);
    }
}
