namespace Quillfen;

// The buttons of the More page. Its tab asks the same questions.

/// <summary>A thing has come that the player hasn't looked at.</summary>
public sealed class InventoryButtonNotificationDot : UINotificationDot
{
    public static bool HasNews() => ItemManager.instance.initialized && ItemManager.instance.IsAnyItemMarkedNew(InventoryDialog.redDotDisplayFilter);

    protected override bool ShouldShowRedDot() => HasNews();
}

/// <summary>Something in the inbox can be claimed.</summary>
public sealed class InboxButtonNotificationDot : UINotificationDot
{
    public static bool HasNews() => InboxManager.instance.initialized && InboxManager.instance.HasUnclaimedInboxItems(GameManager.instance.gameMode);

    protected override bool ShouldShowRedDot() => HasNews();
}

/// <summary>A retirement would be worth it.</summary>
public sealed class RetireButtonNotificationDot : UINotificationDot
{
    public static bool HasNews() => RetirementManager.instance.initialized && RetirementManager.instance.ShowRetireRedDot();

    protected override bool ShouldShowRedDot() => HasNews();

    protected override void OnCreate() => RetirementManager.instance.bankedPrestigeAppliedCallbacks.Add(OnBankedPrestigeApplied);

    void OnBankedPrestigeApplied() => m_forceProcessOnNextUpdate = true;
}

/// <summary>The great new beginning is open.</summary>
public sealed class AscendButtonNotificationDot : UINotificationDot
{
    public static bool HasNews() => AscensionManager.instance.initialized && AscensionManager.instance.CanAscend();

    protected override bool ShouldShowRedDot() => HasNews();
}

/// <summary>A gift waits for those who sign in.</summary>
public sealed class MarravistaButtonNotificationDot : UINotificationDot
{
    public static bool HasNews() => MarravistaManager.instance.initialized && MarravistaManager.instance.ShouldShowLoginBonusRedDot();

    protected override bool ShouldShowRedDot() => HasNews();
}

public sealed class GameNewsButtonNotificationDot : UINotificationDot
{
    public static bool HasNews() => GameNewsManager.instance.initialized && GameNewsManager.instance.HasUnseenNews();

    protected override bool ShouldShowRedDot() => HasNews();
}
