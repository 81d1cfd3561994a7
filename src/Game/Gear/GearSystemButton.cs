/*
 * Shows the wardrobe button as hidden, locked or unlocked, and answers a click accordingly.
 * Refresh derives the state from GearSystemManager, and OnClick relies on the state last set
 * there.
 */
namespace Quillfen;

/// <summary>Opens the wardrobe, for those who have come far enough.</summary>
public sealed class GearSystemButton : BehaviouralStatesButton
{
    /// <summary>A flag that content can ask for.</summary>
    const string UNLOCKED = "GearSystemButtonUnlocked";

    public static class Events
    {
        /// <summary>The wardrobe is open, and about to be filled.</summary>
        public static readonly Callbacks OnClick = new();
    }

    public override void Refresh()
    {
        var gear = GearSystemManager.instance;
        // Hidden is tested before locked, so a button that is both stays hidden.
        currentState = !gear.IsButtonActive() || gear.IsButtonHide() ? STATES.HIDEN : gear.IsButtonLock() ? STATES.LOCKED : STATES.UNLOCKED;
        // Written at each Refresh, so the flag is also cleared when the button isn't unlocked, and
        // it goes to the default mode whichever one is played.
        UserManager.instance.SetFlag(UNLOCKED, currentState == STATES.UNLOCKED, GameMode.Default);
        ProcessCurrentState();
    }

    public override void OnClick()
    {
        if (currentState != STATES.UNLOCKED)
        {
            // Without a button config the level is an empty text.
            var when = new Dictionary<string, string> { ["level"] = $"{GearSystemManager.instance.button?.unlockAt}" };
            DialogHelper.Open<AnnouncementDialog>(dialog => dialog.Populate(
                ZararOdaState.Neutral_Idle, LocalizationManager.instance.GetText("gear_deny_access", when), pauseGame: false, dismissDelay: false, null));
        }
        else if (GearSystemManager.instance.isActive)
        {
            DialogHelper.Open<GearSystemDialog>(dialog =>
            {
                // Raised before Populate, so listeners run while the dialog is still unfilled.
                Events.OnClick.Raise();
                dialog.Populate();
            });
        }
    }
}
