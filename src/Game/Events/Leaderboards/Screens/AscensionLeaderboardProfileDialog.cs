/*
 * Shows the player's own ascension score beside a running time since the last ascension. ShowScore
 * fills both from the player's entry; after that Update renews only the time, which comes from
 * AscensionManager and not from the packed score.
 */
namespace Quillfen;

/// <summary>Where the player stands among those who begin anew. A clock runs since the last ascension, for the soonest goes first.</summary>
public sealed class AscensionLeaderboardProfileDialog : StatisticBoardProfileDialog
{
    const float UPDATE_INTERVAL = 1;

    public AscensionLeaderboardScorePanel scorePanel = null!;
    public Text currentTimeLabel = null!;

    readonly Interval m_update = new(UPDATE_INTERVAL);

    protected override IStatisticBoard board => AscensionLeaderboardManager.instance;

    public void OnGlobalLeaderboardClick() => DialogHelper.Open<AscensionLeaderboardGlobalDialog>(dialog => dialog.Populate(GetType().Name));

    protected override void ShowScore(PlayerLeaderboardEntry own)
    {
        scorePanel.Populate(own.StatValue, useNewLine: true);
        RefreshTime();
    }

    protected override void Update()
    {
        // Until the game is ready the interval isn't even asked; afterwards it spares formatting
        // the text on every call.
        if (GameManager.IsReady() && m_update.IsOver())
            RefreshTime();
    }

    void RefreshTime() => currentTimeLabel.Value = LeaderboardTexts.Get("LeaderboardCurrentAscensionTime", "duration",
        TimeUtil.FormatTime(AscensionManager.instance.GetTimeSinceLastAscension(), 3, true));
}
