namespace Quillfen;

/// <summary>On the way to the boutique: another piece is on offer there.</summary>
public sealed class GearTargetedBoxChangeDotNotification : Component
{
    protected override void OnEnable()
    {
        if (GearSystemManager.instance.ShouldShowDotNotificationForNewTargetBoxItem())
            UIUtil.SetNotificationDotVisibility(Object, true);
    }

    protected override void OnDisable() => UIUtil.SetNotificationDotVisibility(Object, false);
}
