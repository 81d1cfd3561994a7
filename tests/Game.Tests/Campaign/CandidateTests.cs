/*
 * Plays the campaign in a HeadlessGame, from choosing a candidate to winning offices, and checks
 * it through the managers and the candidate's page. The usual path is Select, then Earn until the
 * funds reach the goal, then a tap on the candidate, which pays the goal and sets the state to
 * Elected. Only after the celebration does the level rise and the next election begin with empty
 * funds, so tests wait for Celebration before they look at the new level. Other tests restart the
 * game, leave it for an hour or enter an event on the way.
 */
using Bandwagon.Engine;
using Xunit;

namespace Quillfen.Tests;

/// <summary>Candidates and elections in the running game, with the candidate's page on the stage.</summary>
public sealed class CandidateTests : IDisposable
{
    /// <summary>Longer than the celebration of an election.</summary>
    const double Celebration = 10;

    readonly HeadlessGame m_game = new HeadlessGame().Start();

    /// <summary>
    /// Looked up at each use and not kept in a field, so that after a restart the tests talk to the
    /// manager of the game now running.
    /// </summary>
    static CandidateManager Candidates => CandidateManager.instance;

    static BigInteger Points => ResourceManager.instance.GetResourceAmount(ResourceType.POINTS);

    /// <summary>
    /// Compared as a whole, so that a test notices when level, state and funds don't change
    /// together.
    /// </summary>
    static (int Level, CandidateState State, BigInteger Funds) Standing => (Candidates.GetCandidateLevel(), Candidates.candidateState, Candidates.GetElectionProgress());

    public void Dispose() => m_game.Dispose();

    [Fact]
    public void Money_fills_the_funds_and_the_tap_at_a_hundred_percent_wins_the_office_and_pays_for_it()
    {
        var goal = Candidates.electionGoal;
        Earn(500);
        Assert.Equal(0, Candidates.GetElectionProgress()); // Nobody ran yet.
        Select("liberal_female");

        // A tap brings 10, so 11 below the goal leaves exactly 1 after it. The percentage must
        // then stay below 100 and not be rounded up, because 100 is what lets a tap win.
        Earn(goal - 11);
        CandidateDialog.instance.OnCandidatePress();
        m_game.RunFrame();
        Assert.InRange(Candidates.electionProgressPercent, 99.9f, 99.99999f);
        Earn(1);
        Assert.Equal(100, Candidates.electionProgressPercent);

        var before = Points;
        CandidateDialog.instance.OnCandidatePress();
        Assert.Equal((0, CandidateState.Elected, goal), Standing);
        // The winning tap pays the goal and nothing besides; it doesn't also bring the 10 of an
        // ordinary tap.
        Assert.Equal(before + goal, Points);
        // During the celebration the funds take no money.
        Assert.False(Candidates.ModifyElectionProgress(1000));
        m_game.Wait(Celebration);
        Assert.Equal((1, CandidateState.Active, 0), Standing);
        Assert.Equal(goal * Candidates.config!.electionGoalGrowth, Candidates.electionGoal);
        Assert.Empty(m_game.Errors);
    }

    /// <summary>The pay is in the save, so the election has to be over, whether the program was closed or killed.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void An_election_is_paid_once_also_when_the_celebration_is_cut_short(bool quit)
    {
        Select("conservative_male");
        Win();
        m_game.Wait(1);
        // Saves one second into the celebration, so that the pay is in the save while the office
        // hasn't been counted yet.
        SessionManager.instance.SaveUserImmediately(() => { }, forceSave: true, forceUpdate: false);
        var paid = Points;
        (quit ? m_game.Quit() : m_game.Kill()).Start();
        m_game.Wait(0.2);
        // After the start the office counts at once, without the rest of the celebration, and the
        // points below are neither lost nor paid again.
        Assert.Equal((1, CandidateState.Active, 0), Standing);
        Assert.Equal(paid, Points);
        Assert.Equal(Candidates.GetSeatNameLocalized(1), CandidateDialog.instance.candidateProgressPanel.currentSeatText.Value);
        Assert.Empty(m_game.Errors);
    }

