namespace Quillfen;

/// <summary>A hand that points at something. It comes when the narrator has finished and nothing lies in front: the first tap on what it shows counts.</summary>
public sealed class TutorialHand : Component
{
    Group group => Object.GetOrCreateComponent<Group>();

    protected override void OnCreate() => group.Alpha = 0;

    protected override void Update() => group.Alpha = CanBeFollowed() ? 1 : 0;

    bool CanBeFollowed() => !DialogManager.instance.TryGetQueuedDialog<AnnouncementDialog>(out _)
        && (!DialogManager.instance.TryGetActiveDialog(out var dialog) || dialog.dialogRoot.Holds(Object));
}
