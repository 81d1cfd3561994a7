namespace Quillfen;

/// <summary>A gain or a payment. It remembers what the player has when it is made, and tells the difference when it is sent.</summary>
public sealed class EconomyAnalyticsEvent() : AnalyticsEvent("economy_transactions")
{
    public string type = "";
    public string summary = "";
    public string context = "";
    public readonly Dictionary<string, BigInteger> resourcesSnapshot = ResourceManager.instance.CloneResources();
    public readonly int endorsementPointsSnapshot = EndorsementManager.instance.GetAvailablePoints();

    public override void PackData()
    {
        data["type"] = type;
        data["resources_summary"] = summary;
        data["context_of_offer"] = context;
        foreach (var (resource, before) in resourcesSnapshot)
        {
            if (AnalyticsHelper.GetStatKeyForResourceType(resource) is { Length: > 0 } key)
                data[key + "_change"] = (ResourceManager.instance.GetResourceAmount(resource) - before).ToString();
        }
        data["soft_currency_3_change"] = EndorsementManager.instance.GetAvailablePoints() - endorsementPointsSnapshot;
    }
}
