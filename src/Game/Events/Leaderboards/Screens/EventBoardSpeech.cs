namespace Quillfen;

/// <summary>What the host of an event says about the player's place. Each event has words of its own; where it lacks some, the campaign's do.</summary>
public static class EventBoardSpeech
{
    /// <summary>About the place, and about whoever has just been passed or is next.</summary>
    public static string About(EventLeaderboardModel board)
    {
        if (board.CurrentUser is not { } own)
            return Get("unranked");
        var (last, ahead, behind) = (LeaderboardV2Manager.GetLastPositionForEventLeaderboard(), NameAt(board, own.Position - 1), NameAt(board, own.Position + 1));
        return own.Position == 0 ? Get("first")
            : last > own.Position && behind != null ? Get("passed", behind)
            : last >= 0 && last < own.Position && ahead != null ? Get("was_passed", ahead)
            : ahead != null ? Get("ahead", ahead)
            : Get("alone");
    }

    public static string Get(string what, string name = "")
    {
        var key = $"event_board_{UserEventManager.instance.GetActivatedTemplateName()}_{what}";
        return LeaderboardTexts.Get(LocalizationManager.instance.HasText(key) ? key : "leaderboard_speech_" + what, "name", name);
    }

    static string? NameAt(EventLeaderboardModel board, int position) =>
        board.Entries.Find(player => player.Position == position) is { } player ? LeaderboardManager.GetLeaderboardDisplayName(player) : null;
}
