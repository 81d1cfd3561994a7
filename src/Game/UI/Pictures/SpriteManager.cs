using System.Globalization;
using System.Text;

namespace Quillfen;

/// <summary>
/// Finds the picture of everything in the game by a name that is made from the thing's own. A table leads from such a key to the name of a sprite;
/// a sprite that is called like the key needs no row there. All answers are names for <see cref="Image.Sprite"/>, "" where there is no picture.
/// </summary>
public sealed partial class SpriteManager : ManagerSingleton<SpriteManager>
{
    /// <summary>How full the picture of an offshore account is.</summary>
    public enum OFFSHORE_PERCENT
    {
        EMPTY = 0,
        QUARTER = 1,
        HALF = 2,
        FULL = 3,
    }

    public const string DEFAULT_ICON = "DefaultIcon";

    readonly Dictionary<string, string> m_spriteNamesByKey = [];

    /// <summary>Stands where the real picture is to stay hidden, as that of a secret trophy.</summary>
    public string missingSprite => "missingSprite";

    protected override void SetUp()
    {
        if (!Sprites.Exists(missingSprite))
            Log.Warning("No missing sprite is undefined.");
        // A downloaded table may have come first.
        if (m_spriteNamesByKey.Count == 0)
            LoadBuiltInTable();
    }

    /// <summary>Replaces the table: rows of a key and the name of its sprite. One whose first row is something else changes nothing.</summary>
    public void LoadCSV(string table)
    {
        var reader = new ByteReader(Encoding.UTF8.GetBytes(table));
        var row = reader.ReadCSV();
        if (row is not { Count: 2 })
            return;
        m_spriteNamesByKey.Clear();
        for (; row != null; row = reader.ReadCSV())
        {
            if (row.Count != 2)
                Log.Warning("reading sprite config, incorrect row size: " + row.Count.ToString(CultureInfo.InvariantCulture));
            else if (!m_spriteNamesByKey.TryAdd(row[0], row[1]))
                Log.Warning($"Duplicate key in sprites file: {row[0]} - ignoring");
        }
    }

    public void UpdateCSV(string table) => LoadCSV(table);

    /// <summary>The name of a key's sprite, or "".</summary>
    public string GetSpriteName(string key, bool suppressDebugLog = false)
    {
        if (!m_spriteNamesByKey.TryGetValue(key, out var name))
        {
            if (Sprites.Exists(key))
                return key;
            if (!suppressDebugLog)
                Log.Warning("Sprite key not found " + key);
            return "";
        }
        if (name == "" && !suppressDebugLog)
            Log.Warning("Sprite value is empty for " + key);
        return name;
    }

    /// <summary>The name itself if there is such a sprite, else the default if there is that one, else "".</summary>
    public string GetSprite(string? spriteName, string defaultSpriteName = "")
    {
        if (!string.IsNullOrEmpty(spriteName) && Sprites.Exists(spriteName))
            return spriteName;
        if (defaultSpriteName != "" && Sprites.Exists(defaultSpriteName))
            return defaultSpriteName;
        if (!string.IsNullOrEmpty(spriteName))
            Log.Warning("Missing sprite " + spriteName);
        return "";
    }

    public string GetPoliticianAlignmentIcon(string alignment) => Find("icon_alignment_" + alignment.ToLowerInvariant());

    public string GetPoliticianIcon(string name) => Find(name.ToLowerInvariant() + "_politician");

    public string GetShopBackground(string shopItemName) => Find("shop_background_" + shopItemName);

    public bool HasShopBackground(string shopItemName) => GetSpriteName("shop_background_" + shopItemName, true) != "";

    /// <summary>The name of the sprite, whether there is one or not.</summary>
    public string GetDefaultShopSpriteName(string shopItemName) => GetSpriteName("shop_icon_" + shopItemName);

    public string GetSplashImg(string eventName) => Find(eventName + "_splash");

    public string GetItemIcon(string itemName) => Find("item_icon_" + itemName);

    /// <summary>A badge with a rim in the colours of its rarity.</summary>
    public static string WithRarity(string spriteName, string? rarity) =>
        spriteName == "" || string.IsNullOrEmpty(rarity) ? spriteName : $"{spriteName}+{rarity.ToLowerInvariant()}";

    /// <summary>What is on a badge, without the badge: for a card that has a ground of its own.</summary>
    public static string WithoutBadge(string spriteName) => spriteName == "" ? "" : spriteName + "+bare";

    /// <summary>The ground of a card in the colours of its rarity.</summary>
    public string GetRarityCard(string? rarity) => GetSprite("hero-" + rarity?.ToLowerInvariant(), "hero-common");

    public string GetEventIcon(string eventName) => Find("event_icon_" + eventName);