    /// <summary>The lift after an ascension makes offices cost nothing while it goes up, so that nobody is paid for them. That wins none.</summary>
    [Fact]
    public void An_office_without_a_goal_cant_be_won()
    {
        Select("liberal_female");
        Earn(100);
        // Minus 100 percent brings the goal down to 0.
        var goal = new Dictionary<string, object?> { ["stat"] = "election_goal", ["percent"] = -100 };
        var lift = EffectManager.instance.ApplyEffect(new() { effectType = "MultiplyGameplayStat", effectOptions = goal }, "lift", 0)!;
        Earn(100);
        // With a goal of 0 the percentage is 0, neither a division by zero nor a full bar that a
        // tap could win.
        Assert.Equal((0, 0), (Candidates.electionGoal, Candidates.electionProgressPercent));
        EffectManager.instance.RemoveEffect(lift);
        // Both earlier sums of 100 still count, also the one earned while the goal was 0: 100 +
        // 100 + (goal - 200) is the goal.
        Earn(Candidates.electionGoal - 200);
        Assert.Equal(100, Candidates.electionProgressPercent);
        Assert.Empty(m_game.Errors);
    }

    /// <summary>Who doesn't wait for the celebration begins the next election before the last one is paid.</summary>
    [Fact]
    public void The_pay_of_an_election_never_counts_for_the_next_one()
    {
        Select("liberal_male");
        // Without the page nothing celebrates, and the callback below goes straight on to the next
        // election.
        CandidateDialog.instance.Object.DestroyNow();
        Candidates.onCandidateElectedCallbacks.Add(() =>
        {
            Candidates.ReadyNextElection();
            Candidates.StartNextElection();
        });
        var (goal, before) = (Candidates.electionGoal, Points);
        Assert.True(Candidates.DoElectCandidate());
        m_game.Wait(0.2);
        // The funds are 0 although the pay has arrived: it goes to the points only, even when a
        // new election is already running.
        Assert.Equal((1, CandidateState.Active, 0), Standing);
        Assert.Equal(before + goal, Points);
        m_game.Quit().Start();
        // The level has to survive a restart too.
        Assert.Equal(1, Candidates.GetCandidateLevel());
    }

    /// <summary>Ten door knockers bring in $36,000 an hour.</summary>
    [Fact]
    public void The_money_of_an_absence_is_saved_with_what_it_did_for_the_election()
    {
        Select("liberal_female");
        m_game.Set("investment_default_1", 10);
        // An hour away at 10 a second makes 36,000. The program is then killed, so the funds must
        // have been saved without an orderly end. The range allows for about ten seconds less and
        // twenty more.
        m_game.Away(3600).Kill().Start();
        Assert.InRange(BigInteger.ToInt32(Candidates.GetElectionProgress()), 35_900, 36_200);
    }

    /// <summary>The line about the new office stands where the friend and the spells were, who are back when it has gone.</summary>
    [Fact]
    public void Those_who_help_make_room_for_a_celebration()
    {
        Select("liberal_female");
        var page = CandidateDialog.instance;
        // Noted before the win, to be compared with the place after the celebration.
        var place = page.spells.Object.StageRect;
        Earn(Candidates.electionGoal);
        page.OnCandidatePress();
        // Well inside the celebration, when the announcement is up and the spells have moved off
        // the page.
        m_game.Wait(2);
        Assert.True(page.candidateAnnouncementContainer.IsActive);
        Assert.False(page.spells.Object.StageRect.IntersectsWith(page.Object.StageRect));
        m_game.Wait(Celebration);
        Assert.Equal(place, page.spells.Object.StageRect);
    }

    [Fact]
    public void Who_leaves_a_celebration_finds_the_next_election_under_way()
    {
        Select("liberal_female");
        m_game.Set("investment_default_1", 10);
        Win();
        m_game.Wait(1).Minimise().Wait(3600).Restore();
        // The celebration stands still while the window is minimised: an hour later it isn't over
        // and needs its own time after the return.
        Assert.Equal(CandidateState.Elected, Candidates.candidateState);
        m_game.Wait(Celebration);
        Assert.Equal((1, CandidateState.Active), (Candidates.GetCandidateLevel(), Candidates.candidateState));
        // The hour's income counts for the election that follows, although it was earned while the
        // last one was still being celebrated.
        Assert.InRange(BigInteger.ToInt32(Candidates.GetElectionProgress()), 35_900, 36_200);
    }

    [Fact]
    public void What_comes_in_the_wrong_order_is_refused()
    {
        // With no candidate chosen, none of these four calls is allowed. Each one logs an error,
        // which makes four, and none changes the standing.
        Assert.False(Candidates.DoElectCandidate());
        Candidates.ReadyNextElection();
        Candidates.StartNextElection();
        Candidates.SelectCandidate(null);
        Assert.Equal(4, m_game.Errors.Count());
        Assert.Equal((0, CandidateState.ElectionNotStarted, 0), Standing);
    }

