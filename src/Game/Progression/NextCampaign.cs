namespace Quillfen;

/// <summary>What retirements and ascensions have in common: one campaign ends, and the next one begins with less and more.</summary>
static class NextCampaign
{
    /// <summary>The whole way from one campaign to the next, or nothing while something else is under way that must end before.</summary>
    /// <param name="setUnderWay">Told at once that it begins, and when it is over.</param>
    /// <param name="tell">Says what comes along, once the screens are gone.</param>
    /// <param name="leave">All that changes. It is on the disk before the next campaign begins, or hasn't happened.</param>
    /// <param name="celebrate">What else the next campaign waits for.</param>
    public static Steps Lead(string name, Action<bool> setUnderWay, Action tell, Action<UserModel> leave, Func<Steps> celebrate)
    {
        using var reset = Transaction.TryBegin(name);
        if (reset == null || UserManager.instance.GetUser(GameMode.None) is not { } user)
            yield break;
        setUnderWay(true);
        try
        {
            MarravistaCommonPropsHelper.RefreshCommonPropsInPlayerPrefs();
            yield return ScreensGone();
            if (!SessionManager.instance.initialized)
                yield break;
            tell();
            UIManager.instance.SetLoadingText("SaveData_Default");
            var isSaved = false;
            reset.Commit(() => leave(user), () => isSaved = true);
            yield return GameManager.instance.StartStep(celebrate());
            yield return Wait.Until(() => isSaved || !SessionManager.instance.initialized); // A session that gives up on the disk begins it by itself.
            if (isSaved)
                Begin();
        }
        finally
        {
            setUnderWay(false);
        }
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

    /// <summary>Over when the screens are gone, or when a session that has to restart has broken that off.</summary>
    static Wait ScreensGone()
    {
        var leaving = GameManager.instance.StartStep(GameManager.instance.PreRestart());
        return Wait.Until(() => leaving.IsDone || leaving.IsStopped);
    }

    /// <summary>Lets all managers start again from the profile; new content comes along.</summary>
    static void Begin()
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
