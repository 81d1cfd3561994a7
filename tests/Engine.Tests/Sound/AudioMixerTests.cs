/*
 * Checks the sound mixer by its output: Record lets time pass and returns the mixed samples, left
 * and right by turns, and Advance lets time pass unheard. Test tones have a known level and pitch,
 * so loudness can be read as Peak and clicks as LargestStep. One test adds an AudioDevice, which
 * drives the same mixer. Each test case has a mixer to itself.
 */
using SDL;
using Xunit;

namespace Bandwagon.Engine.Tests;

public sealed class AudioMixerTests
{
    private readonly AudioMixer _mixer = new();

    [Theory]
    [InlineData(AudioBus.Effects, "EffectsVolume", -80, 0)]
    [InlineData(AudioBus.Effects, "EffectsVolume", -6, 0.501)]
    [InlineData(AudioBus.Effects, "MusicVolume", -80, 1)]
    [InlineData(AudioBus.Music, "MusicVolume", -80, 0)]
    [InlineData(AudioBus.Music, "EffectsVolume", -80, 1)]
    [InlineData(AudioBus.Master, "MusicVolume", -80, 1)]
    [InlineData(AudioBus.Master, "MasterVolume", -20, 0.1)]
    public void A_bus_is_as_loud_as_its_decibels_say(AudioBus bus, string parameter, float decibels, double heard)
    {
        Play(Tone(0.5f), bus, loop: true);
        _mixer.SetFloat(parameter, decibels);

        // Decibels become a factor of 10 to the power of decibels / 20, so -6 gives 0.501 and -20
        // gives 0.1. A bus that the parameter doesn't concern stays at the full 0.5.
        Assert.Equal(0.5 * heard, Peak(_mixer.Record(0.2)), 0.005);
        Assert.Equal(decibels, _mixer.GetFloat(parameter));

        _mixer.SetFloat(parameter, 0);
        // Gives the volume time to come back before the next measurement.
        _mixer.Record(0.1);
        Assert.Equal(0.5, Peak(_mixer.Record(0.2)), 0.005);
    }

    [Fact]
    public void Forty_coins_at_once_are_loud_but_never_clip()
    {
        for (var i = 0; i < 40; i++)
            Play(Tone(0.9f), AudioBus.Effects);

        // Two of these tones would already add up to 1.8, so the mixer has to hold the sum below 1
        // without making it softer than one tone alone.
        Assert.InRange(Peak(_mixer.Record(0.5)), 0.9, 0.999);
    }