    /// <summary>From level 4 on, with a goal that an effect has halved: the first pay is halved, and the others follow from it.</summary>
    [Fact]
    public void Granted_levels_are_paid_and_counted_and_leave_the_running_election_alone()
    {
        Select("conservative_female");
        Candidates.GrantLevels(4);
        Earn(700);
        GameplayStatManager.instance.AddGameplayStatMultiplier(StatConstants.STAT_ELECTION_GOAL, new GameplayStatModifier("half", -5000));
        // Lets the changed goal take effect before it is read as the first pay.
        m_game.RunFrame();
        var (pay, growth, before) = (Candidates.electionGoal, Candidates.config!.electionGoalGrowth, Points);
        var firsts = new List<int>();
        Candidates.onFirstTimeProgressLevelCallbacks.Add(firsts.Add);

        GrantCandidateLevels.Events.Apply(3);
        // Three offices are paid, each growth times the one before: pay, pay * growth and pay *
        // growth * growth.
        Assert.Equal(before + pay + pay * growth + pay * growth * growth, Points);
        // The 700 raised before stay as they are; the pay for granted offices doesn't count as
        // funds.
        Assert.Equal((7, CandidateState.Active, 700), Standing);
        // Called once with the level reached, not once for each level on the way.
        Assert.Equal([7], firsts);
        Assert.Equal((7, 7), (Candidates.GetLifetimeMaxCandidateLevel(GameMode.None), Candidates.GetAlltimeMaxCandidateLevel(GameMode.None)));
        // A negative number takes no levels away and calls nobody back.
        Candidates.GrantLevels(-2);
        Assert.Equal(7, Candidates.GetCandidateLevel());
        Assert.Single(firsts);
    }

    /// <param name="other">The config's numbers for after an ascension.</param>
    [Theory]
    [InlineData(0, false, null, "70000")]
    [InlineData(3, false, "5", "4480000")]
    [InlineData(-1, false, null, "70000")]
    [InlineData(3, true, null, "4480000")]
    [InlineData(3, true, "0", "4480000")]
    [InlineData(3, true, "5", "625")]
    public void Each_office_takes_several_times_the_money_of_the_one_before(int level, bool hasAscended, string? other, string goal)
    {
        // Three offices on, the goal is 70000 * 4 * 4 * 4 = 4480000, and a level below 0 counts as
        // 0. After an ascension the other numbers apply, here 5 * 5 * 5 * 5 = 625, but where they
        // are missing or 0 the ordinary ones stay in force.
        if (hasAscended)
            UserManager.instance.ModifySavedStat(StatConstants.STAT_ASCEND, 1, GameMode.Default);
        (Candidates.config!.electionGoalBase, Candidates.config.electionGoalGrowth) = (70000, 4);
        Candidates.config.postAscensionGoalBase = Candidates.config.postAscensionGoalGrowth = other == null ? null : new BigInteger(other);
        Assert.Equal(new BigInteger(goal), new ElectionGoalStat("goal").CalculateElectionGoal(level));
    }

    /// <summary>
    /// The numbers are the levels of the milestones found, with -1 for none. At level 4 the
    /// milestone of level 2 still holds, none lies exactly there, and 5 comes next. Beyond the last
    /// milestone, that one holds on.
    /// </summary>
    [Theory]
    [InlineData(0, -1, -1, 2)]
    [InlineData(2, 2, 2, 5)]
    [InlineData(4, 2, -1, 5)]
    [InlineData(5, 5, 5, -1)]
    [InlineData(99, 5, -1, -1)]
    public void Milestones_hold_until_the_next_one(int level, int current, int exact, int next)
    {
        Candidates.config!.milestones = [new() { level = 2 }, new() { level = 5 }];
        Assert.Equal((current, exact, next), (Candidates.GetCurrentMilestone(level)?.level ?? -1, Candidates.GetCandidateMilestone(level)?.level ?? -1,
            Candidates.GetNextMilestone(level)?.level ?? -1));
    }

