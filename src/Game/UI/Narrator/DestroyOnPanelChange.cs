namespace Quillfen;

/// <summary>Goes away with its object when the player leaves the page of the main screen on which it appeared. For what points at something there.</summary>
public sealed class DestroyOnPanelChange : Component
{
    int currentDialogIndex;
    int refreshRate;
    int timeToRefresh;
    bool initialized;

    /// <summary>Looks after the page every so many seconds; without a call every second.</summary>
    public void Initialize(int refreshRate)
    {
        if (initialized)
            return;
        initialized = true;
        this.refreshRate = refreshRate;
        currentDialogIndex = DialogGrid.instance.GetSelectedIndex();
        SetTimeToRefresh();
    }

    public void SetTimeToRefresh() => timeToRefresh = TimeUtil.GetDeviceTime() + refreshRate;

    protected override void Update()
    {
        Initialize(1);
        if (TimeUtil.GetDeviceTime() < timeToRefresh)
            return;
        SetTimeToRefresh();
        if (DialogGrid.instance.GetSelectedIndex() != currentDialogIndex)
            Object.Destroy();
    }
}
