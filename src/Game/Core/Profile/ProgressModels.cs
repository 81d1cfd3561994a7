namespace Quillfen;

// The small records of the saved profile that only hold values. Times are seconds of the server clock unless they say otherwise.

public sealed class InvestmentModel : BaseModel
{
    public int amount;
    /// <summary>Seconds run of the current production cycle.</summary>
    public double productionTime;
}

public sealed class ResourceGeneratorModel : BaseModel
{
    /// <summary>Generated and not yet collected.</summary>
    public int generatedAmount;
    /// <summary>Seconds run of the current interval.</summary>
    public float generatorTime;
}

public sealed class SpellModel : BaseModel
{
    /// <summary>When each running cast ends.</summary>
    public List<int>? endTimes = [];
}

public sealed class TimeWarpPackModel : BaseModel
{
    /// <summary>Time warps held and not yet used.</summary>
    public int amount;
}

public sealed class TrophyModel : BaseModel
{
    public int currTier;
    public int claimedTier;
}

public sealed class ContractModel : BaseModel
{
    public int currTier;
    public int claimedTier;
    public bool tracked;
}

public sealed class FinishContract
{
    public string? name;
    public string? type;
    public int StartingDate;
    public bool IsClaimed;
}

public sealed class GachaBoxModel : BaseModel
{
    public bool completed;
    /// <summary>Pulls in a row that gave a common item.</summary>
    public int consecutiveCommonPulls;
    public int pulledItemsRewardCount;
    public int pulledResourcesRewardCount;
    public int lastFreePullAdViewedTimestamp;
    /// <summary>How often each item was drawn.</summary>
    public Dictionary<string, int>? pulledItems = [];
}

public sealed class GearModel
{
    /// <summary>How many of each piece the player owns.</summary>
    public Dictionary<string, int>? items;
    public List<string>? equiped;
    public List<string>? seenItems;
    public List<string>? trackedSetsAfterCompletion;
    public string? complete;
}

public sealed class AnnouncementModel
{
    public int lastExecution;
    public int executionAmount;
}

public sealed class GameLogModel : BaseModel
{
    public int ts;
    public string? msg;
}

public sealed class GameSettingsModel : BaseModel
{
    /// <summary>The chosen buy amount of the investment rows.</summary>
    public int buyAmountIndex;
    public bool scientificNotation;
    public bool muteBGM;
    public bool muteSFX;
    public bool disableSwipe;
}