    [Fact]
    public void The_offices_go_on_for_ever()
    {
        Assert.Equal("School Board", Candidates.GetSeatNameLocalized(1));
        Assert.Distinct(Enumerable.Range(1, 300).Select(Candidates.GetSeatNameLocalized));
        // Names of their own last for 300 offices; from there on the number is the level minus
        // 300.
        Assert.Equal("Encore 1", Candidates.GetSeatNameLocalized(301));
        Assert.Equal("Encore 700", Candidates.GetSeatNameLocalized(1000));
        Assert.All(Enumerable.Range(1, 350), level => Assert.DoesNotContain("<", Candidates.GetSeatLineLocalized(level)));
    }

    /// <summary>The second office brings a chief of staff, and with that the strip above the lobbies.</summary>
    [Fact]
    public void A_milestone_tops_the_player_up_once()
    {
        Select("liberal_female");
        UserManager.instance.ModifySavedStat("investment_count_all", 1, GameMode.Default);
        // Takes the player to the first office, which brings no chief of staff. The win after it
        // is the second office and does.
        Candidates.GrantLevels(1);
        Assert.Equal(0, ItemManager.instance.GetItemCount("ChiefOfStaff"));
        Win();
        m_game.Wait(Celebration);
        Assert.Equal(1, ItemManager.instance.GetItemCount("ChiefOfStaff"));
        Assert.True(InvestmentsDialog.instance.speedBoostPanel.Object.ActiveSelf);
        // The third office must not bring another one.
        Win();
        m_game.Wait(Celebration);
        Assert.Equal((3, 1), (Candidates.GetCandidateLevel(), ItemManager.instance.GetItemCount("ChiefOfStaff")));
    }

    [Fact]
    public void A_new_beginning_takes_the_candidate_and_the_lobbies_of_both_sides()
    {
        Select("liberal_female");
        InvestmentManager.instance.SetInvestmentAmount("investment_liberal_1", 5);
        InvestmentManager.instance.SetInvestmentAmount("investment_default_1", 5);
        Candidates.ResetCandidate();
        m_game.Wait(0.2);
        // The lobbies of a side go with the candidate, while those open to everyone stay.
        Assert.Equal((0, 5), (InvestmentManager.instance.GetInvestmentAmount("investment_liberal_1"), InvestmentManager.instance.GetInvestmentAmount("investment_default_1")));
        Assert.Equal((0, CandidateState.ElectionNotStarted, 0), Standing);
        // The page offers the choice of a candidate again, and closes it once the next one is
        // chosen.
        Assert.True(CandidateDialog.instance.IsPoliticianContainerActive());
        Select("conservative_female");
        m_game.Wait(0.2);
        Assert.False(CandidateDialog.instance.IsPoliticianContainerActive());
        Assert.Empty(m_game.Errors);
    }

    [Fact]
    public void An_unseen_hand_taps_on_time_while_an_election_runs()
    {
        var hand = CandidateDialog.instance.Object.AddComponent<AutoClick>();
        hand.Populate(0.25f);
        // With no candidate there is no election, so a second passes without a tap. Once one runs,
        // the same second holds four taps, one every 0.25.
        m_game.Wait(1);
        Assert.Equal(0, Clicks());
        Select("liberal_male");
        m_game.Wait(1);
        Assert.Equal(4, Clicks());
        // Dividing a float by 0 gives infinity. Such an interval means no further taps, so the
        // count stays at 4.
        hand.Populate(1f / 0);
        m_game.Wait(1);
        Assert.Equal(4, Clicks());

        static BigInteger Clicks() => UserManager.instance.GetSavedStatAllValue(StatConstants.STAT_CLICKS, GameMode.Default);
    }

    [Fact]
    public void Taps_make_one_number_grow_and_only_the_players_own_shake_the_stage()
    {
        Select("liberal_male");
        m_game.Wait(2);
        var hand = CandidateDialog.instance.Object.AddComponent<AutoClick>();
        hand.Populate(0.1f);
        for (var i = 0; i < 20; i++)
        {
            m_game.RunFrame();
            // Looked at after each frame, as a shake is short and could be over by the end.
            Assert.False(IsShaken());
        }
        // Stops the automatic taps, so that from here only the player's own tap can raise the
        // number.
        hand.Kill();
        var gain = Assert.Single(m_game.World.FindAll<UIFlyUp>());
        Assert.Equal("+$100", gain.textLabel.Value);
        CandidateDialog.instance.OnCandidatePress();
        m_game.Wait(0.1);
        Assert.True(IsShaken());
        // Still a single number, now 10 higher: the player's tap is added to the one already
        // flying and doesn't start its own.
        Assert.Equal("+$110", Assert.Single(m_game.World.FindAll<UIFlyUp>()).textLabel.Value);

        static bool IsShaken() => CandidateDialog.instance.candidateContainer.Scale != System.Numerics.Vector2.One;
    }

