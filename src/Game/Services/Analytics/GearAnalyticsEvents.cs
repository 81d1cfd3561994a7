namespace Quillfen;

/// <summary>A piece of clothing was won or put on.</summary>
public sealed class GearAnalyticsEvents() : AnalyticsEvent("gear")
{
    public string type = "";
    public string gearID = "";
    public string rarity = "";
    public string context = "";

    public override void PackData()
    {
        data["type"] = type;
        data["gear_id"] = gearID;
        data["rarity"] = rarity;
        data["context"] = context;
    }
}
