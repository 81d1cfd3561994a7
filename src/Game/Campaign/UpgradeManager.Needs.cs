using System.Text.Json.Serialization;

namespace Quillfen;

public sealed partial class UpgradeManager
{
    public readonly Callbacks<UpgradeItemConfig> upgradePurchasedCallbacks = new();

    public bool initialized => false;

    /// <summary>Null before they are loaded.</summary>
    public List<UpgradeItemConfig>? upgradeItemConfigs => null;

    /// <summary>It outlives a retirement.</summary>
    public bool IsPermanent(string upgradeName) => false;
}

public sealed partial class UpgradeItemConfig
{
    /// <summary>The price now, by resource.</summary>
    [JsonIgnore]
    public Dictionary<string, BigInteger> adjustedCost => cost;
}