    /// <summary>Space shakes hands, but not behind a window, whoever has opened it.</summary>
    [Fact]
    public void Nobody_shakes_hands_behind_a_window()
    {
        Select("liberal_male");
        m_game.ShowPage("campaign");
        m_game.Wait(2);
        BigInteger Taps() => UserManager.instance.GetSavedStatAllValue(StatConstants.STAT_CLICKS, GameMode.Default);
        var taps = Taps();
        // Three windows that are opened in different ways; the key has to be held back behind each
        // of them.
        foreach (var open in new Action[]
        {
            () => AdManager.instance.DisplayOfferWall(null),
            () => StoreSheet.Ask(new("hat", "Hat", "", "$1"), _ => { }),
            MarravistaManager.instance.ShowRegistrationBox,
        })
        {
            open();
            m_game.Wait(1);
            m_game.Press(Key.Space);
            Assert.Equal(taps, Taps());
            // Escape and CloseDialogs clear the window away before the next one opens, so that
            // each is tested alone.
            m_game.Press(Key.Escape);
            m_game.Wait(1);
            m_game.CloseDialogs();
        }
        // With the windows gone the same key counts again, which shows that it was they who held
        // it back.
        m_game.Press(Key.Space);
        Assert.Equal(taps + 1, Taps());
    }

    /// <summary>Whoever has nothing left to buy reads there how long it takes, or what pays more than waiting.</summary>
    [Fact]
    public void The_bar_of_an_election_tells_when_it_is_won_or_shows_the_way_to_a_better_beginning()
    {
        Select("liberal_male");
        m_game.ShowPage("campaign");
        m_game.Buy("investment_default_1", 5);
        Assert.Equal(("Only new money counts", ""), Read()); // Newcomers earn many times more in a minute.
        // One retirement is enough for the player not to be treated as a newcomer, so the bar now
        // tells the time.
        UserManager.instance.ModifySavedStat(StatConstants.STAT_RETIRE, 1, GameMode.Default);
        // Leaves 150 seconds of income to raise. The bar names whole minutes and rounds down,
        // hence 2m.
        Earn(Candidates.electionGoal - Candidates.GetElectionProgress() - 150 * IdleManager.instance.incomePerSecond);
        Assert.Equal(("New money only: 2m to go", ""), Read());
        m_game.Give("ChiefOfStaff", 1);
        m_game.RunFrame();
        InvestmentSpeedBoostManager.instance.ActivateBoost();
        Assert.Equal(("New money only: 2m to go", ""), Read()); // It is soon over.

        Earn(RetirementManager.instance.GetPrestigeGainRate() * 1_000_000); // More followers than the first retirement needs
        Assert.Equal(("", ""), Read()); // One tap wins this one.
        CandidateDialog.instance.OnCandidatePress();
        m_game.Wait(Celebration);
        // Worked out before the bar is read, and then sought on the other pages too: each has to
        // promise the same change of income.
        var promise = StringUtil.FormatChange(RetirementManager.instance.GetBankBonus().ToString());
        Assert.Equal(("", "RETIRE: INCOME " + promise), Read());
        m_game.Tap("ElectionOutlook/button");
        m_game.Wait(1);
        Assert.Equal(nameof(MoreDialog), m_game.Page);
        Assert.Contains(promise, m_game.Read("retireLabel"));
        m_game.Tap("m_retireButton");
        Assert.Contains(promise, m_game.Read("worthwhileText"));

        m_game.CloseDialogs();
        m_game.ShowPage("campaign");
        // Brings the funds to 95 percent of the goal. The time left returns and the invitation to
        // retire goes away.
        Earn(Candidates.electionGoal * 95 / 100 - Candidates.GetElectionProgress());
        var (note, invitation) = Read();
        Assert.StartsWith("New money only: ", note); // Nobody leaves just before an office is won.
        Assert.Equal("", invitation);

        (string Note, string Invitation) Read()
        {
            // Gives the bar a good second to bring its text up to date. A hidden button counts as
            // empty, whatever its label still says.
            m_game.Wait(1.1);
            var outlook = m_game.World.FindAll<ElectionOutlook>().Single();
            return (outlook.note.Value, outlook.button.ActiveSelf ? outlook.label.Value : "");
        }
    }

