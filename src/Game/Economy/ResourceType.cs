namespace Quillfen;

/// <summary>The resources that the code knows by name. Which ones exist is up to the content.</summary>
public static class ResourceType
{
    public const string POINTS = "Points";
    public const string PREMIUM = "Premium";
    public const string PRESTIGE = "Prestige";
    public const string EPIC = "Epic";
    public const string EVENT = "Event";
    public const string EVENT_UNCOMMON = "EventUncommon";
    public const string EVENT_RARE = "EventRare";
    public const string ASCENSION_TIER_1 = "AscensionTier1";
    public const string ASCENSION_TIER_2 = "AscensionTier2";
    public const string ASCENSION_TIER_3 = "AscensionTier3";
    public const string ASCENSION_TIER_4 = "AscensionTier4";
    public const string CONTRACT = "Contract";
}
