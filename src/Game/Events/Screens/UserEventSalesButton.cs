namespace Quillfen;

/// <summary>Leads to the offers of the event.</summary>
public sealed class UserEventSalesButton : BehaviouralStatesButton
{
    static UserEventSalesManager manager => UserEventSalesManager.instance;

    public override void Refresh()
    {
        if (!manager.IsButtonActive() || manager.IsButtonHide())
            Hide();
        else if (manager.IsButtonLocked())
            Lock();
        else
            Unlock();
        ProcessCurrentState();
    }

    public override void OnClick()
    {
        if (currentState == STATES.UNLOCKED)
            manager.OpenSaleDialog();
    }
}
