using Bandwagon.Engine;
using Xunit;

namespace Quillfen.Tests;

/// <summary>The More page and the settings on it.</summary>
public sealed class MorePageTests : IDisposable
{
    readonly LongCampaign m_campaign = new();

    HeadlessGame game => m_campaign.game;

    static UserGameSettingsManager settings => UserGameSettingsManager.instance;

    public void Dispose() => m_campaign.Dispose();

    /// <summary>A first follower costs $1000 here, and a first party takes two.</summary>
    [Theory]
    [InlineData(0, 300, false, "$700 more, and the first follower comes. With 2 followers you can retire.")]
    [InlineData(0, 1000, false, "1 would follow you. 1 more, and you can retire.")]
    [InlineData(0, 3000, true, "If you retire now: 2 new followers, follower bonus +")]
    [InlineData(5, 0, true, "If you retire now: 0 new followers, follower bonus +0%")]
    public void Who_has_a_following_or_earns_one_may_retire(int followers, int earned, bool mayRetire, string words)
    {
        LongCampaign.user.investments = [];
        LongCampaign.user.resources!["Prestige"] = followers;
        LongCampaign.user.savedStats = new() { [RetirementManager.STAT_POINTS_GAINED] = new() { game = earned } };
        GameplayStatManager.instance.ModifyGameplayStatBase(StatConstants.STAT_INVESTMENT_BONUS_FROM_PRESTIGE_PERCENT, 80);
        game.ShowPage("More");
        game.Wait(3);
        Assert.Equal("INCOME +1.8% FROM EACH", game.Read("m_prestigePerBonus"));
        Assert.StartsWith(words, game.Read("m_retireBonus"));
        Assert.Equal($"{followers} FOLLOWERS", game.Read("m_prestigeCount"));
        Assert.Equal(mayRetire, game.WhyNotTap("m_retireButton") == "");
        if (!mayRetire)
            return;
        game.Tap("m_retireButton");
        Assert.Equal(["RetirementDialog"], game.Dialogs);
    }

    [Theory]
    [InlineData(7, null, false)]
    [InlineData(9, "10", false)]
    [InlineData(10, "The stairs are yours", true)]
    public void The_stairs_open_step_by_step(int office, string? words, bool mayAscend)
    {
        LongCampaign.user.savedStats = [];
        UserManager.instance.ModifySavedStat(StatConstants.STAT_CANDIDATE_ELECTED, office, GameMode.None);
        game.ShowPage("More");
        game.Wait(2);
        Assert.Equal(words != null, game.Find("m_ascensionContainer")!.ActiveSelf);
        if (words == null)
            return;
        Assert.Contains(words, game.Read("m_ascendInfo"));
        Assert.Equal(mayAscend, game.WhyNotTap("m_ascendButton") == "");
        game.Tap("ascensionHelpButton");
        Assert.StartsWith($"{GameHelpManager.instance.GetPageIndex("ascension", true)} / ", game.Read("pageLabel"));
    }

    [Fact]
    public void Settings_flip_at_once_and_are_kept()
    {
        game.ShowPage("More");
        Flip();
        Assert.Equal((-80, -80), (AudioManager.instance.mixer.GetFloat("MusicVolume"), AudioManager.instance.mixer.GetFloat("EffectsVolume")));
        game.Quit().Start();
        Assert.Equal((true, true, true, true), (settings.muteBGM, settings.muteSFX, settings.scientificNotation, settings.disableSwipe));
        game.ShowPage("More");
        Assert.Equal("switched_off switched_off switched_on switched_off 1.284e15", Switches);
        Flip();
        Assert.Equal("switched_on switched_on switched_off switched_on 1.284Qa", Switches);
        Assert.Equal((0, 0), (AudioManager.instance.mixer.GetFloat("MusicVolume"), AudioManager.instance.mixer.GetFloat("EffectsVolume")));

        DialogGrid.instance.scrollRectSnap.AllowSwipe = false;
        game.Tap("Music");
        Assert.Equal("switch_off", AudioManager.instance.mixer.LastStarted!.Name);
        Assert.False(game.Find("m_disableSwipeContainer")!.ActiveSelf);
        LongCampaign.user.gameSettings = null;
        game.Tap("Numbers for scientists");
        Assert.False(settings.scientificNotation);
    }

    [Fact]
    public void Only_developers_see_the_profile_and_begin_again()
    {
        game.ShowPage("More");
        Assert.False(game.Find("m_resetGameButton")!.IsActive || game.Find("m_gameStatsButton")!.IsActive);
        typeof(EnvironmentManager).GetProperty(nameof(EnvironmentManager.developmentMode))!.SetValue(EnvironmentManager.instance, true);
        TimeManager.instance.SetTimeTravelDuration(90);
        GameManager.instance.StartStep(GameManager.instance.SoftRestart(false));
        game.WaitUntil(GameManager.IsReady);
        game.ShowPage("More");
        Assert.Equal("Time Travel: 1m 30s", game.Read("m_timeTravelInfo"));
        game.ScrollTo("m_gameStatsButton");
        game.Tap("m_gameStatsButton");
        Assert.Contains("\"Prestige\": \"3\"", game.Dialog<StatsDialog>().textLabel.Value);
        game.CloseDialogs();
        game.Wait(1);
        game.Tap("m_resetGameButton");
        game.Answer("SHRED IT");
        game.WaitUntil(() => GameManager.exists && GameManager.instance.initialized && !GameManager.instance.restarting);
        Assert.Equal(0, game.Amount("Prestige"));
    }

    string Switches => string.Join(' ', new[] { "m_bgmIcon", "m_sfxIcon", "m_scientificNotationIcon", "m_disableSwipeIcon" }
        .Select(name => game.Find(name)!.GetComponent<Image>()!.Sprite)) + " " + game.Read("notationSample");

    void Flip()
    {
        foreach (var setting in new[] { "Music", "Sound effects", "Numbers for scientists", "Swipe between pages" })
        {
            game.ScrollTo(setting);
            game.Tap(setting);
        }
    }
}
