namespace Quillfen;

/// <summary>
/// Leads from the wardrobe to the boutique, explains it, and keeps it open until the first box is bought, for as long as there is one that the player can pay.
/// </summary>
public sealed class GearShopTutorial : ScriptedTutorial
{
    bool m_isEnding;

    /// <summary>Here the wardrobe and the boutique hear what to show and to lock.</summary>
    public static class Events
    {
        /// <summary>The wardrobe is to show the way to the shop.</summary>
        public static readonly Callbacks OnShowPointer = new();

        /// <summary>Nobody leaves the shop until something is bought.</summary>
        public static readonly Callbacks OnWaitPurchase = new();
        public static readonly Callbacks OnEndTutorial = new();
        public static readonly Callbacks OnTutorialFinished = new();

        public static void ShowPointer() => OnShowPointer.Raise();

        public static void WaitPurchase() => OnWaitPurchase.Raise();

        public static void EndTutorial() => OnEndTutorial.Raise();

        public static void TutorialFinished() => OnTutorialFinished.Raise();
    }

    protected override Steps Play()
    {
        yield return StartStep(Until(GearSystemDialog.Events.OnShow));
        GearSystemDialog.Events.OnShow.Add(Events.ShowPointer);
        yield return StartStep(Until(NewGearGroupPurchaseDialogPopup.Events.OnShowDialog));
        GearSystemDialog.Events.OnShow.Remove(Events.ShowPointer);
        yield return Explain("gearShop_tutorial_step");
        yield return StartStep(WaitForPurchase());
        m_isEnding = true;
        OnFinished(true);
    }

    protected override void OnDestroy()
    {
        GearSystemDialog.Events.OnShow.Remove(Events.ShowPointer);
        base.OnDestroy();
        if (m_isEnding && !isTearingDown)
            Events.TutorialFinished();
    }

    static bool CanBuyBox() => ShopManager.instance.gearConfig?.items.Exists(item => item.isTutorialItem && PrerequisiteHelper.CheckPrerequisites(item.prereqs)
        && ResourceManager.instance.HasResourceAmount(item.resourceType ?? "", item.GetCurrentResourceCost())) == true;

    /// <summary>However it ends, the doors are open again.</summary>
    static Steps WaitForPurchase()
    {
        var isBought = false;
        void Note() => isBought = true;
        NewGearGroupPurchaseDialogPopup.Events.OnPurchaseCallbackComplete.Add(Note);
        Events.WaitPurchase();
        try
        {
            yield return Wait.Until(() => isBought || !CanBuyBox());
        }
        finally
        {
            NewGearGroupPurchaseDialogPopup.Events.OnPurchaseCallbackComplete.Remove(Note);
            Events.EndTutorial();
        }
    }
}
