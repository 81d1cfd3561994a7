/*
 * Shows what a retirement brings and costs, and offers two ways to the banked followers: ending
 * the campaign, or claiming them through a shop item. Populate reads that item and the bank into
 * fields, which the texts, buttons and crowd then draw on, so it has to run before the clicks mean
 * anything; OnStart calls it. Update makes the crowd fidget and redraws whatever depends on the
 * claim being free, since that can change while the dialog is open. Both clicks close the dialog
 * first; a claim goes on in OnPurchaseComplete.
 */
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

    /// <summary>Whoever looks in a few times a day is as far as before three hours after a retirement.</summary>
    const int LONG_WAIT = 3 * 3600;
    /// <summary>
    /// Upper limit for the wait that is shown. It is applied before the BigInteger is narrowed to
    /// an int, so that a huge wait still fits.
    /// </summary>
    const int LONGEST_WAIT = 99 * TimeHelper.DAY;

    public Text infoText = null!;
    public SceneObject followerAnimWrapper = null!;
    public Template followerAnimPrefab = null!;
    public Text bonusText = null!;
    public SKColor defaultColor = SKColors.White;
    public SKColor noNewFollowersColor = SKColors.White;

    /// <summary>What stays with the player, and what the next campaign begins without.</summary>
    public CellList staysList = null!;
    public CellList goesList = null!;

    /// <summary>The way out looks like one only when it is worth it.</summary>
    public SceneObject worthwhileButton = null!;
    public Text worthwhileText = null!;
    public SceneObject earlyButton = null!;
    public Text earlyText = null!;
    public PriceButton claimButton = null!;
    public Text claimButtonLabel = null!;

    /// <summary>When the next followers come to who stays; that can be late.</summary>
    public Text claimNote = null!;

    /// <summary>
    /// Null until GatherCrowd has run, a frame after Populate; Update has to check for that.
    /// </summary>
    RetirementCrowd? m_followerAnim;
    readonly Interval m_fidget = new(ANIM_INTERVAL);
    /// <summary>
    /// The bank as it was when Populate ran. RetirementManager goes on computing its own value, so
    /// the two can drift apart while the dialog is open.
    /// </summary>
    BigInteger m_bankedPrestige;
    /// <summary>
    /// Null if the shop doesn't know the item; the claim button is hidden then.
    /// </summary>
    ShopItemConfig? _shopItemConfig;
    /// <summary>
    /// What isFree was when the buttons were last drawn. Update compares the two to notice a
    /// change.
    /// </summary>
    bool m_isShownFree;

    /// <summary>
    /// Asked anew at each use, because the spell can begin or end at any time. Without a shop item
    /// it is false.
    /// </summary>
    bool isFree => _shopItemConfig?.IsFreeViaSpell() == true;

    /// <summary>
    /// The item and the bank come first, since all the later steps read them.
    /// </summary>
    public void Populate()
    {
        _shopItemConfig = ShopManager.instance.GetShopItemConfigByName(BANKED_PRESTIGE);
        m_bankedPrestige = RetirementManager.instance.GetPrestigeInBank();
        StartStep(GatherCrowd());
        bonusText.Value = DescribeBonus();
        bonusText.Color = m_bankedPrestige > 0 ? defaultColor : noNewFollowersColor;
        staysList.Fill(GetStaying(), (Belonging cell, Belonging.Thing thing) => cell.Populate(thing));
        goesList.Fill(GetGoing(), (Belonging cell, Belonging.Thing thing) => cell.Populate(thing));
        PopulateButtons();
    }

    /// <summary>
    /// Retire answers false while another retirement is under way, and then no sound is played.
    /// </summary>
    public void OnResetClick()
    {
        Close();
        if (RetirementManager.instance.Retire())
            AudioManager.instance.Play("elected");
    }

    /// <summary>
    /// Nothing is handed out here; what follows a purchase is done in OnPurchaseComplete, once the
    /// shop reports back.
    /// </summary>
    public void OnClaimClick()
    {
        Close();
        ShopManager.instance.PurchaseShopItem(_shopItemConfig, "PrestigeDialog", OnPurchaseComplete);
    }

    /// <summary>
    /// A purchase that failed leaves the level, the listeners and the save untouched.
    /// </summary>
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
        // A claim counts towards the highest office like a retirement does, though the campaign
        // goes on. It is recorded before the save below, so that the save can include it.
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
        if (m_followerAnim != null && m_fidget.IsOver())
            m_followerAnim.Fidget();
        // The free claim has begun or run out, so label, price and info text no longer fit.
        if (isFree != m_isShownFree)
            PopulateButtons();
        // The info text holds the time that is left, so it is rewritten on each update while the
        // claim is free.
        if (isFree)
            RefreshInfo();
    }

    /// <summary>A frame after all else, which is enough for one.</summary>
    Steps GatherCrowd()
    {
        yield return Wait.Frame;
        m_followerAnim = followerAnimPrefab.Build<RetirementCrowd>(followerAnimWrapper);
        m_followerAnim.Populate(m_bankedPrestige, RetirementManager.instance.GetWorthwhilePrestige());
        m_fidget.End();
    }

    string DescribeBonus()
    {
        if (m_bankedPrestige <= 0)
            return GetText("RetirementDialog_NoFollowers");
        // The share is left out for a player without followers, as there is nothing to divide by.
        // With 200 followers, 50 new ones are 25 percent more.
        var prestige = ResourceManager.instance.GetResourceAmount(ResourceType.PRESTIGE);
        var more = prestige > 0 ? $" (+{BigIntegerUtil.CalculatePercent(m_bankedPrestige, prestige, 2).ToString(CultureInfo.InvariantCulture)}%)" : "";
        // Multiplies before dividing, because whole numbers would lose the fraction. With a stat
        // of 20 over a denominator of 1000, 50 followers give 50 * 20 * 100 / 1000 = 100 percent.
        var bonus = m_bankedPrestige * GameplayStatManager.instance.GetGameplayStatValue(StatConstants.STAT_INVESTMENT_BONUS_FROM_PRESTIGE_PERCENT) * 100
            / GameManager.GetDefaultGameStatDenominator();
        return string.Join('\n',
            GetText("RetirementDialog_NewFollowers", "count", BigIntegerUtil.Abbreviate(m_bankedPrestige)) + more,
            GetText("RetirementDialog_FollowerBonus", "bonus", BigIntegerUtil.Abbreviate(bonus)),
            GetText("RetirementDialog_EndorsementPoints", "points", EndorsementManager.instance.potentialPoints.ToString(CultureInfo.InvariantCulture)));
    }

    /// <summary>
    /// Called by Populate and again by Update when isFree changes, so it must set both states of
    /// whatever it shows or hides.
    /// </summary>
    void PopulateButtons()
    {
        // Exactly one of the two retirement buttons is visible. Either one retires; they differ in
        // look and note.
        var isWorthwhile = RetirementManager.instance.ShowRetireRedDot();
        worthwhileButton.SetActive(isWorthwhile);
        earlyButton.SetActive(!isWorthwhile);
        var bonus = RetirementManager.instance.GetBankBonus().ToString();
        worthwhileText.Value = GetText("retire_now_note", "bonus", bonus);
        earlyText.Value = m_bankedPrestige > 0 ? GetText("retire_early_note", "bonus", bonus) : GetText("retire_early_nobody");
        claimButtonLabel.Value = GetText(isFree ? "ClaimButtonFreeText" : "ClaimButtonDefaultText");
        claimButton.Object.SetActive(_shopItemConfig != null);
        // A missing item also gets the free price, merely to have a value, as its button is
        // hidden.
        var price = _shopItemConfig == null || isFree ? Price.free : Price.Of(_shopItemConfig.resourceType ?? "", _shopItemConfig.GetCurrentResourceCost(null));
        // With an empty bank there is nothing to sell. The expression makes a changed copy, so the
        // shared free price stays as it is.
        claimButton.price = price with { isOffered = m_bankedPrestige > 0 };
        claimNote.Value = DescribeWait();
        claimNote.Object.SetActive(claimNote.Value != "");
        // Without this, Update would redraw the buttons again and again after a change.
        m_isShownFree = isFree;
        RefreshInfo();
    }

    void RefreshInfo()
    {
        // The warning about clothes needs the default mode and at least one piece worn. A free
        // claim takes precedence over it below.
        var wearsClothes = GameManager.instance.gameMode == GameMode.Default && GearSystemManager.instance.Model?.equiped is { Count: > 0 };
        infoText.Value = isFree ? $"{GetText("RetirementDialog_Info_Free")}\n\n{DescribeFreeTime()}"
            : wearsClothes ? $"{GetText("RetirementDialog_Info")} {GetText("retire_undress")}"
            : GetText("RetirementDialog_Info");
    }

    /// <summary>Who keeps the office waits longer for the next followers. Nobody should pay to find that out.</summary>
    string DescribeWait()
    {
        if (m_bankedPrestige <= 0)
            return "";
        // In seconds. Exactly three hours, 10800, still counts as soon; 10801 is late. The choice
        // of text uses the full wait, not the capped one.
        var wait = RetirementManager.instance.GetWaitAfterClaim();
        var time = TimeUtil.FormatTime(wait > LONGEST_WAIT ? LONGEST_WAIT : BigInteger.ToInt32(wait), 2, true);
        return GetText(wait > LONG_WAIT ? "retire_claim_late" : "retire_claim_soon", "time", time);
    }

    static string DescribeFreeTime() =>
        GetText("retire_free_time", "time", TimeUtil.FormatTime(SpellManager.instance.GetSpellTimeRemaining(FREE_CLAIM), 2, true));

    static IEnumerable<Belonging.Thing> GetStaying()
    {
        // Gold and followers must remain the first two entries, because the filter at the end
        // spares them by position. Clothes count as 0 outside the default mode and so drop out.
        var (resources, politicians) = (ResourceManager.instance, PoliticianManager.instance);
        Belonging.Thing[] things =
        [
            new("resource_icon_Premium", "retire_gold", resources.GetResourceAmount(ResourceType.PREMIUM)),
            new("resource_icon_Prestige", "retire_followers", resources.GetResourceAmount(ResourceType.PRESTIGE)),
            new("trophies", "retire_trophies", TrophyManager.instance.GetCurrentTrophyCount("Trophy")),
            new("endorsements", "retire_skills", UserManager.instance.GetUser(GameMode.None)?.endorsements?.Values.Sum() ?? 0),
            new("shop_icon_politicians", "retire_friends", politicians.IsSystemActive() ? politicians.politicians.Count(politician => politician.CheckIfShouldBeEnable()) : 0),
            new("wardrobe", "retire_clothes", GameManager.instance.gameMode == GameMode.Default ? GearSystemManager.instance.Model?.items?.Count ?? 0 : 0),
        ];
        return things.Where((thing, i) => i < 2 || thing.amount > 0); // Gold and followers stay, however few.
    }

    /// <summary>
    /// Unlike the staying things, these are listed even when their amount is 0.
    /// </summary>
    static Belonging.Thing[] GetGoing()
    {
        // Uses the same test by which a retirement drops upgrades, so the number matches what is
        // lost.
        var upgrades = UserManager.instance.GetUser(GameMode.None)?.upgrades?.Keys.Count(upgrade => !UpgradeManager.instance.IsPermanent(upgrade)) ?? 0;
        return
        [
            new("coin", "retire_money", ResourceManager.instance.GetResourceAmount(ResourceType.POINTS), "$"),
            new("investment_default_1_icon", "retire_lobbies", InvestmentManager.instance.GetAllInvestmentsAmount()),
            new("spell-rocket", "retire_upgrades", upgrades),
            new("office-chair", "retire_office", CandidateManager.instance.GetCandidateLevel()),
        ];
    }

    static string GetText(string key) => LocalizationManager.instance.GetText(key);

    static string GetText(string key, string name, string value) => LocalizationManager.instance.GetText(key, new() { [name] = value });
}
