using System.Globalization;

namespace Quillfen;

/// <summary>
/// Asks whether the campaign is to end: what one gets for it, what comes along and what stays behind. The followers can also be had without that, for gold.
/// </summary>
public sealed class RetirementDialog : BaseDialog
{
    public const float ANIM_INTERVAL = 3;
    const string BANKED_PRESTIGE = "BankedPrestige";
    const string FREE_CLAIM = "FreeClaim24hr";

    public Text infoText = null!;
    public SceneObject followerAnimWrapper = null!;
    public Template followerAnimPrefab = null!;
    public Text bonusText = null!;
    public SKColor defaultColor = SKColors.White;
    public SKColor noNewFollowersColor = SKColors.White;

    /// <summary>What stays with the player, and what is for the successor.</summary>
    public CellList staysList = null!;
    public CellList goesList = null!;

    /// <summary>The way out looks like one only when it is worth it.</summary>
    public SceneObject worthwhileButton = null!;
    public SceneObject earlyButton = null!;
    public Text earlyText = null!;
    public PriceButton claimButton = null!;
    public Text claimButtonLabel = null!;

    RetirementCrowd m_followerAnim = null!;
    readonly Interval m_fidget = new(ANIM_INTERVAL);
    BigInteger m_bankedPrestige;
    ShopItemConfig? _shopItemConfig;
    bool m_isShownFree;

    bool isFree => _shopItemConfig?.IsFreeViaSpell() == true;

    public void Populate()
    {
        _shopItemConfig = ShopManager.instance.GetShopItemConfigByName(BANKED_PRESTIGE);
        m_bankedPrestige = RetirementManager.instance.GetPrestigeInBank();
        m_followerAnim = followerAnimPrefab.Build<RetirementCrowd>(followerAnimWrapper);
        m_followerAnim.Populate(m_bankedPrestige, RetirementManager.instance.GetWorthwhilePrestige());
        m_fidget.End();
        bonusText.Value = DescribeBonus();
        bonusText.Color = m_bankedPrestige > 0 ? defaultColor : noNewFollowersColor;
        staysList.Fill(GetStaying(), (Belonging cell, Belonging.Thing thing) => cell.Populate(thing));
        goesList.Fill(GetGoing(), (Belonging cell, Belonging.Thing thing) => cell.Populate(thing));
        PopulateButtons();
    }

    public void OnResetClick()
    {
        Close();
        if (RetirementManager.instance.Retire())
            AudioManager.instance.Play("elected");
    }

    public void OnClaimClick()
    {
        Close();
        ShopManager.instance.PurchaseShopItem(_shopItemConfig, "PrestigeDialog", OnPurchaseComplete);
    }

    public void OnPurchaseComplete(ShopItemConfig itemConfig, bool success)
    {
        if (!success)
            return;
        PlayFabManager.instance.WritePlayerEvent("player_claimed_followers", new()
        {
            ["gameMode"] = GameManager.instance.GetGameModeCommonProps(),
            ["shopItemConfig"] = itemConfig,
            ["candidateLevel"] = CandidateManager.instance.GetCandidateLevel().ToString(CultureInfo.InvariantCulture),
            ["prestigeInBank"] = m_bankedPrestige,
        }, default);
        RetirementManager.instance.SaveMaxRetirementLevel();
        RetirementManager.instance.OnRetireByClaim.Raise();
        SessionManager.instance.SaveUserImmediately(null, forceSave: false, forceUpdate: false);
    }

    protected override void OnStart()
    {
        base.OnStart();
        Populate();
    }

    protected override void Update()
    {
        if (m_fidget.IsOver())
            m_followerAnim.Fidget();
        if (isFree != m_isShownFree)
            PopulateButtons();
        if (isFree)
            RefreshInfo();
    }

