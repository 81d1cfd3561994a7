/*
 * Plays one long campaign through the interface: buying, elections, friends, a spell, trophies,
 * retirement and a skill. Each step builds on the state left by the one before, so the order can't
 * be changed freely. Money and friends are given directly, while pages, dialogs and buttons are
 * used as a player would. WinElection and Pick hold the steps that are repeated.
 */
using Bandwagon.Drive;
using Bandwagon.Engine;
using Xunit;

namespace Quillfen.Tests;

/// <summary>The way of a player through all that belongs to a campaign, by hand, where the features meet on one screen.</summary>
public sealed class JourneyTests : IDisposable
{
    /// <summary>
    /// xUnit makes a new instance of the class for each test, so each gets a fresh game, which
    /// Dispose ends.
    /// </summary>
    readonly HeadlessGame m_game = new HeadlessGame().Start();

    public void Dispose() => m_game.Dispose();

    [Fact]
    public void From_the_first_vote_to_a_learned_skill()
    {
        Assert.DoesNotContain(m_game.LogEntries, entry => entry.Message.EndsWith("is already present", StringComparison.Ordinal));
        m_game.Give("Points", 2000);
        m_game.Buy("investment_default_1", 25);
        m_game.ShowPage("candidate");
        m_game.Tap("GRANT WISHES");
        m_game.Wait(1);
        m_game.Answer("OK");
        m_game.Wait(2);
        for (var office = 1; office <= 6; office++)
            WinElection();
        m_game.CloseDialogs(); // The first sale comes by itself.
        // Both friends are given by id here and picked by their shown name later, Granny only
        // after retiring, so she must outlast it.
        m_game.Give("count", 1);
        m_game.Give("granny", 1);

        // The offices have brought friends, who wait behind the dot.
        var friends = PoliticianManager.instance.CalculatePendingPulls();
        Assert.InRange(friends, 1, 4);
        m_game.Tap("politicianButton");
        m_game.Wait(3);
        // Several boxes may open, but all of the same kind. Closing them must use up each pending
        // pull.
        Assert.Equal([nameof(GachaBoxRevealDialog)], m_game.Dialogs.Distinct()); // The first friend comes out of another box.
        m_game.CloseDialogs();
        Assert.False(PoliticianManager.instance.IsPullPending());
        Pick("Count Everyvote", "count");

        m_game.Tap("SpellGridItem");
        Assert.True(SpellManager.instance.IsSpellActive("default_1"));
        m_game.Tap("ContractsButton");
        m_game.Wait(1);
        m_game.Tap("TROPHIES");
        m_game.Wait(1);
        m_game.Tap("collectButton");
        m_game.Wait(1);
        Assert.True(m_game.Amount("Premium") > 0);
        m_game.CloseDialogs();

        // Given as text because the number is too large even for a long.
        m_game.Give("Points", "100000000000000000000");
        m_game.Wait(2);
        m_game.ShowPage("more");
        m_game.Wait(2);
        m_game.Tap("m_retireButton");
        m_game.Wait(1);
        Assert.Equal("count", m_game.Dialog<RetirementDialog>().Object.GetComponentInChildren<RetirementCrowd>(true)!.candidate.GetComponentInChildren<Figure>()!.Skin);
        m_game.Answer("RETIRE IN GLORY");
        // Retiring loads the game again, so nothing may be tapped until it is ready.
        m_game.WaitUntil(GameManager.IsReady);
        Assert.Equal("count", UIManager.instance.loadingPanel.rider.GetComponentInChildren<Figure>(true)!.Skin);
        m_game.Wait(2);
        m_game.ShowPage("candidate");
        m_game.Wait(1);
        Pick("Granny Landslide", "granny");
        Assert.Equal("conservative", CandidateManager.instance.GetAlignment());

        m_game.ShowPage("upgrades");
        m_game.Wait(2);
        m_game.Tap("endorsementsContainer");
        m_game.Wait(1);
        // The slash leads to a button inside the grid item.
        m_game.Tap("EndorsementSkillGridItem/skillUpButton");
        m_game.Wait(1);
        Assert.Equal(1, EndorsementManager.instance.spentPoints);
        Assert.Empty(m_game.Errors);
    }

    /// <summary>
    /// Wins one office by being given exactly the current goal, which is read anew each time.
    /// </summary>
    void WinElection()
    {
        var next = CandidateManager.instance.GetCandidateLevel() + 1;
        m_game.Give("Points", CandidateManager.instance.electionGoal);
        m_game.Wait(0.5);
        m_game.Tap("candidateContainer");
        // Both the new level and the active state are awaited, so that the next election doesn't
        // start during the change.
        m_game.WaitUntil(() => CandidateManager.instance.GetCandidateLevel() == next && CandidateManager.instance.candidateState == CandidateState.Active);
        m_game.CloseDialogs();
        m_game.Wait(0.5);
    }

    /// <summary>Whoever is picked stands on the stage as on the card, in clothes of their own.</summary>
    void Pick(string name, string skin)
    {
        // The panel may still be open from an earlier step, as at the first pick; after retiring
        // it has to be opened.
        if (!CandidateDialog.instance.IsSelectPoliticianPanelOpen())
            m_game.Tap("politicianButton");
        m_game.Wait(1);
        m_game.Tap(name);
        m_game.Wait(0.5);
        m_game.Tap("PICK");
        m_game.Wait(1);
        // Compares the figure on the stage, not the card, so the pick must have reached the
        // candidate page.
        Assert.Equal(skin, m_game.Find("candidateSpriteWrapper")!.GetComponentInChildren<Figure>(true)!.Skin);
    }
}