    [Fact]
    public void Nothing_that_the_game_does_to_a_playing_sound_clicks()
    {
        // The tone itself moves by at most 0.5 * 2 pi * 200 / 48000 = 0.013 from one frame to the next.
        var source = Play(Tone(0.5f), AudioBus.Music, loop: true);
        Action[] deeds =
        [
            () => source.Volume = 0,
            () => source.Volume = 1,
            () => source.Pitch = 1.1f,
            () => _mixer.SetFloat("MusicVolume", -80),
            () => _mixer.SetFloat("MusicVolume", 0),
            source.Stop,
        ];
        // An odd length, so that the changes fall somewhere within a wave: 0.1234 seconds are
        // 24.68 of its periods. The pieces are joined, and a jump between two recordings counts
        // too.
        var sound = _mixer.Record(0.1234).ToList();
        foreach (var deed in deeds)
        {
            deed();
            sound.AddRange(_mixer.Record(0.1234));
        }

        // The lower bound makes sure that there was a tone at all, since silence has no clicks
        // either.
        Assert.InRange(LargestStep(sound), 0.01, 0.03);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(0.77f)]
    [InlineData(1.9f)]
    public void A_loop_has_no_seam(float pitch)
    {
        Play(Tone(0.5f), AudioBus.Music, loop: true, pitch);

        // Three seconds go past the end of the one-second clip at least twice, even at 0.77. A
        // faster tone is steeper, so the bound grows with the pitch.
        Assert.InRange(LargestStep(_mixer.Record(3)), 0.005, 0.014 * pitch);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Sounds_end_in_their_time_heard_or_not(bool heard)
    {
        var once = Play(Tone(0.5f), AudioBus.Effects);
        var quick = Play(Tone(0.5f), AudioBus.Effects, pitch: 2);
        var loop = Play(Tone(0.5f), AudioBus.Music, loop: true);

        Pass(0.6);
        // The clip lasts a second, at double pitch half a second. The first has 0.4 seconds left
        // here.
        Assert.Equal((true, false, true), (once.IsPlaying, quick.IsPlaying, loop.IsPlaying));
        Pass(0.6);
        Assert.Equal((false, false, true), (once.IsPlaying, quick.IsPlaying, loop.IsPlaying));

        void Pass(double seconds)
        {
            if (heard)
                _mixer.Record(seconds);
            else
                _mixer.Advance(seconds);
        }
    }

    [Fact]
    public void A_source_plays_one_clip_at_a_time()
    {
        var source = Play(Tone(0.5f), AudioBus.Effects);
        // Setting the clip it already has must not interrupt it. Another clip does, and does not
        // play by itself.
        source.Clip = source.Clip;
        Assert.True(source.IsPlaying);

        source.Clip = Tone(0.2f);
        Assert.False(source.IsPlaying);
        source.Play();
        source.Play();
        _mixer.Record(0.1);
        // A second Play starts the clip anew instead of adding a voice, or the peak would be 0.4.
        Assert.Equal(0.2, Peak(_mixer.Record(0.2)), 0.005);
        Assert.Equal(1, _mixer.Playing);
    }

    [Fact]
    public void When_too_many_play_the_quietest_and_then_the_oldest_gives_way_but_never_the_music()
    {
        var music = Play(Tone(0.01f), AudioBus.Music, loop: true);
        music.Volume = 0;
        // With the music these make 32, and all of them still play. One more is too many.
        var sounds = Enumerable.Range(0, 31).Select(_ => Play(Tone(0.01f), AudioBus.Effects)).ToArray();
        sounds[7].Volume = 0.5f;

        Play(Tone(0.01f), AudioBus.Effects);
        // The music is quieter still, at volume 0, but is passed over. Among the effects number 7
        // is the quietest.
        Assert.Equal([7], Silenced());
        Play(Tone(0.01f), AudioBus.Effects);
        // Now the others are equally loud, so age decides and the first has to go.
        Assert.Equal([0, 7], Silenced());
        Assert.True(music.IsPlaying);

        IEnumerable<int> Silenced() => Enumerable.Range(0, sounds.Length).Where(i => !sounds[i].IsPlaying);
    }

    [Theory]
    [InlineData("dummy", true)]
    [InlineData("no such driver", false)]
    public void A_device_plays_by_itself_and_a_missing_one_is_logged_and_does_no_harm(string driver, bool opens)
    {
        Log.Clear();
        // Has to be set before the device is made, which is when the driver is chosen.
        SDL3.SDL_SetHint(SDL3.SDL_HINT_AUDIO_DRIVER, driver);
        using var device = new AudioDevice(_mixer);
        var source = Play(Tone(0.5f), AudioBus.Effects);

        for (var frame = 0; frame < 300 && source.IsPlaying; frame++)
        {
            device.Advance(0.016);
            // An open device plays in real time, so the test has to wait for it. Without one,
            // Advance moves the mixer on and the loop needs no time. Its 300 rounds are 4.8
            // seconds, ample for a tone of one.
            Thread.Sleep(opens ? 16 : 0);
        }

        Assert.False(source.IsPlaying);
        Assert.Equal(opens, device.IsOpen);
        Assert.Equal(opens ? 0 : 1, Log.Entries.Count(e => e.Message.StartsWith("No sound: ", StringComparison.Ordinal)));

        device.Paused = true;
        // Pausing gives the device up, and going on tries to open it again, which without a driver
        // fails again.
        Assert.False(device.IsOpen);
        device.Paused = false;
        Assert.Equal(opens, device.IsOpen);
    }

    [Theory]
    [InlineData(3, 0, 1)] // All in one moment: they are one.
    [InlineData(2, 0.6, 1)]
    [InlineData(8, 0.1, 0.45)]
    public void The_same_sound_in_quick_succession_gets_softer(int times, double apart, double heard)
    {
        // 9600 samples are 0.1 seconds of two channels.
        var tick = new AudioClip("tick", AudioMixer.Rate, Tone(0.5f).Samples[..9600].ToArray());
        var last = _mixer.Record(0.1);
        for (var i = 0; i < times; i++)
        {
            Play(tick, AudioBus.Effects);
            // The last one is recorded for its whole length even if nothing lies between the
            // plays, as there would be no sound to measure otherwise.
            last = _mixer.Record(Math.Max(apart, i == times - 1 ? 0.1 : 0));
        }

        // Not measured with Peak, which skips the first 9600 samples and thus the whole tick.
        Assert.Equal(0.5 * heard, last.Max(Math.Abs), 0.01);
    }

    [Fact]
    public void Themes_that_fade_into_each_other_stay_as_loud_as_one()
    {
        var (old, next) = (Play(Tone(0.3f), AudioBus.Music, loop: true), Play(Tone(0.3f, 330), AudioBus.Music, loop: true));
        next.Volume = 0;
        _mixer.Record(0.1);
        var before = Power();
        for (var volume = 0.1f; volume <= 1; volume += 0.1f)
        {
            (old.Volume, next.Volume) = (1 - volume, volume);
            // Lets the new volumes settle, so that the measurement doesn't catch the change.
            _mixer.Record(0.05);
            // Used as plain factors, volumes of a half would leave 0.25 + 0.25, only half of the
            // power. The mixer has to make up for that.
            Assert.InRange(Power() / before, 0.97, 1.03);
        }

        // Half a second holds 100 waves of one tone and 165 of the other. With whole waves the sum
        // does not depend on where the measurement begins.
        double Power() => _mixer.Record(0.5).Sum(sample => (double)sample * sample);
    }

    /// <summary>A second of one pitch.</summary>
    private static AudioClip Tone(float level, int pitch = 200)
    {
        var samples = new short[AudioMixer.Rate * 2];
        // Dividing the whole number by 2 first gives both channels of a frame the same value. The
        // pitches used fit whole waves into the second, so the end runs smoothly into the
        // beginning.
        for (var i = 0; i < samples.Length; i++)
            samples[i] = (short)(level * 32767 * Math.Sin(i / 2 * 2 * Math.PI * pitch / AudioMixer.Rate));
        return new AudioClip("tone", AudioMixer.Rate, samples);
    }

    private SoundSource Play(AudioClip clip, AudioBus bus, bool loop = false, float pitch = 1)
    {
        var source = new SoundSource(_mixer) { Clip = clip, Bus = bus, Loop = loop, Pitch = pitch };
        source.Play();
        return source;
    }

    /// <summary>
    /// Skips 0.1 seconds, in which a change of volume may still be under way.
    /// </summary>
    private static double Peak(IEnumerable<float> sound) => sound.Skip(9600).Max(Math.Abs);

    /// <summary>
    /// Compares with the sample two before, since the one before belongs to the other channel.
    /// </summary>
    private static double LargestStep(IReadOnlyList<float> sound) =>
        Enumerable.Range(2, sound.Count - 2).Max(i => Math.Abs(sound[i] - sound[i - 2]));
}
