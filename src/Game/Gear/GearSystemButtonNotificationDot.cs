/*
 * Decides when the wardrobe button carries a dot. Events of the gear system, the election and the
 * dialogs switch IsDotVisible through Set, while ShouldShowRedDot also asks about new target box
 * items.
 */
namespace Quillfen;

/// <summary>There is something new to wear, or to wish for.</summary>
public sealed class GearSystemButtonNotificationDot : UINotificationDot
{
    const float UPDATE_TIME = 1.5f;

    /// <summary>Until somebody has looked.</summary>
    public bool IsDotVisible { get; private set; }

    static GearSystemManager gear => GearSystemManager.instance;

    static bool isOpen => gear.IsButtonActive() && !gear.IsButtonLock();

    public void ShowRedDot() => Set(isOpen);

    public void HideRedDot() => Set(false);

    protected override float GetProcessInterval() => UPDATE_TIME;

    /// <summary>
    /// The remembered dot lasts until hidden; the target box is asked afresh, so HideRedDot alone
    /// doesn't silence it.
    /// </summary>
    protected override bool ShouldShowRedDot() => IsDotVisible || (isOpen && gear.ShouldShowDotNotificationForNewTargetBoxItem());

    protected override void OnCreate()
    {
        base.OnCreate();
        GearSystemManager.Events.OnNewItemGranted.Add(ShowRedDot);
        CandidateManager.instance.NextelectionStarted.Add(TryShowTutorialDot);
        GearSystemDialog.Events.OnClose.Add(HideRedDot);
        NewGearGroupPurchaseDialog.Events.OnShowDialog.Add(HideRedDot);
        if (TutorialManager.instance.initialized)
            TryShowTutorialDot();
    }

    /// <summary>Nobody has shown the player around yet.</summary>
    void TryShowTutorialDot()
    {
        if (TutorialManager.instance.IsTutorialFinished(TutorialName.GEAR) || !isOpen)
            return;
        // Unsubscribed once the dot was lit, so later elections don't light it again for the
        // tutorial. While the wardrobe is closed, the early return keeps the subscription for the
        // next election.
        CandidateManager.instance.NextelectionStarted.Remove(TryShowTutorialDot);
        ShowRedDot();
    }

    void Set(bool visible)
    {
        IsDotVisible = visible;
        // Applies the change now instead of at the next 1.5 interval.
        ForceProcess();
    }
}
