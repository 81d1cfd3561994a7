namespace Quillfen;

/// <summary>
/// The player's whole profile in one game mode. Its JSON is the save, with the fields below as its members, in this order.
/// A save may hold null for any map or list: whoever needs a missing one creates it.
/// </summary>
public sealed class UserModel : BaseModel, ICloneable
{
    public Dictionary<string, SpellModel>? spells = [];
    public Dictionary<string, InvestmentModel>? investments = [];
    /// <summary>When each upgrade was bought; above 0 means bought.</summary>
    public Dictionary<string, int>? upgrades = [];
    /// <summary>The level of each endorsement skill.</summary>
    public Dictionary<string, int>? endorsements = [];
    public Dictionary<string, GachaBoxModel>? gachaBoxes = [];
    public Dictionary<string, TrophyModel>? trophies = [];
    public Dictionary<string, ContractModel>? contracts = [];
    public CandidateModel? selectedCandidate = new();
    public Dictionary<string, BigInteger>? resources = [];
    public Dictionary<string, ResourceGeneratorModel>? resourceGenerators = [];
    public Dictionary<string, BigInteger>? bankAccounts = [];
    public Dictionary<string, SavedStatModel>? savedStats = [];
    /// <summary>The logs "premium" and "ads", oldest entry first.</summary>
    public Dictionary<string, List<GameLogModel>>? gameLogs = [];
    public Dictionary<string, TimeWarpPackModel>? timeWarpPacks = [];
    public Dictionary<string, int>? items = [];
    /// <summary>The variant chosen for each experiment.</summary>
    public Dictionary<string, string>? experiments = [];
    public Dictionary<string, int>? counters = [];
    public Dictionary<string, bool>? flags = [];
    public Dictionary<string, int>? timers = [];
    public Dictionary<string, string>? tags = [];
    /// <summary>Gacha pulls granted and not yet drawn, by box.</summary>
    public Dictionary<string, int>? pendingPull = [];
    public Dictionary<string, bool>? milestoneRewardsApplied = [];
    public Dictionary<string, bool>? rotatedPoliticianShopItem = [];
    public Dictionary<string, ScalableRotationModel>? scalableRotationModels = [];
    public GameSettingsModel? gameSettings = new();

    // Created when the player first comes to the feature.
    public GearModel? gearModel;
    public Dictionary<string, FinishContract>? FinishedContracs;
    public List<string>? ActiveContracts;
    public List<string>? PriorityBoxItems;
    public Dictionary<string, AnnouncementModel>? ImportantAnnouncements;
    public Dictionary<string, UserEventSaleModel>? UserEventSales;

    public static string Serialize(UserModel? userModel) => JsonUtil.Serialize(userModel);

    /// <summary>The profile in the text, or null, with the reason logged, when it cannot be read.</summary>
    public static UserModel? Deserialize(string? serializedUser)
    {
        if (string.IsNullOrEmpty(serializedUser))
            return null;
        try
        {
            return Repopulate(Prune(JsonUtil.Deserialize<UserModel>(serializedUser)));
        }
        catch (Exception failure)
        {
            Log.Exception(failure);
            return null;
        }
    }

    public UserModel Clone() => Deserialize(Serialize(this))!;

    object ICloneable.Clone() => Clone();

    /// <summary>The older layout of a save, one record for each field.</summary>
    public static Dictionary<string, string> Pack(UserModel? userModel) => FieldRecords.Pack(userModel);

    public static UserModel? UnPack(IReadOnlyDictionary<string, string>? records) =>
        Repopulate(Prune(FieldRecords.UnPack<UserModel>(records)));

    static UserModel? Prune(UserModel? userModel)
    {
        foreach (var stat in StatConstants.SAVED_STATS_BLACKLIST)
            userModel?.savedStats?.Remove(stat);
        return userModel;
    }

    // Profiles from before the counters of a lifetime existed start them, once, from those of all time.
    static UserModel? Repopulate(UserModel? userModel)
    {
        if (userModel == null)
            return null;
        userModel.flags ??= [];
        if (userModel.flags.GetValueOrDefault(StatConstants.REPOPULATED_LIFETIME_STATS))
            return userModel;
        foreach (var stat in userModel.savedStats?.Values.Where(stat => stat != null) ?? [])
        {
            stat.life = stat.all;
            stat.lifeMax = stat.allMax;
        }
        userModel.flags[StatConstants.REPOPULATED_LIFETIME_STATS] = true;
        return userModel;
    }
}
