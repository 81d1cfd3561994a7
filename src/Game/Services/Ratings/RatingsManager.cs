namespace Quillfen;

/// <summary>
/// Asks players at a calm moment what they think of the game: once in their first week and once after it, and never again once they have rated it.
/// This device remembers that.
/// </summary>
public sealed class RatingsManager : ManagerSingleton<RatingsManager>
{
    /// <summary>From each of these days on it may ask once more.</summary>
    public static readonly int[] SHOW_RATINGS_DAYS_PLAYED = [0, 7];

    RatingConfig? m_ratingConfig;

    public void RequestRatingFlow(string? origin)
    {
        if (origin == null || m_ratingConfig == null || !CanTriggerRatingsFlow())
            return;
        DialogHelper.Open<FancyConfirmRatingsDialog>(dialog =>
        {
            SaveShowedPrompt();
            dialog.Populate(nameof(RatingsManager), m_ratingConfig);
        });
    }

    public bool CanTriggerRatingsFlow() => GameManager.instance.gameMode == GameMode.Default
        && PrerequisiteHelper.CheckPrerequisites(m_ratingConfig?.prereqs)
        && LocalStorage.Get(LocalStorageConstants.RATINGS_HAS_RATED_POSITIVE, 0) < 1
        && IsTimeForNewPrompt();

    public bool IsTimeForNewPrompt() => LocalStorage.Get(GetPromptingDayKey(), 0) == 0;

    public void SaveShowedPrompt() => LocalStorage.SetInt(GetPromptingDayKey(), 1);

    public string GetPromptingDayKey() => LocalStorageConstants.RATINGS_PROMPT_BY_DAYS_PLAYED + GetClosestPromptingDay();

    /// <summary>The last of those days that the player has reached.</summary>
    public int GetClosestPromptingDay()
    {
        var daysPlayed = TimeHelper.GetTimeElapsedSinceEvent(TimeManager.instance.GetGlobalCreatedAtTime()) / TimeHelper.DAY;
        return SHOW_RATINGS_DAYS_PLAYED.LastOrDefault(day => day <= daysPlayed);
    }

    protected override void OnCreate()
    {
        Object.Persists = true;
        m_ratingConfig = ConfigManager.instance.GetConfig<RatingConfig>("config", "ratings");
        initialized = true;
    }
}
