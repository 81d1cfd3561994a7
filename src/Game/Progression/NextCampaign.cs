namespace Quillfen;

/// <summary>What retirements and ascensions have in common: one campaign ends, and the next one begins with less and more.</summary>
static class NextCampaign
{
    /// <summary>Over when the screens are gone, or when a session that has to restart has broken that off.</summary>
    public static Wait ScreensGone()
    {
        var leaving = GameManager.instance.StartStep(GameManager.instance.PreRestart());
        return Wait.Until(() => leaving.IsDone || leaving.IsStopped);
    }

    /// <summary>An election that is won and paid counts, also for who doesn't wait for the end of the party.</summary>
    public static void CountLastElection()
    {
        if (CandidateManager.instance.candidateState == CandidateState.Elected)
            CandidateManager.instance.ReadyNextElection();
    }

    /// <summary>What every campaign begins with, on top of what is left of the last one.</summary>
    public static void GiveStartingResources(UserModel user, Action<string> complain)
    {
        var newcomer = SessionManager.instance.GetDefaultUser();
        if (newcomer?.resources == null)
        {
            complain("Unable to award starting resources, default user " + (newcomer == null ? "is null." : "does not have any resources."));
            return;
        }
        ResourceManager.AccumulateResources(user.resources ??= [], newcomer.resources);
    }

    /// <summary>Lobbies and candidate go, and everything that was counted in this campaign begins at zero.</summary>
    public static void ClearCampaign(UserModel user)
    {
        foreach (var stat in user.savedStats?.Values.Where(stat => stat != null) ?? [])
            stat.ResetGameStats();
        if (user.gameSettings is { } settings)
            settings.buyAmountIndex = 0;
        user.investments = [];
        user.selectedCandidate = new CandidateModel();
        RetirementManager.instance.ComputeBankedPrestige(); // Nobody waits for the next retirement yet.
    }

    /// <summary>Over when the next campaign is on the disk. A session that gives up waiting for the disk begins it by itself.</summary>
    public static Wait Stored(Func<bool> isSaved) => Wait.Until(() => isSaved() || !SessionManager.instance.initialized);

    /// <summary>Lets all managers start again from the profile; new content comes along.</summary>
    public static void Begin()
    {
        var game = GameManager.instance;
        var bringsContent = game.gameMode == GameMode.Default && DownloadManager.instance.DLCUpdateAvailable();
        game.StartStep(bringsContent ? game.HardRestart(true) : Restart());
    }

    /// <summary>The first question of a campaign is who runs.</summary>
    static Steps Restart()
    {
        yield return GameManager.instance.StartStep(GameManager.instance.SoftRestart(false));
        if (DialogGrid.instance != null)
            DialogGrid.instance.ShowDialog<CandidateDialog>(false, null);
    }
}