    string DescribeBonus()
    {
        if (m_bankedPrestige <= 0)
            return GetText("RetirementDialog_NoFollowers");
        var prestige = ResourceManager.instance.GetResourceAmount(ResourceType.PRESTIGE);
        var more = prestige > 0 ? $" (+{BigIntegerUtil.CalculatePercent(m_bankedPrestige, prestige, 2).ToString(CultureInfo.InvariantCulture)}%)" : "";
        var bonus = m_bankedPrestige * GameplayStatManager.instance.GetGameplayStatValue(StatConstants.STAT_INVESTMENT_BONUS_FROM_PRESTIGE_PERCENT) * 100
            / GameManager.GetDefaultGameStatDenominator();
        return string.Join('\n',
            GetText("RetirementDialog_NewFollowers", "count", BigIntegerUtil.Abbreviate(m_bankedPrestige)) + more,
            GetText("RetirementDialog_FollowerBonus", "bonus", BigIntegerUtil.Abbreviate(bonus)),
            GetText("RetirementDialog_EndorsementPoints", "points", EndorsementManager.instance.potentialPoints.ToString(CultureInfo.InvariantCulture)));
    }

    void PopulateButtons()
    {
        var isWorthwhile = RetirementManager.instance.ShowRetireRedDot();
        worthwhileButton.SetActive(isWorthwhile);
        earlyButton.SetActive(!isWorthwhile);
        earlyText.Value = GetText("retire_early_note", "count", BigIntegerUtil.Abbreviate(RetirementManager.instance.GetWorthwhilePrestige()));
        claimButtonLabel.Value = GetText(isFree ? "ClaimButtonFreeText" : "ClaimButtonDefaultText");
        claimButton.Object.SetActive(_shopItemConfig != null);
        var price = _shopItemConfig == null || isFree ? Price.free : Price.Of(_shopItemConfig.resourceType ?? "", _shopItemConfig.GetCurrentResourceCost(null));
        claimButton.price = price with { isOffered = m_bankedPrestige > 0 };
        m_isShownFree = isFree;
        RefreshInfo();
    }

    void RefreshInfo() => infoText.Value = isFree ? $"{GetText("RetirementDialog_Info_Free")}\n\n{DescribeFreeTime()}" : GetText("RetirementDialog_Info");

    static string DescribeFreeTime() =>
        GetText("retire_free_time", "time", TimeUtil.FormatTime(SpellManager.instance.GetSpellTimeRemaining(FREE_CLAIM), 2, true));

    static Belonging.Thing[] GetStaying()
    {
        var resources = ResourceManager.instance;
        return
        [
            new("resource_icon_Premium", "retire_gold", resources.GetResourceAmount(ResourceType.PREMIUM)),
            new("resource_icon_Prestige", "retire_followers", resources.GetResourceAmount(ResourceType.PRESTIGE)),
            new("trophies", "retire_trophies", TrophyManager.instance.GetCurrentTrophyCount("Trophy")),
            new("endorsements", "retire_skills", UserManager.instance.GetUser(GameMode.None)?.endorsements?.Values.Sum() ?? 0),
        ];
    }

    static Belonging.Thing[] GetGoing()
    {
        var upgrades = UserManager.instance.GetUser(GameMode.None)?.upgrades?.Keys.Count(upgrade => !UpgradeManager.instance.IsPermanent(upgrade)) ?? 0;
        return
        [
            new("coin", "retire_money", ResourceManager.instance.GetResourceAmount(ResourceType.POINTS), "$"),
            new("investment_default_1_icon", "retire_lobbies", InvestmentManager.instance.GetAllInvestmentsAmount()),
            new("spell-rocket", "retire_upgrades", upgrades),
            new("plant", "retire_office", CandidateManager.instance.GetCandidateLevel()),
        ];
    }

    static string GetText(string key) => LocalizationManager.instance.GetText(key);

    static string GetText(string key, string name, string value) => LocalizationManager.instance.GetText(key, new() { [name] = value });
}
