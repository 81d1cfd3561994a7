/*
 * Leads a new player through steps that Play runs strictly one after the other, each a coroutine
 * that sets the current step, gives the narrator words and the hand an aim, and waits for its
 * goal. Hiring, choosing and tapping measure their goals by saved statistics and end at once if
 * these are already reached, which is how a returning player skips them. The upgrade and the last
 * words have no such test at their start. Locks and goals on the lobby rows and the block on
 * choosing a candidate live in other dialogs, so OnDestroy clears them when a step is cut short.
 */
using System.Globalization;

namespace Quillfen;

/// <summary>
/// The first steps of a new player: hire ten people, open a second lobby, reach a rank, choose a candidate, shake hands, buy an upgrade, and off you go. Each
/// step shows only what it needs. None of it is saved: whoever comes back goes on at the first step whose goal isn't reached yet.
/// </summary>
public sealed class FTUETutorial : ScriptedTutorial
{
    const int FIRST_INVESTMENT_COUNT = 10;
    const int SECOND_INVESTMENT_COUNT = 5;
    const int RANKUP_INVESTMENT_COUNT = 25;

    /// <summary>One more has to be made.</summary>
    const int TAP_COUNT = 15;

    /// <summary>Time to look at the lobbies before the campaign's tab comes, and to enjoy the new candidate.</summary>
    const float CANDIDATE_TAB_DELAY = 3;
    const float NEW_CANDIDATE_DELAY = 1.5f;

    /// <summary>The hand stays as long on each of those who can be chosen.</summary>
    const float SECONDS_ON_A_CANDIDATE = 1.6f;

    const string UPGRADE = "click_bonus_tutorial";

    /// <summary>
    /// Only the first two are hired here. The third is listed so that it gets locked along with
    /// whichever isn't wanted.
    /// </summary>
    static readonly string[] s_lobbies = ["investment_default_1", "investment_default_2", "investment_default_3"];

    /// <summary>What the player has to do now.</summary>
    public FTUETutorialStep currentStep { get; private set; }

    static CandidateDialog campaign => CandidateDialog.instance;

    static UpgradesDialog upgrades => UpgradesDialog.instance;

    static NavigationPanel tabs => NavigationPanel.instance;

    public override void OnFinished(bool track)
    {
        // The number is 7 though this goes out last: SendOff reports step 6 just before it calls
        // here. The base gets false either way.
        if (track)
            Track("force upgrade", 7, isFinal: true);
        base.OnFinished(false);
    }

    /// <summary>Whoever breaks off the last words has heard enough.</summary>
    protected override void OnDestroy()
    {
        // What follows reaches into other dialogs, so it is left out if the lesson never began or
        // everything is being torn down.
        if (initialized && !isTearingDown)
        {
            if (currentStep == FTUETutorialStep.WrapUp)
                SendOff();
            LockLobbies([]);
            Array.ForEach(s_lobbies, lobby => SetGoal(lobby, 0));
            campaign.disableCandidateSelection = false;
        }
        base.OnDestroy();
    }

    protected override Steps Play()
    {
        NarrowScreen(lobbies: true);
        // Holds until SelectCandidate lifts it, or until OnDestroy if that step is skipped.
        campaign.disableCandidateSelection = true;
        // SetGoal quietly does nothing for a row that doesn't exist, so a goal set before the list
        // is filled would be lost.
        yield return Wait.Until(() => InvestmentsDialog.instance.populated);
        yield return StartStep(Hire(FTUETutorialStep.FirstInvestment, s_lobbies[0], FIRST_INVESTMENT_COUNT, "first investment",
            (ZararOdaState.Aggressive_Idle, "first_investment_1"), (ZararOdaState.Neutral_Idle, "first_investment_2"), (ZararOdaState.CTA_Idle, "first_investment_3")));
        yield return StartStep(Hire(FTUETutorialStep.SecondInvestment, s_lobbies[1], SECOND_INVESTMENT_COUNT, "second investment",
            (ZararOdaState.CTA_Idle, "second_investment_1")));
        // It reads the same statistic as the first step, so a player who stopped at 10 there has
        // 15 more to hire to reach 25.
        yield return StartStep(Hire(FTUETutorialStep.RankUp, s_lobbies[0], RANKUP_INVESTMENT_COUNT, "rankUp",
            (ZararOdaState.CTA_Idle, "rankUp"), (ZararOdaState.Neutral_Idle, "rankUp2"), (ZararOdaState.Aggressive_Fist, "rankUp3")));
        yield return StartStep(SelectCandidate());
        yield return StartStep(TapCandidate());
        yield return StartStep(ForceUpgrade());
        yield return StartStep(WrapUp());
    }