    /// <summary>The resources of a live event look like the event that is played.</summary>
    public string GetResourceIcon(string resourceType) =>
        Find("resource_icon_" + resourceType + (ResourceManager.IsEventResource(resourceType) ? EventSuffix() : ""));

    /// <summary>A resource on a button that it pays for: plainer than elsewhere where the button's colour says the rest.</summary>
    public string GetPriceIcon(string resourceType) =>
        GetSpriteName("price_icon_" + resourceType, true) is { Length: > 0 } plain ? plain : GetResourceIcon(resourceType);

    public string GetCandidateIcon(string gender) => Find("candidate_icon_" + gender + EventSuffix());

    /// <summary>The reward of an event looks like the event that has just ended.</summary>
    public string GetSpellIcon(string spellName) =>
        SpellManager.instance.spellConfigsByName.GetValueOrDefault(spellName) is { type: SpellType.EventReward }
            ? GetEventIcon(UserEventManager.instance.GetLastExpiredScheduleConfig()?.templateName ?? "")
            : Find("spell_icon_" + spellName);

    public string GetSpellGroupIcon(string spellGroupName) => Find("spell_group_icon_" + spellGroupName);

    public string GetSpellShopIcon(string name) => Find("spell_shop_icon_" + name, DEFAULT_ICON, true);

    public string GetUpgradeIcon(string upgradeName) => Find("upgrade_icon_" + upgradeName);

    /// <summary>"" for the many upgrades that have none.</summary>
    public string GetUpgradeSubIcon(string upgradeName) => Find("upgrade_subicon_" + upgradeName, "", true);

    public string GetEndorsementSkillIcon(string skillName) => Find("endorsement_skill_icon_" + skillName);

    public string GetTrophyIcon(string trophyName) => Find("trophy_icon_" + trophyName);

    /// <summary>A live event may have a picture of its own.</summary>
    public string GetGameHelpSprite(string pageName) =>
        GetSpriteName($"game_help_{pageName}{EventSuffix()}", true) is { Length: > 0 } own ? GetSprite(own) : Find("game_help_" + pageName);

    public string GetBankAccountIcon(string bankAccountName) => Find("bank_account_icon_" + bankAccountName);

    public string GetDisabledBankAccountIcon(string bankAccountName) => Find($"bank_account_icon_{bankAccountName}_disabled");

    public string GetBankAccountBanner(string bankAccountName) => Find("bank_account_banner_" + bankAccountName);

    public string GetBankAccountBannerByPercent(string bankAccountName, OFFSHORE_PERCENT percent) =>
        Enum.IsDefined(percent) ? Find(Invariant($"bank_account_banner_{(int)percent}_{bankAccountName}")) : GetBankAccountBanner(bankAccountName);

    public string GetEpicBadgeMilestoneIcon(int milestoneTier) => Find(Invariant($"epic_badge_milestone_icon_{milestoneTier}"));

    public string GetEpicBadgeMilestoneEmptyIcon(int milestoneTier) => Find(Invariant($"epic_badge_milestone_empty_icon_{milestoneTier}"));

    public string GetEventPromoBanner(string eventName) => Find("event_promo_banner_" + eventName);

    public string GetEventInfoBanner(string eventName) => Find("event_info_banner_" + eventName);

    public string GetEventShopBackground(string eventName) => Find("event_shop_background_" + eventName);

    public string GetEventGridBackground(string eventName) => Find("event_grid_background_" + eventName);

    public string GetEventCharacter(string eventName) => Find("event_character_" + eventName);

    public string GetGameSaleIcon(string suffix) => Find("game_sale_icon_" + suffix);

    public string GetOfferPopupIcon(string suffix) => Find("offer_popup_icon_" + suffix);

    public string GetEventOfferPopupIcon(string eventNamePrefix, string suffix) => Find($"{eventNamePrefix}_offer_popup_icon_{suffix}");

    public string GetProgressionLeaderboardTierIcon(int tier) => Find(Invariant($"progression_leaderboard_tier_icon_{tier}"));

    public string GetRewardIconByTierProgression(int tier) =>
        Find(Invariant($"reward_icon_for_tier_{tier}_progression_leaderboard"), DEFAULT_ICON);

    public string GetSalesSprite(string saleIndex) => Find("sale_icon_" + saleIndex);

    public string GetSalesSpriteBackGround(string index) => Find("sale_sprite_" + index);

    public string GetAlignmentIcon()
    {
        var alignment = CandidateManager.instance.GetAlignment();
        return GetSprite((alignment == "" ? "neutral" : alignment) + "_icon");
    }

    public string GetInvestmentIcon(string investmentName) => GetSprite(investmentName + "_icon");

