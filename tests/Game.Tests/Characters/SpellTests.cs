/*
 * Checks SpellManager over time: how stacks queue, when a spell ends and rests, and what it is
 * worth while the player is in the game, away, or between two runs of it. Each test gets a
 * HeadlessGame with one toy that earns 1000 points a second, casts spells by name, and moves the
 * clock with Wait, Away or m_game.Now. Results are read as end times, applied effects or points
 * earned beyond the plain income. Times are in seconds of the server clock.
 */
using Xunit;

namespace Quillfen.Tests;

/// <summary>Spells of round numbers, and a lobby that pays a dollar a second.</summary>
public sealed class SpellTests : IDisposable
{
    /// <summary>
    /// The item list is empty, so no friend's effect mixes into the income. `three` and `decade`
    /// double it, `nap` has a cooldown, `lift` hands out levels, and `secret` waits for a flag that
    /// no test sets.
    /// </summary>
    readonly HeadlessGame m_game = new()
    {
        Configs =
        {
            ["investments"] = """
                {
                  "baseInvestmentBonusFromPrestigePercent": "0", "investmentCostMultiplier": 1.15, "maxInvestmentAmount": 5000,
                  "investments": [{ "name": "toys", "alignment": "liberal", "bonus": "1000", "cost": "50", "time": 1 }]
                }
                """,
            ["spells"] = """
                [
                  { "name": "three", "type": "Purchasable", "duration": 60, "maxStacks": 3,
                    "effects": [{ "effectType": "MultiplyAlignmentInvestmentBonus", "effectOptions": { "alignment": "all", "percent": 100 } }] },
                  { "name": "nap", "type": "Default", "duration": 60, "cooldown": 120,
                    "effects": [{ "effectType": "TapPercentageBonusEffect", "effectOptions": { "percent": 100 } }] },
                  { "name": "lift", "type": "Purchasable", "duration": 60, "maxStacks": 9, "effects": [{ "effectType": "GrantCandidateLevels", "effectOptions": { "count": 2 } }] },
                  { "name": "decade", "type": "Purchasable", "duration": 691200,
                    "effects": [{ "effectType": "MultiplyAlignmentInvestmentBonus", "effectOptions": { "alignment": "all", "percent": 100 } }] },
                  { "name": "secret", "type": "Default", "duration": 60, "prereqs": [{ "type": "flag", "string": "told", "bool": true }] }
                ]
                """,
            ["items"] = """{ "items": [] }""",
        },
    };

    static SpellManager spells => SpellManager.instance;

    static int now => TimeManager.instance.serverTime;

    static BigInteger Points => ResourceManager.instance.GetResourceAmount(ResourceType.POINTS);

    public SpellTests()
    {
        m_game.Start();
        m_game.Set("toys", 1);
    }

    public void Dispose() => m_game.Dispose();

    [Fact]
    public void Stacks_run_one_after_the_other_up_to_the_most()
    {
        var start = now;
        Assert.True(spells.CastSpell("three", 1, 0));
        // The later time passed here does not move the end times: both new stacks simply follow
        // the first, at 120 and 180.
        Assert.True(spells.CastSpell("three", 2, start + 5000));
        Assert.Equal([start + 60, start + 120, start + 180], spells.GetSpellModel("three", false)!.endTimes);
        using var log = new LogCapture();
        Assert.False(spells.CastSpell("three", 1, 0));
        Assert.Equal(["Warning: SpellManager: Unable to cast spell, requested stacks 1 is greater than available stacks 0."], log.Lines);
        // The first stack ran out at 60, which frees one of three places. The new stack is put
        // behind the last end, 180 + 60 = 240, not 60 seconds from now.
        m_game.Wait(61);
        Assert.Equal(1, spells.GetAvailableStacks("three"));
        Assert.True(spells.CastSpell("three", 1, 0));
        Assert.Equal(start + 240, spells.GetEndTime("three"));
        // Stacks lengthen one effect. Were each applied by itself, the income would be multiplied
        // several times over.
        Assert.Single(EffectManager.instance.appliedEffects);
        // Refused for an unmet prerequisite, an unknown name and a count of zero; each gives false
        // and throws nothing.
        Assert.False(spells.CastSpell("secret", 1, 0));
        Assert.False(spells.CastSpell("nothing", 1, 0));
        Assert.False(spells.CastSpell("three", 0, 0));
    }

    [Fact]
    public void A_spell_ends_once_and_then_rests()
    {
        var ended = new List<string>();
        spells.spellExpiredCallbacks.Add(ended.AddRange);
        Assert.True(spells.CastSpell("nap", 1, 0) && spells.CastSpell("three", 1, 0));
        // While it runs, nap has no stack to give, yet its cooldown is still 0, for the rest
        // begins when the spell ends.
        Assert.Equal((0, 0), (spells.GetAvailableStacks("nap"), spells.GetSpellCooldownLeft("nap")));
        m_game.Wait(62);
        Assert.Equal(["nap", "three"], ended);
        Assert.Empty(EffectManager.instance.appliedEffects);
        // Two of the 62 seconds lie after the end, so about 118 of 120 are left; the range allows
        // for the length of frames.
        Assert.InRange(spells.GetSpellCooldownLeft("nap"), 117, 119);
        Assert.Equal((0, 3), (spells.GetAvailableStacks("nap"), spells.GetAvailableStacks("three")));
        // Time away shortens the rest too. The wait then stops one second before its end, where
        // the spell must still be refused a stack.
        m_game.Away(50);
        m_game.Wait(spells.GetSpellCooldownLeft("nap") - 1);
        Assert.Equal((1, 0), (spells.GetSpellCooldownLeft("nap"), spells.GetAvailableStacks("nap")));
        m_game.Wait(1);
        Assert.Equal((0, 1), (spells.GetSpellCooldownLeft("nap"), spells.GetAvailableStacks("nap")));
        // Two casts succeeded and the count is 1, so this stat does not count each cast.
        Assert.Equal(1, UserManager.instance.GetSavedStatAllValue("spell_cast_count_all", GameMode.Default));
    }

