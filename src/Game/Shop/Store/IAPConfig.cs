namespace Quillfen;

public enum IAPType
{
    None = 0,
    Consumable = 1,
    NonConsumable = 2,
}

/// <summary>What is sold for real money.</summary>
public sealed class IAPConfig
{
    public bool disabled;
    public List<IAPBundleConfig> bundles = [];
    /// <summary>No longer sold, but they still count in what a player has spent.</summary>
    public List<IAPBundleConfig> retiredBundles = [];
}

public sealed class IAPBundleConfig
{
    public string name = "";
    public IAPType type;
    public string? analyticsType;
    public bool isSuggested;
    public string? bundleGroup;
    public string? androidProductId;
    public string? iOSProductId;
    public string? webProductId;
    /// <summary>In cents.</summary>
    public int realMoneyValue;
    public float discount;
    /// <summary>Whose profile counts the purchase.</summary>
    public GameMode gameMode = GameMode.Default;
    public List<Parameters>? prereqs;
    public List<RewardConfig> rewards = [];
    public int expirationTimer;
    public int requiredTimeSincePurchaseOrPackActivation;
    public int requiredTimeSincePurchaseOrPackActivationRandomizedBuffer;
    public int hudIconPriority;
    public int idleActionPriority;
    public bool flashOffer;
    public string? welcomeScreen;
    public int welcomeScreenCooldown;

    /// <summary>What the store of this platform calls it.</summary>
    public string productId => PlatformUtil.isWeb ? webProductId ?? "" : IAPManager.GetFullBundleName((PlatformUtil.isIPhone ? iOSProductId : androidProductId) ?? "");
}
