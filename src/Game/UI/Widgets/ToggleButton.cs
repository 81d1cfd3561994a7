namespace Quillfen;

/// <summary>A switch with a picture for each state. Whoever fills it hears the state at once and at every change.</summary>
public sealed class ToggleButton : Toggle
{
    public bool defaultValue;

    Action<bool>? m_callback;

    public bool isActive => IsOn;

    public void Populate(Action<bool>? callback)
    {
        if (OnSprite == "" || OffSprite == "" || Target == null)
        {
            Log.Warning("Unable to populate ToggleButton. Null references in inpector");
            return;
        }
        m_callback = null;
        IsOn = defaultValue;
        m_callback = callback;
        callback?.Invoke(IsOn);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        OnChanged.Add(isOn => m_callback?.Invoke(isOn));
    }
}
