using System.Globalization;

namespace Quillfen;

/// <summary>
/// The row of a goal: how far the player is, and at its side what that pays. While a reward waits the side is a button, and the whole row shines.
/// </summary>
public abstract class GoalGridItem : Component
{
    const float FULL = 100;

    public ProgressBar progressBar = null!;
    public Image fill = null!;
    public Text progressText = null!;

    /// <summary>Holds all that follows.</summary>
    public SceneObject side = null!;
    public Button collectButton = null!;
    public SceneObject completedCheckmark = null!;

    /// <summary>Lies below the amount while there is nothing to collect.</summary>
    public SceneObject well = null!;
    public SceneObject pay = null!;

    /// <summary>Keeps the amount above the word on the button.</summary>
    public SceneObject wordRoom = null!;
    public Image resourceIcon = null!;
    public Text collectAmount = null!;

    /// <summary>Around the card while its reward waits.</summary>
    public SceneObject halo = null!;

    /// <summary>How strongly a row shows that is over and done with.</summary>
    public float completedAlpha = 0.6f;

    /// <summary>Looks of the bar, full while a reward waits and otherwise, and of the amount, on the button and beside it.</summary>
    public string[] progressFills = ["bar-gold", "bar-mint"];
    public string[] amountStyles = ["button", "heading"];

    GoalEntry? m_shown;

    protected abstract GoalEntry? entry { get; }

    public abstract void Refresh();

    public void OnCollectClick()
    {
        if (entry is not { } goal)
            return;
        var icon = goal.GetUnclaimedRewardIcon();
        if (!Claim())
            return;
        AudioManager.instance.Play("gain_money");
        if (FindCounter(icon) is { } counter)
            MoneyFly.Send(side, counter, sprite: icon);
    }

    /// <summary>Answers whether anything was paid.</summary>
    protected abstract bool Claim();

    /// <summary>Where the screen counts what has this icon.</summary>
    protected abstract SceneObject? FindCounter(string icon);

    /// <summary>The bar glides to where the player is now, unless it has just shown another goal.</summary>
    protected void ShowProgress(GoalEntry goal)
    {
        var isReached = goal.IsCompleted() || goal.HasUnclaimedRewards();
        var needed = goal.Write(goal.shownRequired);
        var percent = isReached ? FULL : Math.Clamp(BigIntegerUtil.CalculatePercent(goal.progress, goal.required, 2), 0, FULL);
        fill.Sprite = progressText.Style = progressFills[goal.HasUnclaimedRewards() ? 0 : 1];
        progressBar.Formatter = _ => $"{(isReached ? needed : goal.Write(goal.progress))} / {needed}";
        progressBar.Max = FULL;
        if (m_shown == goal)
            progressBar.GlideTo(percent);
        else
            progressBar.Value = percent;
        progressBar.Refresh();
        m_shown = goal;
    }

    /// <summary>Shows what waits, what the next tier pays, or that there is nothing more to get. One that pays by itself shows only the last.</summary>
    protected void ShowReward(GoalEntry goal, bool paysByItself)
    {
        var (isCompleted, waits) = (goal.IsCompleted(), goal.HasUnclaimedRewards() && !paysByItself);
        var amount = waits ? goal.GetUnclaimedRewardAmount() : paysByItself ? null : goal.GetCurrentTierRewardAmount();
        collectButton.Object.SetActive(waits);
        wordRoom.SetActive(waits);
        halo.SetActive(waits);
        pay.SetActive(amount != null);
        well.SetActive(amount != null && !waits);
        collectAmount.Value = amount is { } sum ? BigIntegerUtil.Abbreviate(sum) : "";
        collectAmount.Style = amountStyles[waits ? 0 : 1];
        if (amount != null)
            resourceIcon.Sprite = waits ? goal.GetUnclaimedRewardIcon() : goal.GetCurrentTierRewardIcon();
        completedCheckmark.SetActive(isCompleted && !waits);
        Object.GetOrCreateComponent<Group>().Alpha = isCompleted && !waits ? completedAlpha : 1;
    }

    protected static string CountTiers(GoalEntry goal) => string.Create(CultureInfo.InvariantCulture, $"{goal.GetCurrentTier()}/{goal.GetMaxTier()}");
}
