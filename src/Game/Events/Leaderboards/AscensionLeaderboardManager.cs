namespace Quillfen;

/// <summary>Who has begun anew most often, and who got far again soonest. Cheaters have a board for themselves.</summary>
public sealed class AscensionLeaderboardManager : StatisticBoardManager<AscensionLeaderboardManager>
{
    public const string LAST_POSITION_COUNTER_KEY = "AscensionLeaderboardLastPosition";

    public AscensionLeaderboardConfig? config { get; private set; }

    /// <summary>Somebody who waits until the board has the latest score.</summary>
    public Action? leaderboardUpdatedCallback { get; private set; }

    protected override string lastPositionCounter => LAST_POSITION_COUNTER_KEY;

    public override Steps PreInitialize()
    {
        ForgetPosition();
        leaderboardUpdatedCallback = null;
        config = LoadModeConfig<AscensionLeaderboardConfig>("ascension_leaderboard", _ => null);
        yield return Wait.Frame;
    }

    public bool IsEnabled() => config != null && hasBackend && PrerequisiteHelper.CheckPrerequisites(config.prereqs);

    public bool IsUnlocked() => true;

    public override bool IsEnabledAndUnlocked() => IsEnabled() && IsUnlocked();

    public override string GetLeaderboardName() =>
        config == null ? "" : config.leaderboardName + (UserManager.instance.IsCheater() ? LeaderboardManager.CHEATER_LEADERBOARDS_SUFFIX : "");

    public override int GetGlobalResultsCount() => config?.globalResultsCount ?? 0;

    public override int GetAroundPlayerResultsCount() => config?.aroundPlayerResultsCount ?? 0;

    public void OnFirstTimeProgressLevel(int newProgressLevel) =>
        UpdateAscensionLeaderboard(AscensionManager.instance.GetAscensionLevel(GameMode.None), newProgressLevel, null);

    /// <summary>Tells the board, and calls back when it has understood, or at once when there is nobody to tell.</summary>
    public void UpdateAscensionLeaderboard(int ascensionLevel, int progressLevel, Action? leaderboardUpdatedCallback)
    {
        if (!IsEnabled() || !Send(EncryptScore(ascensionLevel, progressLevel)))
            leaderboardUpdatedCallback?.Invoke();
        else if (leaderboardUpdatedCallback != null) // A score in between takes nobody's answer away.
            this.leaderboardUpdatedCallback = leaderboardUpdatedCallback;
    }

    public BaseLeaderboardScore? EncryptScore(int ascensionLevel, int progressLevel)
    {
        var score = CreateLeaderboardScore();
        score?.decryptedValues.AddRange([ascensionLevel, progressLevel]);
        score?.Encrypt();
        return score;
    }

    public BaseLeaderboardScore? DecryptScore(int encryptedScore)
    {
        var score = CreateLeaderboardScore();
        if (score == null)
            return null;
        score.encryptedValue = encryptedScore;
        score.Decrypt();
        return score;
    }

    protected override void OnNewLevel(int level) => OnFirstTimeProgressLevel(level);

    protected override void SendPresentScore() => OnFirstTimeProgressLevel(CandidateManager.instance.GetLifetimeMaxCandidateLevel(GameMode.None));

    protected override void OnScoreConfirmed()
    {
        if (leaderboardUpdatedCallback is not { } callback)
        {
            base.OnScoreConfirmed();
            return;
        }
        leaderboardUpdatedCallback = null;
        callback();
    }

    BaseLeaderboardScore? CreateLeaderboardScore() => config == null ? null : LeaderboardManager.CreateLeaderboardScore(config.scoreType);
}
