using System.Collections;
using System.Text.Json;

namespace Quillfen;

/// <summary>
/// The player's whole profile in one game mode. Its JSON is the save, with the fields below as its members, in this order.
/// A save may hold null for any map or list: whoever needs a missing one creates it.
/// </summary>
public sealed class UserModel : BaseModel, ICloneable
{
    /// <summary>Higher than anybody gets. A damaged save could hold a level whose funds take for ever to compute.</summary>
    const int HIGHEST_LEVEL = 10_000;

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

    /// <summary>The uploads that the campaign descends from (see <see cref="Descent"/>). Null in saves from before they had names.</summary>
    public Dictionary<string, int>? uploads;

    public static string Serialize(UserModel? userModel) => JsonUtil.Serialize(userModel);

    /// <summary>The profile in the text, or null, with the reason logged, when it cannot be read.</summary>
    public static UserModel? Deserialize(string? serializedUser)
    {
        if (string.IsNullOrEmpty(serializedUser))
            return null;
        try
        {
            return Revise(JsonUtil.Deserialize<UserModel>(serializedUser));
        }
        catch (Exception failure)
        {
            Log.Exception(failure);
            return null;
        }
    }

    /// <summary>All members that can be read of a document that can't be read whole; null if it is no document at all.</summary>
    public static UserModel? Salvage(string serializedUser)
    {
        try
        {
            using var document = JsonDocument.Parse(serializedUser);
            return UnPack(document.RootElement.EnumerateObject().ToDictionary(member => member.Name, member => member.Value.GetRawText()));
        }
        catch (Exception failure) when (failure is JsonException or InvalidOperationException or ArgumentException)
        {
            return null;
        }
    }

    public UserModel Clone() => Deserialize(Serialize(this))!;

    object ICloneable.Clone() => Clone();

    /// <summary>
    /// To be called when the clock was set back by so many seconds. Times in the future move back with it, so that nobody waits longer than before. A clock that was
    /// less than two days ahead may have been set back on purpose, to get today's gifts twice: then the day, the week and the waits of the shop don't move.
    /// </summary>
    public void SetBack(int now, int seconds)
    {
        const int PLAINLY_WRONG = 2 * TimeHelper.DAY;
        int Move(int moment) => moment > now ? moment - seconds : moment;
        int MoveBegin(int moment, int period) =>
            moment > now && seconds >= Math.Max(period, PLAINLY_WRONG) ? moment - (moment - now - 1) / period * period : moment;
        foreach (var (name, moment) in timers?.ToArray() ?? [])
        {
            if (seconds < PLAINLY_WRONG && ShopItemConfig.IsRest(name))
                continue;
            timers![name] = !name.StartsWith(TimerKey.RESET, StringComparison.Ordinal) ? Move(moment)
                : MoveBegin(moment, name.Contains("daily", StringComparison.Ordinal) ? TimeHelper.DAY : 7 * TimeHelper.DAY);
        }
        foreach (var spell in spells?.Values.OfType<SpellModel>() ?? [])
            spell.endTimes = spell.endTimes?.ConvertAll(Move);
        foreach (var box in gachaBoxes?.Values.OfType<GachaBoxModel>() ?? [])
            box.lastFreePullAdViewedTimestamp = Move(box.lastFreePullAdViewedTimestamp);
        foreach (var contract in FinishedContracs?.Values.OfType<FinishContract>() ?? [])
            contract.StartingDate = MoveBegin(contract.StartingDate + TimeHelper.DAY, TimeHelper.DAY) - TimeHelper.DAY;
        foreach (var announcement in ImportantAnnouncements?.Values.OfType<AnnouncementModel>() ?? [])
            announcement.lastExecution = Move(announcement.lastExecution);
    }

    /// <summary>The older layout of a save, one record for each field.</summary>
    public static Dictionary<string, string> Pack(UserModel? userModel) => FieldRecords.Pack(userModel);

    public static UserModel? UnPack(IReadOnlyDictionary<string, string>? records) => Revise(FieldRecords.UnPack<UserModel>(records));

    /// <summary>Repairs a profile that was read, which may be old or damaged.</summary>
    static UserModel? Revise(UserModel? userModel)
    {
        if (userModel == null)
            return null;
        userModel.Prune();
        userModel.Repopulate();
        userModel.MarkFirstSteps();
        return userModel;
    }

    /// <summary>Removes entries without a value and outdated ones.</summary>
    void Prune()
    {
        foreach (var stat in StatConstants.SAVED_STATS_BLACKLIST)
            savedStats?.Remove(stat);
        ActiveContracts?.RemoveAll(contract => contract == null);
        IDictionary?[] tables =
        [
            spells, investments, gachaBoxes, trophies, contracts, resourceGenerators,
            savedStats, gameLogs, timeWarpPacks, FinishedContracs, UserEventSales,
        ];
        foreach (var records in tables)
        {
            foreach (var name in records?.Keys.Cast<object>().Where(name => records[name] == null).ToArray() ?? [])
                records!.Remove(name);
        }
        if (selectedCandidate != null)
            selectedCandidate.level = Math.Clamp(selectedCandidate.level, 0, HIGHEST_LEVEL);
    }

    /// <summary>Old profiles have no lifetime counters. They start, once, at the all-time values.</summary>
    void Repopulate()
    {
        flags ??= [];
        if (flags.GetValueOrDefault(StatConstants.REPOPULATED_LIFETIME_STATS))
            return;
        foreach (var stat in savedStats?.Values ?? Enumerable.Empty<SavedStatModel>())
        {
            stat.life = stat.all;
            stat.lifeMax = stat.allMax;
        }
        flags[StatConstants.REPOPULATED_LIFETIME_STATS] = true;
    }

    /// <summary>Whether there is anything in it: what makes no sense as a save can still be read as an empty one.</summary>
    public bool HasContent() => resources?.Count > 0 || investments?.Count > 0 || counters?.Count > 0 || savedStats?.Count > 0;

    /// <summary>Whether the player has ever held an office.</summary>
    public bool HasWon() => savedStats?.GetValueOrDefault(StatConstants.STAT_CANDIDATE_ELECTED) is { } won && won.all > 0;

    /// <summary>Old profiles don't tell whether the first steps are done. They are, if the player owns a lobby or has ever held an office.</summary>
    void MarkFirstSteps() => flags!.TryAdd(TutorialName.FTUE, investments?.Values.Any(lobby => lobby.amount > 0) == true || HasWon());
}
