using System.Globalization;

namespace Quillfen;

/// <summary>
/// A feature's button that can be locked or resting. Its Refresh finds the state, and <see cref="ProcessCurrentState"/> shows it.
/// </summary>
public abstract class BehaviouralStatesButton : BaseFeatureButton
{
    public enum STATES
    {
        HIDEN = 0,
        LOCKED = 1,
        UNLOCKED = 2,
        IN_COOLDOWN = 3,
    }

    /// <summary>Lies over the badge while the button is locked.</summary>
    public SceneObject lockedSprite = null!;

    public STATES currentState = STATES.UNLOCKED;

    public void Hide() => currentState = STATES.HIDEN;

    public void Lock() => currentState = STATES.LOCKED;

    public void Unlock() => currentState = STATES.UNLOCKED;

    public void GoCooldown() => currentState = STATES.IN_COOLDOWN;

    public void ProcessCurrentState()
    {
        lockedSprite.SetActive(currentState == STATES.LOCKED);
        switch (currentState)
        {
            case STATES.HIDEN:
                ProcessHiden();
                break;
            case STATES.LOCKED:
                ProcessLocked();
                break;
            case STATES.UNLOCKED:
                ProcessUnlocked();
                break;
            case STATES.IN_COOLDOWN:
                ProcessInCooldown();
                break;
        }
    }

    /// <summary>Answers a press on a locked button: which office opens the feature.</summary>
    protected static void TellWhatUnlocks(string alertKey, int level) =>
        DialogHelper.DisplayFancyAlert(ZararOdaState.Neutral_Idle, LocalizationManager.instance.GetPrefixedText(alertKey, LocalizationPrefix.ALERT_MESSAGE, new()
        {
            ["level"] = level.ToString(CultureInfo.InvariantCulture),
        }), null);

    protected virtual void ProcessHiden() => Disable();

    protected virtual void ProcessLocked()
    {
        Object.SetActive(true);
        labelText = LocalizationManager.instance.GetText("BehaviourStateTextLocked");
    }

    protected virtual void ProcessUnlocked()
    {
        Object.SetActive(true);
        labelText = "";
    }

    /// <summary>Who rests says for how long; it stays as visible as it was.</summary>
    protected virtual void ProcessInCooldown() => labelText = "Cooldown remaining time";
}
