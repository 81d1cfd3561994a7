/*
 * Tests the way from a sound's JSON text to samples: SoundLibrary gets its text from a function
 * given to it, Get turns a name into a clip, and SoundSource and AudioMixer play that clip into a
 * buffer. The shipped files are measured for level, offset, seams and shrillness, while short
 * texts written here check faults, pitch and looping. Faults arrive in the static Log, so a test
 * that counts its entries clears it first. Samples are interleaved in pairs, left and right, which
 * is why indexes step by two throughout.
 */
using Xunit;

namespace Bandwagon.Engine.Tests;

public sealed class SoundLibraryTests
{
    /// <summary>
    /// The horn is a sustained saw because Pitch counts the jumps of one; the bell dies away within
    /// 0.3 seconds, which the loop test relies on.
    /// </summary>
    private const string Instruments =
        """
        { "instruments": {
          "bell": { "layers": [ { "wave": "sine", "decay": 0.3 } ] },
          "horn": { "layers": [ { "wave": "saw", "sustain": 1 } ] } } }
        """;

    /// <summary>
    /// Left open on purpose: each case adds the form and the sections and closes the score and the
    /// whole object.
    /// </summary>
    private const string ScoreStart = """{ "loop": true, "score": { "players": { "b": { "play": "bell" } },""";

    /// <summary>
    /// Read from the folder when the tests are listed, so a new sound file is tested without a
    /// change here. The instruments file is left out because it defines no sound.
    /// </summary>
    public static TheoryData<string> Shipped =>
        [.. Directory.GetFiles(ShippedFolder, "*.json").Select(f => Path.GetFileNameWithoutExtension(f)).Where(n => n != "instruments")];

    private static string ShippedFolder
    {
        get
        {
            var folder = new DirectoryInfo(AppContext.BaseDirectory);
            // Climbs from the folder of the test binaries to the one with the solution file. With
            // no such folder above, Parent ends as null and the next round throws.
            while (!File.Exists(Path.Combine(folder.FullName, "Bandwagon.slnx")))
                folder = folder.Parent!;
            return Path.Combine(folder.FullName, "assets", "sounds");
        }
    }

    [Theory]
    [MemberData(nameof(Shipped))]
    public void A_shipped_sound_is_clean(string name)
    {
        Log.Clear();
        var clip = new SoundLibrary(n => File.ReadAllText(Path.Combine(ShippedFolder, n + ".json"))).Get(name);
        // Dividing 16-bit samples by 32768 brings them into the range from -1 to just below 1, in
        // which all limits below are given.
        var sound = clip.Samples.ToArray().Select(s => s / 32768f).ToArray();
        Assert.Empty(Log.Entries);

        var peak = sound.Max(Math.Abs);
        Assert.InRange(peak, 0.1, 0.9);
        // A mean away from zero would be a constant offset, which takes up headroom and clicks at
        // start and stop.
        Assert.InRange(sound.Average(), -0.002, 0.002);
        if (name.StartsWith("theme_", StringComparison.Ordinal))
        {
            // Over the seam the wave goes on as it does elsewhere.
            var seam = Math.Max(Math.Abs(sound[0] - sound[^2]), Math.Abs(sound[1] - sound[^1]));
            // The step from the last pair to the first, per channel, may be at most half the
            // largest step found inside the clip.
            Assert.InRange(seam, 0, Enumerable.Range(2, sound.Length - 2).Max(i => Math.Abs(sound[i] - sound[i - 2])) / 2);
            Assert.InRange(clip.Length, name == "theme_title" ? 60 : 100, 150);
            // No part of it makes one reach for the volume.
            var parts = sound.Chunk(clip.Rate * 2 * 10).Where(part => part.Length > clip.Rate * 2 * 5).Select(part => Decibels(Loudness.Measure(part, clip.Rate)));
            // Each part is ten seconds of both channels; a remainder of five seconds or less is
            // left out, since a fading end would measure too quiet.
            Assert.All(parts, part => Assert.InRange(part, -31, -22));
        }
        else
        {
            // A press is answered at once, and the end is not cut off.
            Assert.InRange(Array.FindIndex(sound, s => Math.Abs(s) > peak / 4) / 2f / clip.Rate, 0, 0.01);
            Assert.InRange(Math.Abs(sound[^1]) + Math.Abs(sound[^2]), 0, 0.001);
            // Five times a second it is no louder than once, and nothing is cut off at the top.
            var often = PlayOften(clip);
            // The mix is measured at the mixer's rate and not at the clip's, because Record gives
            // the mixer's output.
            Assert.InRange(Decibels(Loudness.Measure(often, AudioMixer.Rate)), -32, -16);
            Assert.InRange(often.Max(Math.Abs), 0, 0.95);
        }
        Assert.InRange(Shrillness.Measure(sound, clip.Rate), 0, 0.1);
    }

