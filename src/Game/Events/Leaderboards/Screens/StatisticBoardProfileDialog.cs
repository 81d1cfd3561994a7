namespace Quillfen;

/// <summary>The player's own place, and who stands just ahead and just behind. Somebody beside it has a word about that.</summary>
public abstract class StatisticBoardProfileDialog : StatisticBoardDialog
{
    public SceneObject panelProfile = null!;
    public LeaderboardPlayerInfoPanel playerInfoPanel = null!;

    /// <summary>In place of the panel for who isn't on the board yet.</summary>
    public SceneObject unrankedPanel = null!;

    protected sealed override void Open()
    {
        var isKnown = model?.aroundPlayerEntries != null;
        if (isKnown && !leaderboards.CanGetAroundPlayerLeaderboard())
        {
            Fill();
            return;
        }
        WaitForBoard();
        board.GetLeaderboardPosition(0); // Nothing happens where that has been asked for already.
    }

    protected override void Fill()
    {
        var (players, own) = (model?.aroundPlayerEntries ?? [], board.GetLoggedInUserLeaderboardEntry());
        panelProfile.SetActive(own != null);
        unrankedPanel.SetActive(own == null);
        if (own != null)
        {
            playerInfoPanel.Populate(own, board.GetLastPosition());
            ShowScore(own);
        }
        FillRows(players);
        Say(own, players);
    }

    protected override void WaitForBoard()
    {
        base.WaitForBoard();
        panelProfile.SetActive(false);
        unrankedPanel.SetActive(false);
        Say("waiting");
    }

    protected override void OnFailed(string name)
    {
        base.OnFailed(name);
        if (failureNote.IsActive)
            Say("failed");
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        leaderboards.getAroundPlayerLeaderboardSuccessCallbacks.Add(OnArrived);
    }

    /// <summary>What the board ranks the player by.</summary>
    protected abstract void ShowScore(PlayerLeaderboardEntry own);

    protected void Say(string what, string name = "") => speechText.Value = LeaderboardTexts.Get("leaderboard_speech_" + what, "name", name);

    /// <summary>Whoever climbed has just passed the next one behind, and whoever fell was passed by the next one ahead.</summary>
    void Say(PlayerLeaderboardEntry? own, List<PlayerLeaderboardEntry> players)
    {
        if (own == null)
        {
            Say("unranked");
            return;
        }
        string? NameAt(int position) => players.Find(player => player.Position == position) is { } player ? LeaderboardManager.GetLeaderboardDisplayName(player) : null;
        var (ahead, behind, last) = (NameAt(own.Position - 1), NameAt(own.Position + 1), board.GetLastPosition());
        if (own.Position == 0)
            Say("first");
        else if (last > own.Position && behind != null)
            Say("passed", behind);
        else if (last >= 0 && last < own.Position && ahead != null)
            Say("was_passed", ahead);
        else if (ahead != null)
            Say("ahead", ahead);
        else
            Say("alone");
    }
}
