namespace Quillfen;

/// <summary>A label that counts down by the game's clock and disappears at the end.</summary>
public sealed class UiTimer : Component
{
    [Missing("Unable to set UI timer")]
    public Text _label = null!;
    int _timeToReach;
    Action? _onDestroyCallback;
    bool _isReady;
    int m_shown = -1;

    public void Initialize(int secondsActive, Action? onDestroyCallback, Vector2 offset)
    {
        _timeToReach = secondsActive + TimeManager.instance.serverTime;
        _onDestroyCallback = onDestroyCallback;
        Object.Position = offset;
        _isReady = true;
    }

    protected override void Update()
    {
        if (!_isReady)
            return;
        var remaining = Math.Max(_timeToReach - TimeManager.instance.serverTime, 0);
        if (remaining == m_shown)
            return;
        m_shown = remaining;
        _label.Value = TimeUtil.FormatTime(remaining, 2, true);
        if (remaining == 0)
            Object.Destroy();
    }

    protected override void OnDestroy() => _onDestroyCallback?.Invoke();
}