    [Fact]
    public void A_lasting_high_tone_is_shrill_and_a_low_one_or_a_rustle_is_not()
    {
        const int Rate = 48000;
        // Dividing the index by two gives both channels the same value, so 48000 numbers make
        // 24000 pairs, half a second of sound.
        float[] Play(Func<int, double> wave) => [.. Enumerable.Range(0, Rate).Select(i => (float)wave(i / 2))];
        // The fixed seed gives the same noise in each run, so the narrow limit below can't fail by
        // chance.
        var random = new Random(1);
        Assert.InRange(Shrillness.Measure(Play(i => Math.Sin(i * Math.Tau * 3300 / Rate)), Rate), 0.95, 1);
        Assert.InRange(Shrillness.Measure(Play(i => Math.Sin(i * Math.Tau * 440 / Rate)), Rate), 0, 0.01);
        Assert.InRange(Shrillness.Measure(Play(_ => random.NextDouble() - 0.5), Rate), 0, 0.02);
    }

    [Theory]
    [InlineData(null, "no file")]
    [InlineData("", "JSON")]
    [InlineData("""{ "lenght": 1 }""", "lenght")]
    [InlineData("""{ "notes": [] }""", "length")]
    [InlineData("""{ "length": 1, "notes": [ { "play": "lute" } ] }""", "lute")]
    [InlineData("""{ "length": 1, "notes": [ { "play": "bell", "key": "H4" } ] }""", "H4")]
    [InlineData(ScoreStart + """ "form": "A B", "sections": { "A": { "chords": "C" } } } }""", "\"B\"")]
    [InlineData(ScoreStart + """ "form": "A", "sections": { "A": { "chords": "Cx" } } } }""", "Cx")]
    [InlineData(ScoreStart + """ "form": "A", "sections": { "A": { "like": "B" }, "B": { "like": "A" } } } }""", "like itself")]
    [InlineData(ScoreStart + """ "form": "A", "sections": { "A": { "chords": "C", "tenor": "C" } } } }""", "tenor")]
    [InlineData(ScoreStart + """ "form": "A", "sections": { "A": { "chords": "C | F", "b": "C . . . . | F" } } } }""", "bar 1")]
    [InlineData(ScoreStart + """ "form": "A", "sections": { "A": { "chords": "C", "b": "C ? . ." } } } }""", "?")]
    public void A_broken_file_is_named_and_stands_in_as_silence(string? text, string fault)
    {
        Log.Clear();
        // The instruments stay intact, so the one fault is in the file asked for.
        var library = new SoundLibrary(name => name == "instruments" ? Instruments : text);
        var mixer = new AudioMixer();
        var source = new SoundSource(mixer) { Clip = library.Get("fanfare") };
        source.Play();

        Assert.All(mixer.Record(0.5), sample => Assert.Equal(0, sample));
        Assert.False(source.IsPlaying);
        // The second Get must give the same clip. As the log is counted only after it, this also
        // shows that the fault is not reported again.
        Assert.Same(source.Clip, library.Get("fanfare"));
        var error = Assert.Single(Log.Entries);
        Assert.Equal(LogKind.Error, error.Kind);
        Assert.Contains("fanfare", error.Message);
        Assert.Contains(fault, error.Message);
    }