    /// <summary>One lobby can be bought, the others wait.</summary>
    Steps Hire(FTUETutorialStep step, string lobby, int count, string description, params (ZararOdaState pose, string text)[] pages)
    {
        // Serves twice: up front to skip a step that is already done, and below as the end of the
        // wait.
        bool IsDone() => HasReached(StatConstants.PRE_INVESTMENT_COUNT + lobby, count);
        if (IsDone())
            yield break;
        currentStep = step;
        LockLobbies(s_lobbies.Except([lobby]));
        SetGoal(lobby, step == FTUETutorialStep.RankUp ? 0 : count); // The row counts the way to a rank by itself.
        Say(count, pages);
        // Worked out anew at each call, so it follows the row: no aim while there is no row, and a
        // hidden hand while the button can't be pressed, for instance for lack of money.
        aim = () => InvestmentsDialog.instance.GetInvestmentGridItem(lobby) is { } row
            ? new(row.buyButton.Object, row.Object, new(34, 22)) { isShown = row.IsBuyButtonInteractable() }
            : null;
        yield return Wait.Until(IsDone);
        aim = null;
        LockLobbies([]);
        SetGoal(lobby, 0);
        // The enum's value is the number that is reported, 1 to 3 here. The later steps pass 4 to
        // 7 as plain numbers, which have to stay in line with the enum.
        Track(description, (int)step);
    }

    Steps SelectCandidate()
    {
        static bool IsDone() => HasReached(StatConstants.STAT_ALIGNMENT_SELECT_ANY, 1);
        if (IsDone())
            yield break;
        currentStep = FTUETutorialStep.SelectCandidate;
        // Has to come before the wait for a choice, as Play has blocked choosing until now.
        campaign.disableCandidateSelection = false;
        yield return Wait.Seconds(CANDIDATE_TAB_DELAY);
        NarrowScreen(lobbies: true, candidate: true);
        aim = () => IsInView(campaign) ? AimAtCandidates() : AimAtTab(tabs.candidateNav);
        // Runs beside this step, because the words wait for the campaign's page while the player
        // may already be choosing.
        var talk = StartStep(SayIn(campaign, 0,
            (ZararOdaState.CTA_Idle, "select_candidate_1"), (ZararOdaState.Neutral_Idle, "select_candidate_2"), (ZararOdaState.Aggressive_Idle, "select_candidate_3")));
        yield return Wait.Until(IsDone);
        // If the page was never in view, SayIn would still be waiting and would ask for a choice
        // that has been made.
        talk.Stop();
        aim = null;
        Track("select candidate", 4);
        yield return Wait.RealSeconds(NEW_CANDIDATE_DELAY);
    }

    Steps TapCandidate()
    {
        // The words say 15 but the goal is 16: after the fifteenth tap the step still waits, and
        // the next one ends it.
        static bool IsDone() => HasReached(StatConstants.STAT_CLICKS, TAP_COUNT + 1);
        if (IsDone())
            yield break;
        currentStep = FTUETutorialStep.TapCandidate;
        NarrowScreen(candidate: true);
        aim = () => IsInView(campaign) ? new(campaign.candidateContainer, null, new(60, 40), 1.5f) { isShown = !isSpeaking } : AimAtTab(tabs.candidateNav);
        var talk = StartStep(SayIn(campaign, TAP_COUNT,
            (ZararOdaState.Aggressive_Idle, "tap_candidate_1"), (ZararOdaState.Neutral_Idle, "tap_candidate_2"), (ZararOdaState.CTA_Idle, "tap_candidate_3")));
        var counter = Template.Get("HandshakeCounter").Build<HandshakeCounter>(campaign.Object);
        counter.goal = TAP_COUNT + 1;
        // The counter hangs on the campaign's page and not on this lesson, so it has to be removed
        // even if the step is disposed before the goal.
        try
        {
            yield return Wait.Until(IsDone);
        }
        finally
        {
            counter.Object.Destroy();
        }
        talk.Stop();
        aim = null;
        Track("tap candidate", 5);
        // Nobody waits for these words here. They go on while the next step already points at the
        // tab.
        Say(0, (ZararOdaState.Aggressive_Fist, "upgrade_enter"));
    }

