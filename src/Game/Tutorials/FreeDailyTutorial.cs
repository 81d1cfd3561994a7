/*
 * Waits until the daily gift can be had, leads the player through the shop to its button, and then
 * keeps its dialog open until it is claimed. Remember saves a flag when a claim is reported,
 * whether or not the lesson led to it, and Play finishes for good only with that flag. LeadToGift
 * and Unwrap may give up early. LetGo then hands back the buttons and the screen that they took,
 * and OnDestroy does the same for a lesson that is cut short.
 */
namespace Quillfen;

/// <summary>Shows the gift that waits in the shop every day, and stays until it is unwrapped.</summary>
public sealed class FreeDailyTutorial : ScriptedTutorial
{
    /// <summary>The section that is open for whoever comes in.</summary>
    public const string SHOP_GROUP_NAME = "FeaturedGroupPanel";
    const string GIFT = "IAPBundle_FreeDailyGacha";
    const string CLAIMED = "FreeDailyTutorial_RewardaHasBeenClaimed";

    static ShopDialog shop => ShopDialog.instance;

    static bool isClaimed => UserManager.instance.GetFlag(CLAIMED, GameMode.Default);

    protected override Steps Play()
    {
        // Must come before the wait, or a claim that the player makes alone in the meantime would
        // go unnoticed.
        FreePullDialog.Events.OnClaim.Add(Remember);
        if (!isClaimed)
            yield return Wait.Until(() => isClaimed || (PrerequisiteHelper.CheckPrerequisites(config?.triggerPrereqs) && IsGiftReady() && isCalm));
        if (!isClaimed) // Who has found the gift alone needn't be led to it.
        {
            yield return Say("free_daily_tutorial_start_announcement");
            yield return StartStep(LeadToGift());
            yield return StartStep(Unwrap());
            LetGo();
        }
        if (isClaimed) // Else the next start of the game tries again.
            OnFinished(true);
    }

    protected override void OnDestroy()
    {
        // Stands outside the condition below, as Play may have subscribed whatever the state is
        // now, and the event would go on calling a static method.
        FreePullDialog.Events.OnClaim.Remove(Remember);
        if (initialized && !isTearingDown)
            LetGo();
        base.OnDestroy();
    }

    /// <summary>
    /// A gift that the shop doesn't know gives null, which isn't equal to false, so it counts as
    /// not ready.
    /// </summary>
    static bool IsGiftReady() => ShopManager.instance.GetShopItemConfigByName(GIFT)?.IsResting() == false;

    static FreePullDialog? FindDialog() => DialogManager.instance.TryGetQueuedDialog<FreePullDialog>(out var dialog) ? dialog : null;

    static void Remember()
    {
        // The flag belongs to the default mode, so a claim in another mode doesn't count, and a
        // second claim saves nothing again.
        if (isClaimed || GameManager.instance.gameMode != GameMode.Default)
            return;
        UserManager.instance.SetFlag(CLAIMED, true, GameMode.Default);
        SessionManager.instance.SaveUserImmediately(null, forceSave: false, forceUpdate: false); // The gift itself is saved already.
    }

    /// <summary>To the section that it lies in, then to the gift itself.</summary>
    Steps LeadToGift()
    {
        // On giving up, here or below, Play still goes on to Unwrap, which finds no dialog and
        // returns, and then to LetGo.
        if (shop.GetShopGroupGridItemByName(SHOP_GROUP_NAME) is not { Object.ActiveSelf: true } section)
        {
            Log.Warning("Unable to continue executing the tutorial. Null panel reference");
            yield break;
        }
        NarrowScreen(shop: true);
        DialogGrid.instance.ShowDialog<ShopDialog>(true, null);
        // Closed first, so that the wait below really is for the player to enter the one section
        // left enabled.
        shop.CloseAllShopGroups();
        shop.DisableAllShopGroupItems([SHOP_GROUP_NAME]);
        aim = () => new(section.buttonEnter.Object, section.Object, new(180, 8)) { leave = Leave };
        yield return Wait.Until(section.IsOpen);

        if (FeaturedGroupPurchaseDialog.instance is not { } offers || !offers.TryGetShopGridItem(GIFT, out var gift))
        {
            Log.Warning("Unable to continue with the tutorial.");
            yield break;
        }
        offers.DisableAllShopItems([GIFT]);
        offers.EnableCloseButton(false);
        aim = () => new(gift.buttonBuy.Object, gift.Object, new(20, 10)) { leave = Leave };
        // The second condition ends the wait if the gift is gone without a dialog, which would
        // otherwise never come.
        yield return Wait.Until(() => FindDialog() != null || !IsGiftReady());
    }

    /// <summary>The dialog stays open until the gift is taken, unless it can't be.</summary>
    Steps Unwrap()
    {
        if (FindDialog() is not { } dialog)
            yield break;
        // Once true it stays so: a later success doesn't clear it.
        var hasFailed = false;
        void Note(ShopItemConfig item, bool success) => hasFailed |= !success;
        ShopManager.PurchaseEvents.OnAttemptEnded.Add(Note);
        try
        {
            dialog.EnableCloseButton(false);
            dialog.AddButtonPointer();
            Say("free_daily_tutorial_reward_claimed_announcement");
            yield return Wait.Until(() => isClaimed || hasFailed || dialog == null);
        }
        finally
        {
            // Undone in any case, or the dialog would keep a close button that doesn't work and
            // the event a listener from a finished step.
            ShopManager.PurchaseEvents.OnAttemptEnded.Remove(Note);
            dialog.RemoveButtonPointer();
            dialog.EnableCloseButton(true);
        }
        WidenScreen();
        yield return Wait.Until(() => !DialogManager.instance.HasActiveDialog()); // The reveal belongs to it.
    }

    /// <summary>
    /// Can run twice, at the end of Play and again in OnDestroy, so whatever is added here must
    /// bear repeating.
    /// </summary>
    void LetGo()
    {
        aim = null;
        shop.EnableAllShopGroupItems(null);
        if (FeaturedGroupPurchaseDialog.instance != null)
        {
            FeaturedGroupPurchaseDialog.instance.EnableAllShopItems(null);
            FeaturedGroupPurchaseDialog.instance.EnableCloseButton(true);
        }
        WidenScreen();
    }

    /// <summary>
    /// Ends the lesson without setting the flag for a claim.
    /// </summary>
    void Leave() => OnFinished(false);

    /// <summary>
    /// The words start at once. Play yields the result to wait until they are over, while Unwrap
    /// drops it and lets them run beside its own wait.
    /// </summary>
    Wait Say(string text)
    {
        var poses = config?.zararOdaStates;
        if (poses is { Count: > 0 })
            Narrate(null, [(poses[0], texts.GetText(text))]);
        else
            Log.Warning("Narrator options are not set.");
        return Wait.Until(() => poses is { Count: > 0 } && hasSpoken);
    }
}
