using Bandwagon.Engine;
using Xunit;

namespace Quillfen.Tests;

public sealed class AudioManagerTests : IDisposable
{
    readonly HeadlessGame m_game = new HeadlessGame().Start();

    static AudioManager Audio => AudioManager.instance;

    /// <summary>Conservative, liberal, and the two idle themes together.</summary>
    static (float, float, float) Volumes =>
        (Audio.conservativeMusicSource.Volume, Audio.liberalMusicSource.Volume, Audio.idleMusicSource1.Volume + Audio.idleMusicSource2.Volume);

    public void Dispose() => m_game.Dispose();

    [Fact]
    public void Themes_run_side_by_side_and_fades_decide_which_one_is_heard()
    {
        Assert.All(
            new[] { Audio.conservativeMusicSource, Audio.liberalMusicSource, Audio.idleMusicSource1, Audio.idleMusicSource2 },
            source => Assert.True(source is { IsPlaying: true, Loop: true, Bus: AudioBus.Music }));
        m_game.Wait(1.1);
        Assert.Equal((0, 0, 1), Volumes);

        Audio.PlayLiberalMusic();
        m_game.Wait(0.5);
        Assert.Equal(0.5f, Audio.liberalMusicSource.Volume, 0.01f);
        Audio.PlayConservativeMusic();
        m_game.Wait(0.5);
        Assert.Equal(0.25f, Audio.liberalMusicSource.Volume, 0.01f);
        m_game.Wait(0.6);
        Assert.Equal((1, 0, 0), Volumes);

        Audio.PlayTapMusic(); // without a candidate that is idle music
        m_game.Wait(1.1);
        Assert.Equal((0, 0, 1), Volumes);
    }

    [Fact]
    public void The_band_plays_while_the_title_screen_waits()
    {
        using var newcomer = new HeadlessGame { HasTutorials = true };
        newcomer.Start();
        Assert.True(Audio.titleMusicSource.IsPlaying); // Start has just been pressed.
        newcomer.Wait(1.1);
        Assert.False(Audio.titleMusicSource.IsPlaying);
    }

    [Fact]
    public void Every_press_clicks_and_sounds_end_and_free_their_sources()
    {
        m_game.Wait(3); // the start itself makes sounds
        var quiet = Audio.mixer.Playing;
        var button = new SceneObject("button").AddComponent<Button>();
        button.Click();
        Audio.Play("elected");
        Assert.Equal(quiet + 2, Audio.mixer.Playing);
        m_game.Wait(1);
        Assert.Equal(quiet + 1, Audio.mixer.Playing);
        m_game.Wait(5);
        Assert.Equal(quiet, Audio.mixer.Playing);

        var (first, second) = (Audio.GetSource(), Audio.GetSource());
        m_game.Wait(0.1);
        Assert.Same(first, Audio.GetSource());
        Assert.Same(second, Audio.GetSource());
    }

    /// <summary>Presses of a tab, a switch and a button, and what comes of them, each have their own sound.</summary>
    [Fact]
    public void What_is_pressed_can_be_told_by_ear()
    {
        m_game.Wait(3);
        string Hear(Action press)
        {
            var heard = Audio.mixer.Playing;
            press();
            m_game.RunFrame();
            Assert.Equal(heard + 1, Audio.mixer.Playing);
            var last = Audio.mixer.LastStarted!;
            m_game.Wait(2);
            return last.Name;
        }
        var toggle = new SceneObject("switch").AddComponent<Toggle>();
        Assert.Equal(["tab", "switch_on", "switch_off", "menu_open", "dialog_close"], new[]
        {
            Hear(new SceneObject("tab").AddComponent<Tab>().Click), Hear(toggle.Click), Hear(toggle.Click),
            Hear(() => DialogHelper.DisplayAlert("", "", null)), Hear(m_game.CloseDialogs),
        });
    }

    [Fact]
    public void Music_and_effects_are_muted_apart_and_as_the_player_has_set()
    {
        Audio.MuteSFX(true);
        Assert.Equal((0, -80), (Audio.mixer.GetFloat("MusicVolume"), Audio.mixer.GetFloat("EffectsVolume")));
        UserGameSettingsManager.instance.muteBGM = true;
        SessionManager.instance.SaveUserImmediately(null, true, true);
        m_game.Wait(1);
        m_game.Quit().Start();
        Assert.Equal((-80, 0), (Audio.mixer.GetFloat("MusicVolume"), Audio.mixer.GetFloat("EffectsVolume")));
    }

    [Fact]
    public void An_event_has_a_band_of_its_own()
    {
        string[] Heard() =>
        [
            Audio.liberalMusicSource.Clip!.Name, Audio.conservativeMusicSource.Clip!.Name, Audio.idleMusicSource1.Clip!.Name,
            Audio.GetAudioClip("elected")!.Name, Audio.GetAudioClip("click")!.Name,
        ];
        var campaign = Heard();
        Audio.ChangeBand("lower_house");
        Assert.Equal(["theme_lower_house", "theme_lower_house", "theme_lower_house_idle", "elected_lower_house", "click"], Heard());
        Assert.True(Audio.idleMusicSource1.IsPlaying);
        Audio.ChangeBand("");
        Assert.Equal(campaign, Heard());
    }

    /// <summary>Code calls for these by name.</summary>
    [Fact]
    public void All_sounds_and_effects_are_there()
    {
        string[] sounds = ["click", "error", "menu_open", "screen_slide", "toaster", "gain_money", "money_fly", "buy_lobbyist", "purchase_upgrade", "elected"];
        Assert.DoesNotContain(sounds, sound => Audio.GetAudioClip(sound) == null);
        // Whoever adds a sound's file wants it to be heard, if only in an event.
        var events = UserEventManager.instance.config!.templates.ConvertAll(template => "_" + template.name);
        var films = ConfigManager.instance.GetConfig<AdSponsorsConfig>("config", "ad_sponsors")!.films;
        var jingles = films.ConvertAll(film => Template.Get(film).Build<AdScene>(active: false).jingle);
        Assert.Equal(jingles.Distinct(), jingles); // Each film has its own.
        Assert.DoesNotContain(SoundLibrary.Names.Except(jingles),
            name => !name.StartsWith("theme_") && Audio.GetAudioClip(events.Find(name.EndsWith) is { } ending ? name[..^ending.Length] : name) == null);

        var effects = AlignmentUtil.GetAllAlignmentNames().Select(name => $"change_{name}_politician")
            .Concat(["moneyburst_pfx", "moneyburst_pfx_2", "cash_fountain", "star_burst"])
            .Concat(CandidateManager.instance.config!.candidates.Select(candidate => PFXManager.instance.GetSelectCandidatePfx(candidate.name) ?? ""));
        var holder = new SceneObject("holder");
        Assert.DoesNotContain(effects, effect => PFXManager.instance.Play(effect, holder) == null);
        m_game.Wait(5);
        Assert.Empty(holder.Children);
    }
}