    /// <summary>A live event brings its own backgrounds, called by a suffix.</summary>
    public string GetInvestmentBackground(string investmentName) =>
        GetSprite(investmentName + "_bg" + InvestmentManager.instance.config?.investmentBackgroundSuffix, "investment_default_1_bg");

    public string GetEndorsementIcon(string endorsementName) => GetSprite(endorsementName + "_icon");

    public string GetGachaBoxGridItemBackground(GachaBoxItemRarity rarity) => Find("GachaBoxGridBacking" + rarity);

    public string GetGachaBoxGridItemBorder() => Find("GachaBoxGridBorder");

    public string GetGearRaritySprite(GearRarity rarity) => Find("gearRarity_sprite_" + rarity, DEFAULT_ICON);

    public string GetGearItemSprite(string itemName) => Find("gearItem_sprite_" + itemName, DEFAULT_ICON);

    public string GetGearItemIconUi(string itemName) => Find("gearItem_iconUi_" + itemName, DEFAULT_ICON);

    public string GetSurpriseItemIconUi(string itemName, bool iconByAlignment) =>
        Find("surpriseItem_iconUi_" + itemName + (iconByAlignment ? "_" + CandidateManager.instance.GetAlignment() : ""), DEFAULT_ICON);

    public string GetAlignmentSprite(string alignment) => Find(alignment, DEFAULT_ICON);

    public string GetGenderSprite(string gender) => Find(gender, DEFAULT_ICON);

    public string GetShopGearItemIconSprite(string? shopItemName) =>
        OfNamed("ShopGearItemIcon_", shopItemName, "Unable to get shop gear item icon sprite. Null or empty shop item name");

    public string GetShopTargetGearItemIconSprite(string? shopItemName) =>
        OfNamed("gearItem_iconUi_", shopItemName, "Unable to get shop gear item icon sprite. Null or empty shop item name");

    public string GetAnnouncementNewEventAvailableBackgroundSprite(string? templateName) =>
        OfNamed("UserEventAnnouncementBackground_", templateName, "Unable to get background sprite for new event available announcement. Null or empty shop item name");

    public string GetUserEventSaleSprite(string? saleName) =>
        OfNamed("UserEventSaleImage_", saleName, "Unable to get user event sale sprite. Null or empty sale name");

    public string GetRealMoneyPurchaseShopButtonSprite() => Find("realMoneyPurchaseShopButton", DEFAULT_ICON);

    public string GetContractPurchaseShopButtonSprite() => Find("contractPurchaseShopButton", DEFAULT_ICON);

    public string GetPremiumPurchaseShopButtonSprite() => Find("premiumPurchaseShopButton", DEFAULT_ICON);

    public string GetContractSmallPurchaseShopButtonSprite() => Find("contractSmallPurchaseShopButton", DEFAULT_ICON);

    public string GetPremiumSmallPurchaseShopButtonSprite() => Find("premiumSmallPurchaseShopButton", DEFAULT_ICON);

    public string GetDefaultShopButtonSprite() => Find("defaultShopButton", DEFAULT_ICON);

    public string GetResourcePurchaseShopButtonSprite(string resource) => resource switch
    {
        "Contract" => GetContractPurchaseShopButtonSprite(),
        "Premium" => GetPremiumPurchaseShopButtonSprite(),
        _ => GetDefaultShopButtonSprite(),
    };

    static string Invariant(FormattableString text) => FormattableString.Invariant(text);

    static string EventSuffix()
    {
        var events = UserEventManager.instance;
        return events.HasActivatedEvent() ? "_" + events.GetActivatedTemplateName() : "";
    }

    string Find(string key, string defaultSpriteName = "", bool suppressDebugLog = false) =>
        GetSprite(GetSpriteName(key, suppressDebugLog), defaultSpriteName);

    string OfNamed(string prefix, string? name, string complaint)
    {
        if (!string.IsNullOrEmpty(name))
            return Find(prefix + name, DEFAULT_ICON);
        Log.Warning(complaint);
        return GetSprite(DEFAULT_ICON);
    }

    /// <summary>A general table, or the game's own, and behind it those that live events bring: Sprites_lower_house.csv.</summary>
    public static string ReadTable(string? general) => string.Join('\n',
        AssetFiles.List("data", "Sprites_*.csv").Select(AssetFiles.ReadText).Prepend(general ?? AssetFiles.ReadText("data/Sprites.csv")).Select(table => table?.TrimEnd()));

    void LoadBuiltInTable()
    {
        if (AssetFiles.Exists("data/Sprites.csv"))
            LoadCSV(ReadTable(null));
        else
            Log.Error("sprites CSV is empty.");
    }
}