    /// <summary>
    /// Section B takes the line of h from A but brings its own chords, and its empty text for b
    /// silences that player, whose notes would upset the pitch count. The 3 means the third chord
    /// note from C3 upwards: D3, F3, A3, thus 220 Hz.
    /// </summary>
    [Fact]
    public void A_score_sounds_as_it_is_written()
    {
        // Two bars of two seconds: A4, then the fifth of D minor (A3), a rest, and a note tied over the bar line.
        const string Score =
            """
            { "loop": true, "score": { "tempo": 120, "form": "B", "players": { "h": { "play": "horn", "from": "C3" }, "b": { "play": "horn" } },
              "sections": { "A": { "chords": "C | C", "h": "A4 - 3 . | . . D5 -", "b": "1 - - -" }, "B": { "like": "A", "chords": "F Dm | Dm", "b": "" } } } }
            """;
        var clip = new SoundLibrary(name => name == "instruments" ? Instruments : Score).Get("tune");
        // At tempo 120 a beat lasts half a second, so two bars of four beats make 4 seconds.
        Assert.Equal(4, clip.Length, 0.001);

        // Listening starts 0.1 seconds into each beat and lasts 0.2, so it ends before the next
        // beat begins.
        var heard = Enumerable.Range(0, 8).Select(beat => Pitch(clip, beat * 0.5 + 0.1));
        // The tolerance is one percent of the written pitch, so a rest, written as 0, must be
        // exactly 0.
        Assert.Equal([440, 440, 220, 0, 0, 0, 587.33, 587.33], heard, (written, pitch) => Math.Abs(written - pitch) <= written * 0.01);
    }

    /// <summary>
    /// Eight steps share the one bar of two seconds, so the last begins at 1.75 seconds.
    /// </summary>
    [Fact]
    public void What_rings_at_the_end_of_a_loop_rings_on_at_its_beginning()
    {
        const string Score =
            """
            { "loop": true, "score": { "tempo": 120, "form": "A", "players": { "b": { "play": "bell", "from": "C3" } },
              "sections": { "A": { "chords": "C", "b": ". . . . . . . 1" } } } }
            """;
        var samples = new SoundLibrary(name => name == "instruments" ? Instruments : Score).Get("tune").Samples;

        // The bell is struck a quarter of a second before the end and rings for 0.3.
        Assert.True(samples[..1000].ContainsAnyExceptInRange<short>(-30, 30));
        Assert.InRange(Math.Abs(samples[0] - samples[^2]), 0, 1000);
    }

    /// <summary>
    /// Level 1 gives 0 and 0.1 gives -20. Silence gives negative infinity, which fails the range
    /// checks above.
    /// </summary>
    private static double Decibels(float level) => 20 * Math.Log10(level);

    /// <summary>
    /// Starts the clip fifteen times on one mixer, 0.2 seconds apart, each time from a new source,
    /// so that whatever still rings from earlier starts adds up in the three seconds returned.
    /// </summary>
    private static float[] PlayOften(AudioClip clip)
    {
        var mixer = new AudioMixer();
        return [.. Enumerable.Range(0, 15).SelectMany(_ =>
        {
            new SoundSource(mixer) { Clip = clip, Bus = AudioBus.Effects }.Play();
            return mixer.Record(0.2);
        })];
    }

    /// <summary>Hertz of a saw at some time, from its jumps in the next fifth of a second; 0 for silence.</summary>
    private static double Pitch(AudioClip clip, double time)
    {
        var first = (int)(time * clip.Rate);
        var samples = clip.Samples;
        var rises = new List<int>();
        // Looks at the left channel only and reads one frame beyond the window, so the clip must
        // reach that far.
        for (var i = first; i < first + clip.Rate / 5; i++)
            if (samples[i * 2] < 0 && samples[i * 2 + 2] >= 0)
                rises.Add(i);
        // Several rises enclose one period fewer than their number: rises at 100, 200 and 300 at a
        // rate of 48000 give 2 * 48000 / 200 = 480 Hz.
        return rises.Count < 2 ? 0 : (rises.Count - 1) * clip.Rate / (double)(rises[^1] - rises[0]);
    }
}
