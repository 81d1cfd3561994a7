/*
 * Makes up leaderboard entries and hands them to the leaderboard managers through the same methods
 * and events that take real answers. Open fills the two global boards first and then opens the
 * dialog. OpenOfEvent opens the dialog first, announces its board, and announces it once more when
 * the manager is idle. People makes the entries for all of them, from a place and a score
 * function.
 */
namespace Quillfen;

/// <summary>Fills the boards with people for the gallery, as if the backend had just answered.</summary>
public static class SampleBoards
{
    const int OWN_PLACE = 411;

    /// <summary>Some of them call themselves what people do.</summary>
    static readonly string[] s_names =
    [
        "Barb Dwyer", "Justin Case", "Paige Turner", "Gus Tofwind", "Anna Graham", "Phil Landers", "xX_V0te_Xx", "grandma_1931", "", "<b>Bold</b> $Accept {{name}}",
        "The Honourable Bartholomew Featherstonehaugh III", "Ella Vader", "Bill Board", "Sue Permarket", "zzz",
    ];

    public static void Open<T>(Action<T> populate) where T : BaseDialog
    {
        // Integer division gives thirty places in a row the same score: places 0 to 29 have 60,
        // place 411 has 60 - 13 = 47, and from place 1200 on it stays at 20.
        Fill(ProgressionLeaderboardManager.instance, ProgressionLeaderboardManager.LAST_POSITION_COUNTER_KEY, place => 60 - Math.Min(place / 30, 40));
        // The leading part drops by one every 60 places and stops at 1 from place 480 on. Place
        // 411 gets 9 - 6 = 3 primary, 50 - 6 = 44 secondary and 9,960 - 11 = 9,949 for the rest.
        Fill(AscensionLeaderboardManager.instance, AscensionLeaderboardManager.LAST_POSITION_COUNTER_KEY,
            place => Math.Max(9 - place / 60, 1) * AscensionLeaderboardScore.PRIMARY_SCORE_BUFF
                + (50 - place % 45) * AscensionLeaderboardScore.SECONDARY_SCORE_BUFF + 9_960 - place % 50);
        DialogHelper.Open(populate);
    }

    /// <summary>The player is among the first fifty there, as everybody is.</summary>
    public static void OpenOfEvent<T>(Action<T> populate) where T : BaseDialog
    {
        DialogHelper.Open(populate);
        var players = People(0, 50, place => (52 - place) * EventScore.PRIMARY_SCORE_BUFF + EventScore.TIME_BUFFER - 40_000 - place * 3_700, ownPlace: 4);
        var board = new EventLeaderboardModel("sample");
        board.TrySetEntries(players);
        // The index must equal ownPlace above; the two agree because the list starts at place 0.
        board.SetCurrentUser(true, players[4]);
        UserManager.instance.SetCounter(LeaderboardV2Manager.LAST_POSITION_COUNTER_KEY, 7, GameMode.None);
        LeaderboardV2Manager.Events.EventLeaderboardPulled(board);
        GameManager.instance.StartStep(ShowAgain(board));
    }

    /// <summary>The backend answers, too, and knows nobody in the gallery.</summary>
    static Steps ShowAgain(EventLeaderboardModel board)
    {
        // An answer that arrives after the first announcement could replace the sample, so it is
        // announced again once the manager has come to rest.
        yield return Wait.Until(() => LeaderboardV2Manager.instance.currentState == LeaderboardV2Manager.State.IDLE);
        LeaderboardV2Manager.Events.EventLeaderboardPulled(board);
    }

    static void Fill(IStatisticBoard board, string lastPositionCounter, Func<int, int> score)
    {
        var name = board.GetLeaderboardName();
        if (name == "")
            return;
        // The last known position is 411 + 38 = 449, so the player seems to have climbed 38 places
        // since.
        UserManager.instance.SetCounter(lastPositionCounter, OWN_PLACE + 38, GameMode.None);
        LeaderboardManager.instance.OnGetGlobalLeaderBoardSuccess(name, new() { Leaderboard = People(0, board.GetGlobalResultsCount(), score) });
        var around = board.GetAroundPlayerResultsCount();
        // Puts the player in the middle: 21 results would run from place 401 to 421.
        LeaderboardManager.instance.OnGetAroundPlayerLeaderboardSuccess(name, new() { Leaderboard = People(OWN_PLACE - around / 2, around, score) });
    }

    /// <summary>
    /// Everything follows from the place alone, so a place that is in both the global list and the
    /// one around the player has the same id, name and score in each. Names repeat every 15 places.
    /// </summary>
    static List<PlayerLeaderboardEntry> People(int first, int count, Func<int, int> score, int ownPlace = OWN_PLACE) =>
        [.. Enumerable.Range(first, count).Select(place => new PlayerLeaderboardEntry
        {
            PlayFabId = place == ownPlace ? PlayFabManager.instance.playFabId : $"A{place * 7919:X15}",
            DisplayName = place == ownPlace ? "" : s_names[place % s_names.Length],
            Position = place,
            StatValue = score(place),
        })];
}