    Steps ForceUpgrade()
    {
        currentStep = FTUETutorialStep.ForceUpgrade;
        NarrowScreen(upgrades: true);
        // Three cases: the tab while another page is in view, then the buy button of the upgrade,
        // and nothing once its row is gone.
        aim = () => !IsInView(upgrades) ? AimAtTab(tabs.upgradesNav)
            : upgrades.GetUpgradeGridItem(UPGRADE) is { } row ? new(row.buyButton.Object, row.Object, new(34, 22))
            : null;
        // Bought means that the row is gone. Without the test for a filled list, a page that
        // hasn't loaded its rows yet would pass for a purchase. Whoever owns the upgrade already
        // only has to open the page.
        yield return Wait.Until(() => IsInView(upgrades) && upgrades.populated && !upgrades.IsUpgradeGridItem(UPGRADE));
        aim = null;
        NarrowScreen(shop: true, lobbies: true, candidate: true, upgrades: true, more: true);
        yield return Wait.Until(() => !isSpeaking);
        Say(0, (ZararOdaState.CTA_Idle, "upgrade_up"));
        yield return Wait.Until(() => !isSpeaking);
    }

    Steps WrapUp()
    {
        currentStep = FTUETutorialStep.WrapUp;
        // Collected once, for the whole step. The aim takes the first of them, so there must be at
        // least one tab.
        SceneObject[] places = [.. tabs.Object.GetComponentsInChildren<NavigationGridItem>().Select(tab => tab.button)];
        aim = () => new(places[0], null) { isShown = false, places = places };
        Say(0, (ZararOdaState.Neutral_Idle, "wrap_up_1"), (ZararOdaState.Neutral_Hatsoff, "wrap_up_2"));
        // Recognises the last page by its text, so the key and the count must be the same as in
        // the call above. It also ends if the player closes the narrator before that page, and
        // then no dot is added.
        yield return Wait.Until(() => !isSpeaking || narrator.messageLabel.Value == GetWords("wrap_up_2", 0));
        if (isSpeaking)
            Template.Build("TutorialRedDot", narrator.messageContainer).SiblingIndex = narrator.messageLabel.Object.SiblingIndex + 1;
        yield return Wait.Until(() => !isSpeaking);
        SendOff();
    }

    /// <summary>
    /// Reached from the end of WrapUp and from OnDestroy. Step 6 must be reported before OnFinished
    /// reports the final one.
    /// </summary>
    void SendOff()
    {
        Track("wrap up", 6);
        OnFinished(true);
    }

    static bool HasReached(string statName, int count) => UserManager.instance.GetSavedStatAllValue(statName, GameMode.None) >= count;

    /// <summary>
    /// Sets all the lobbies each time, so a call replaces the locks of the one before, and an empty
    /// list opens everything.
    /// </summary>
    static void LockLobbies(IEnumerable<string> locked)
    {
        foreach (var lobby in s_lobbies)
            InvestmentsDialog.instance.SetInvestmentIsPurchaseLocked(lobby, locked.Contains(lobby));
    }

    /// <summary>
    /// A count of 0 takes the goal away again.
    /// </summary>
    static void SetGoal(string lobby, int count)
    {
        if (InvestmentsDialog.instance.GetInvestmentGridItem(lobby) is not { } row)
            return;
        row.goal = count;
        row.RefreshAfterPurchaseInvestment();
    }

    static TutorialAim AimAtTab(NavigationGridItem tab) => new(tab.button, tabs.Object, new(0, -24), fromAbove: true) { glows = false };

    /// <summary>At one after the other, and at nobody longer than at the others. The narrator would stand on some of them.</summary>
    TutorialAim? AimAtCandidates()
    {
        var posters = campaign.selectCandidateGridLayoutGroup.Children;
        // Time picks the poster: with three of them, second 9 gives 9 / 1.6 = 5.6, cut to 5, and 5
        // % 3 = 2, the third. The test for an empty list also keeps the remainder from dividing by
        // zero.
        return campaign.selectCandidateContainer.IsActive && posters.Count > 0
            ? new(posters[(int)(GameTime.RealNow / SECONDS_ON_A_CANDIDATE) % posters.Count], isSpeaking ? campaign.selectCandidateGridLayoutGroup : null, new(20, 0))
            {
                isShown = !isSpeaking, places = posters, glows = false,
            }
            : null;
    }

    static string GetWords(string text, int count) => texts.GetText("ftue_basic_" + text, new() { ["count"] = count.ToString(CultureInfo.InvariantCulture) });

    void Say(int count, params (ZararOdaState pose, string text)[] pages) => Narrate(null, pages.Select(page => (page.pose, GetWords(page.text, count))));

    /// <summary>As soon as the player sees the page that it is about.</summary>
    Steps SayIn(BaseDialog page, int count, params (ZararOdaState pose, string text)[] pages)
    {
        yield return Wait.Until(() => IsInView(page));
        Say(count, pages);
    }
}