    /// <summary>A helper elects by itself what was won before, and no more than that.</summary>
    [Fact]
    public void A_campaign_manager_wins_again_what_was_won_before()
    {
        Select("liberal_male");
        Candidates.GrantLevels(2);
        UserManager.instance.GetSavedStat(StatConstants.STAT_CANDIDATE_ELECTED, true, GameMode.None)!.ResetGameStats(); // as a retirement does
        // The reset took the level and the candidate, so one has to be chosen again before there
        // is anything to win.
        Select("liberal_male");
        ItemManager.instance.AddItem("PermanentCandidateAutoElect", 1, true);
        // Four times the money for an office, though only two were won before. The first two
        // rounds are elected by the helper; from the third on it leaves the election to the
        // player.
        for (var i = 0; i < 4; i++)
        {
            Earn(Candidates.electionGoal);
            m_game.Wait(Celebration);
        }
        Assert.Equal((2, CandidateState.Active), (Candidates.GetCandidateLevel(), Candidates.candidateState));
        // The bar is full and the election still active: the money was there, but the helper
        // didn't use it.
        Assert.True(Candidates.electionProgressPercent >= 100);
    }

    /// <summary>Offices of an event bring tickets, and some medals, but only the first time.</summary>
    [Fact]
    public void An_event_has_elections_of_its_own()
    {
        m_game.Configs["fair_candidates"] = """
            {
              "electionGoalBase": "100", "electionGoalGrowth": "3", "electionEventResources": ["5", "6"], "electionEpicResources": { "2": "9" },
              "candidates": [{ "name": "liberal_male", "alignment": "liberal", "gender": "male" }],
              "milestones": [{ "level": 0, "templateSuffix": "fair", "background": "stage_fair" }]
            }
            """;
        // A main campaign at level 3 on the other side, which the event must neither take over nor
        // disturb.
        Select("conservative_male");
        Candidates.GrantLevels(3);
        LiveEvent.Enter(m_game, new() { name = "fair", candidates = "fair_candidates", investments = "investments" });
        m_game.Wait(0.2);
        Assert.Equal((0, CandidateState.ElectionNotStarted, 0), Standing);
        // What the event's offices can bring altogether: 5 + 6 = 11 of its own currency and 9 of
        // the other.
        Assert.Equal((11, 9), (Candidates.totalElectionEventResources, Candidates.totalElectionEpicResources));
        var changes = new List<string>();
        AnalyticsHelper.OnEvent.Add((table, data) =>
        {
            // Other tables are passed over, so that the list holds only the changes in what the
            // player owns.
            if (table == "economy_transactions")
                changes.Add($"{data["type"]} {data["resources_summary"]} {data["context_of_offer"]} {data["event_currency_change"]} {data["epic_points_change"]}");
        });

        Select("liberal_male");
        for (var office = 0; office < 3; office++)
        {
            Win();
            m_game.Wait(Celebration);
        }
        // Three wins but two entries. The list of event resources ends with the second office, and
        // the 9 belong to office 2 alone, so the third brings nothing.
        Assert.Equal(["EventElection elected_1 fair 5 0", "EventElection elected_2 fair 6 9"], changes);
        Assert.Equal((3, CandidateState.Active, 0), Standing);
        LiveEvent.Leave(m_game);
        Assert.Equal((3, CandidateState.Active, 0), Standing);
        // Both campaigns stand at level 3 by now, so the standing alone couldn't tell them apart.
        // The conservative side belongs only to the main one.
        Assert.True(Candidates.HasAlignment("conservative"));
    }

    /// <summary>
    /// A name that the config lacks makes Find return null, and SelectCandidate refuses that with
    /// an error.
    /// </summary>
    static void Select(string name) => Candidates.SelectCandidate(Candidates.config!.candidates.Find(candidate => candidate.name == name));

    void Earn(BigInteger points)
    {
        ResourceManager.instance.ModifyResource(ResourceType.POINTS, points);
        // The frame lets the game act on the new money before a test reads funds, goal or
        // percentage.
        m_game.RunFrame();
    }

    /// <summary>
    /// Needs a chosen candidate and the page. It adds the whole goal whatever the funds hold
    /// already, so the tap surely wins. The level hasn't risen yet when it returns; callers that
    /// need it wait for Celebration.
    /// </summary>
    void Win()
    {
        Earn(Candidates.electionGoal);
        CandidateDialog.instance.OnCandidatePress();
        Assert.Equal(CandidateState.Elected, Candidates.candidateState);
    }
}