    /// <summary>Twice the income for a minute, whether it is played, slept through, or the program was killed and the game begun anew in it.</summary>
    [Theory]
    [InlineData("played")]
    [InlineData("away")]
    [InlineData("killed")]
    [InlineData("restarted")]
    public void A_running_spell_counts_for_its_time_wherever_the_player_is(string story)
    {
        var before = Points;
        var start = now;
        spells.CastSpell("three", 1, 0);
        // The running spell is put into the save before the stories part, as the killed game has
        // to read it back.
        m_game.Save();
        switch (story)
        {
            case "played":
                m_game.Wait(120);
                break;
            case "away":
                m_game.Away(120);
                break;
            case "killed":
                m_game.Wait(20);
                m_game.Save();
                // Together 20 + 10 + 90 = 120 seconds, as in the other stories. The 10 seconds
                // with no program running use up the spell too.
                m_game.Kill().Wait(10).Start().Wait(90);
                break;
            case "restarted":
                m_game.Wait(20);
                GameManager.instance.StartStep(GameManager.instance.SoftRestart(false));
                m_game.Wait(100);
                break;
        }
        // What the toy would have earned alone. The rest is the spell's share, 60 seconds at 1000,
        // give or take four seconds.
        var plain = (now - start) * 1000;
        Assert.InRange(BigInteger.ToInt32(Points - before - plain), 56_000, 64_000);
    }

    /// <summary>The page is made anew at each start and restart.</summary>
    [Fact]
    public void The_unseen_hand_on_the_candidates_page_comes_back()
    {
        // Drops the spells above, so that the game starts with its own list, which has
        // `default_1`. The configs are read at the start, so the game must be closed first.
        m_game.Quit().Configs.Remove("spells");
        m_game.Start();
        UserManager.instance.ModifySavedStat(StatConstants.STAT_CANDIDATE_ELECTED, 1, GameMode.Default);
        // Searches the world at each call, since a restart makes the page anew and a hand kept
        // from before would belong to the old one.
        AutoClick[] Hands() => [.. m_game.World.FindAll<AutoClick>()];
        Assert.True(spells.CastSpell("default_1", 1, 0));
        Assert.Single(Hands());
        m_game.Away(10);
        Assert.Single(Hands());
        GameManager.instance.StartStep(GameManager.instance.SoftRestart(false));
        m_game.Wait(3);
        Assert.Single(Hands());
        m_game.Wait(60);
        Assert.Empty(Hands());
    }

    /// <summary>A week is paid; the spell ended a day after it and two days before the player came back.</summary>
    [Fact]
    public void What_outlasts_the_week_that_is_paid_counts_for_all_of_it()
    {
        spells.CastSpell("decade", 1, 0);
        var before = Points;
        // The spell lasts 8 days of the 10. Paid at double for the whole week, it comes to 2000 a
        // second. Were the last seven days paid instead, it would cover 5 of 7 and give about
        // 1714.
        m_game.Away(10 * 86400);
        Assert.InRange(BigInteger.ToInt32((Points - before) / 604_800), 1999, 2001);
        Assert.Empty(EffectManager.instance.appliedEffects);
    }

    [Fact]
    public void Levels_are_given_at_each_cast_and_never_again()
    {
        var levels = 0;
        // Registered again after each new start, because a listener does not outlive it: if the
        // earlier ones still heard the second cast, the sum would go past 4.
        void Listen() => GrantCandidateLevels.Events.OnApply.Add(amount => levels += amount);
        Listen();
        spells.CastSpell("lift", 1, 0);
        Assert.Equal(2, levels);
        GameManager.instance.StartStep(GameManager.instance.SoftRestart(false));
        m_game.Wait(3);
        m_game.Quit().Wait(20).Open();
        // Listens between Open and Start, so that levels granted while the saved spell is loaded
        // would be noticed.
        Listen();
        m_game.Start().Away(60);
        Assert.Equal(2, levels);
        Listen();
        spells.CastSpell("lift", 1, 0);
        Assert.Equal(4, levels);
        // It has ended, but nobody has looked yet.
        m_game.Now = m_game.Now.AddSeconds(61);
        // The clock is past the end of the 60 seconds, but so short a frame does not yet clear the
        // spell away. A cast at this moment must still give its 2 levels.
        m_game.RunFrame(0.01);
        Assert.True(spells.IsSpellActive("lift"));
        spells.CastSpell("lift", 1, 0);
        Assert.Equal(6, levels);
    }
}
