using System.Globalization;

namespace Quillfen;

/// <summary>
/// The row of a lobby: who works there, what it brings and how soon, how far the next rank is, and the button that buys more.
/// It follows the lobby frame by frame; the labels that have to be read change less often. What it does when money moves is in InvestmentGridItem.Events.cs.
/// </summary>
public sealed partial class InvestmentGridItem : Component
{
    public const float PRODUCTION_LABEL_INTERVAL = 0.5f;
    public const float COST_LABEL_INTERVAL = 0.25f;
    public const float IDLE_FIDGET_INTERVAL = 2;
    public const float IDLE_FIDGET_ROLL = 0.2f;
    public const float AD_EFFECT_INTERVAL = 1;

    /// <summary>A cycle that comes round faster can't be followed: the bar stays full and the income is shown per second.</summary>
    const float SHORTEST_SHOWN_CYCLE = InvestmentBonusStat.MIN_TICK_THRESHOLD;

    /// <summary>The rows change together, so many times a second, and a bar by a unit of the stage at least: more would be painted for nothing.</summary>
    const int FRAMES = 30;
    const float LEAST_PROGRESS = 1 / 231f;

    /// <summary>Behind a dialog nobody reads them, and the dialog has to be painted again with them.</summary>
    const int FRAMES_BEHIND_DIALOG = 10;

    /// <summary>Tints of the background with and without units.</summary>
    public SKColor backgroundColorEnabled = SKColors.White;
    public SKColor backgroundColorDisabled = SKColors.White;
    public Image investmentBackgroundImage = null!;
    public SceneObject investmentSpriteContainer = null!;
    public Text investmentNameLabel = null!;
    public ProgressBar productionProgressBar = null!;
    public Text productionProgressBarLabel = null!;
    public Image progressBarFillImage = null!;
    public Animator progressBarAnimator = null!;
    public Text investmentTimerLabel = null!;
    public ProgressBar rankProgressBar = null!;
    public Text rankProgressBarLabel = null!;
    public Text nextRankLabel = null!;
    public Text investmentAmountLabel = null!;
    public Button buyButton = null!;
    public Text investmentCostLabel = null!;

    /// <summary>
    /// Sprites of the button and styles of its text, for when it can be pressed and when not: while the list scrolls, greying them out would take as long as
    /// all the rest.
    /// </summary>
    [Names(NameKind.Sprite)]
    public string[] buyButtonFaces = [];
    [Names(NameKind.TextStyle)]
    public string[] costLabelStyles = [];

    /// <summary>Lies over a lobby that is still shut.</summary>
    public Template lockedLobby = null!;

    /// <summary>Blocks buying, for tutorials.</summary>
    public bool isPurchaseLocked;

    /// <summary>So many units are asked for by a tutorial, and counted in place of those to the next rank; 0 for none.</summary>
    public int goal;

    /// <summary>Shows the income per second also for cycles that can be followed.</summary>
    public bool forceShowPerSec;

    readonly Dictionary<string, string> m_cachedTimerReplacements = [];
    readonly Dictionary<string, string> m_cachedProductionReplacements = [];
    readonly Dictionary<string, string> m_cachedBuyCostReplacements = [];
    Animator? m_spriteAnimator;
    int m_purchaseQuantity;
    float m_productionLabelTimer;
    float m_costLabelTimer;
    float m_idleFidgetTimer;
    float m_adEffectTimer;
    double m_shownTime;
    (float speed, double seconds) m_shownTimer;
    LockedLobby? m_lock;

    public InvestmentItemConfig investmentConfig { get; private set; } = null!;

    static InvestmentManager lobbies => InvestmentManager.instance;

    static bool isBehindDialog => DialogManager.instance.HasActiveDialog();

    string investmentName => investmentConfig.name;

    /// <summary>Takes over a lobby.</summary>
    public void Populate(InvestmentItemConfig newInvestmentConfig)
    {
        investmentConfig = newInvestmentConfig;
        m_purchaseQuantity = ResourceManager.instance.buyAmount;
        investmentNameLabel.Value = lobbies.GetLocalizedName(investmentName).ToUpperInvariant();
        investmentBackgroundImage.Sprite = SpriteManager.instance.GetInvestmentBackground(investmentName);
        PlaceSprite();
        RefreshSpellEffects();
        RefreshAfterPurchaseInvestment();
        Refresh();
    }

    /// <summary>Also while the row is out of view, where its button isn't kept up to date.</summary>
    public bool IsBuyButtonInteractable()
    {
        var owned = lobbies.GetInvestmentAmount(investmentName);
        return CanPurchase(owned, lobbies.GetInvestmentPurchaseCost(investmentName, GetPurchaseQuantity(owned < 1)));
    }

    /// <summary>Units that the button buys now, by the player's choice in the top bar.</summary>
    public int GetPurchaseQuantity(bool isFirstPurchase)
    {
        var room = lobbies.maxInvestmentAmount - lobbies.GetInvestmentAmount(investmentName);
        return m_purchaseQuantity switch
        {
            ResourceManager.BUY_UNTIL_RANK_UP when isFirstPurchase => 1,
            ResourceManager.BUY_UNTIL_RANK_UP => Math.Max(1, Math.Min(room, lobbies.GetNecessaryPurchasableInvestmentAmountToRankUp(investmentName))),
            ResourceManager.BUY_MAX => Math.Max(1, lobbies.GetMaxPurchasableInvestmentAmount(investmentName)),
            _ => Math.Min(m_purchaseQuantity, room),
        };
    }

    /// <summary>Shows what the player owns now, whoever bought it.</summary>
    public void RefreshAfterPurchaseInvestment()
    {
        var owned = lobbies.GetInvestmentAmount(investmentName);
        if (m_spriteAnimator != null)
            m_spriteAnimator.SetInteger(AnimatorParameterNames.QUANTITY, owned);
        investmentBackgroundImage.Color = owned < 1 ? backgroundColorDisabled : backgroundColorEnabled;
        RefreshRankAndAmount(owned);
        (m_costLabelTimer, m_productionLabelTimer) = (COST_LABEL_INTERVAL, PRODUCTION_LABEL_INTERVAL);
    }

    protected override void Update()
    {
        m_productionLabelTimer += GameTime.Delta;
        m_costLabelTimer += GameTime.Delta;
        m_idleFidgetTimer += GameTime.Delta;
        m_adEffectTimer += GameTime.Delta;
        if (investmentConfig == null || !GameManager.IsReady() || !investmentBackgroundImage.IsSeen)
            return;
        CheerUpgrade();
        if (Cadence.IsDue(isBehindDialog ? FRAMES_BEHIND_DIALOG : FRAMES))
            Refresh();
    }

    static bool IsDue(ref float timer, float interval)
    {
        if (timer < interval)
            return false;
        timer = 0;
        return true;
    }

    void PlaceSprite()
    {
        investmentSpriteContainer.DestroyChildren();
        var sprite = TemplateManager.instance.GetInvestmentSprite(investmentName)?.Build(investmentSpriteContainer);
        m_spriteAnimator = sprite?.GetComponent<Animator>();
        if (m_spriteAnimator != null)
            m_spriteAnimator.Enabled = !QualitySettingsHelper.IsLowEndDevice();
    }

    void Refresh()
    {
        var owned = lobbies.GetInvestmentAmount(investmentName);
        var quantity = GetPurchaseQuantity(owned < 1);
        var price = lobbies.GetInvestmentPurchaseCost(investmentName, quantity);
        var canPurchase = CanPurchase(owned, price);
        RefreshSprite(canPurchase);
        RefreshProduction(owned);
        RefreshCost(owned, quantity, price);
        RefreshBuyButton(canPurchase);
        RefreshLock(isPurchaseLocked && owned < 1);
        UIUtil.SetNotificationDotVisibility(buyButton.Object, canPurchase && owned < 1); // The tab has a dot for it, too.
        if (IsDue(ref m_adEffectTimer, AD_EFFECT_INTERVAL))
            RefreshAdEffect();
    }

    bool CanPurchase(int owned, BigInteger price) => !isPurchaseLocked && owned < lobbies.maxInvestmentAmount && !IsAtTopRank()
        && ResourceManager.instance.HasResourceAmount(ResourceType.POINTS, price);

    /// <summary>There is no next rank to buy up to.</summary>
    bool IsAtTopRank() => m_purchaseQuantity == ResourceManager.BUY_UNTIL_RANK_UP && lobbies.GetNecessaryPurchasableInvestmentAmountToRankUp(investmentName) < 1;

    void RefreshSprite(bool canPurchase)
    {
        if (m_spriteAnimator == null)
            return;
        m_spriteAnimator.SetBool(AnimatorParameterNames.PURCHASABLE, canPurchase);
        if (!isBehindDialog && IsDue(ref m_idleFidgetTimer, IDLE_FIDGET_INTERVAL) && Random.Shared.NextSingle() <= IDLE_FIDGET_ROLL)
            m_spriteAnimator.SetTrigger(AnimatorParameterNames.IDLE);
    }

    void RefreshProduction(int owned)
    {
        var interval = lobbies.GetProductionInterval(investmentConfig);
        var time = lobbies.GetInvestmentProductionTime(investmentName);
        var showPerSecond = interval < SHORTEST_SHOWN_CYCLE;
        ShowProgress(showPerSecond ? 1 : interval * 1000, showPerSecond ? 1 : (float)time * 1000);
        progressBarAnimator.SetBool(AnimatorParameterNames.SHOW_PER_SECOND, showPerSecond);
        if (IsDue(ref m_productionLabelTimer, PRODUCTION_LABEL_INTERVAL))
            productionProgressBarLabel.Value = DescribeProduction(owned, showPerSecond);
        RefreshTimer(showPerSecond ? null : Math.Max(0, interval - time)); // A new rank can end a cycle early.
        if (time < m_shownTime && !showPerSecond)
            ThrowMoney();
        m_shownTime = time;
    }

    void ShowProgress(float max, float value)
    {
        productionProgressBar.Max = max;
        if (value < productionProgressBar.Value || value - productionProgressBar.Value >= max * LEAST_PROGRESS)
            productionProgressBar.Value = value;
    }

    string DescribeProduction(int owned, bool onlyPerSecond)
    {
        if (lobbies.GetBonusStat(investmentName) is not { } income)
            return "";
        if (owned < 1)
            return "$" + BigIntegerUtil.Abbreviate(investmentConfig.bonus);
        var perSecond = "";
        if (onlyPerSecond || forceShowPerSec || EffectManager.instance.HasEffectByType(nameof(InvestmentDisplayPerSecondEffect)))
        {
            m_cachedProductionReplacements["production"] = BigIntegerUtil.Abbreviate(income.perSecStatValue);
            perSecond = LocalizationManager.instance.GetText("investment_production", m_cachedProductionReplacements);
        }
        if (onlyPerSecond)
            return perSecond;
        var perCycle = "$" + BigIntegerUtil.Abbreviate(income.statValue);
        return perSecond == "" ? perCycle : perCycle + " <size=25>(" + perSecond + ")</size>";
    }

    /// <summary>How soon the next money comes, after how many times as fast the lobby works at the moment.</summary>
    void RefreshTimer(double? remaining)
    {
        // Tenths at the end, whole seconds before: the text is only made when it changes.
        var speed = lobbies.GetSpeedMultiplier(investmentName);
        var seconds = remaining is not { } left ? -1 : left > 10 ? Math.Floor(left) : Math.Round(left, 1);
        if (m_shownTimer == (speed, seconds))
            return;
        m_shownTimer = (speed, seconds);
        var text = "";
        if (speed != 1)
        {
            m_cachedTimerReplacements["speed"] = speed.ToString("#,##0.##", CultureInfo.InvariantCulture);
            text = LocalizationManager.instance.GetText("investment_speed_boost_info", m_cachedTimerReplacements);
        }
        if (remaining != null)
        {
            text += text == "" ? "" : " ";
            text += remaining > 10 ? TimeUtil.FormatTime((int)seconds, 2, true) : seconds.ToString("0.0", CultureInfo.InvariantCulture) + "s";
        }
        investmentTimerLabel.Value = text;
    }

    void RefreshCost(int owned, int quantity, BigInteger price)
    {
        if (!IsDue(ref m_costLabelTimer, COST_LABEL_INTERVAL))
            return;
        m_cachedBuyCostReplacements["cost"] = BigIntegerUtil.Abbreviate(price);
        m_cachedBuyCostReplacements["amount"] = quantity.ToString(CultureInfo.InvariantCulture);
        var key = isPurchaseLocked ? "investment_locked" : owned < lobbies.maxInvestmentAmount ? "investment_cost" : "investment_max";
        investmentCostLabel.Value = LocalizationManager.instance.GetText(key, m_cachedBuyCostReplacements);
    }

    void RefreshBuyButton(bool canPurchase)
    {
        buyButton.Interactable = canPurchase;
        var look = canPurchase ? 0 : 1;
        if (buyButton.Target != null && buyButtonFaces.Length == 2)
            buyButton.Target.Sprite = buyButtonFaces[look];
        if (costLabelStyles.Length == 2)
            investmentCostLabel.Style = costLabelStyles[look];
    }

    void RefreshLock(bool isShut)
    {
        if (isShut == (m_lock != null))
            return;
        if (isShut)
        {
            m_lock = lockedLobby.Build<LockedLobby>(Object);
            m_lock.Populate(investmentName);
            return;
        }
        m_lock!.Object.Destroy();
        m_lock = null;
    }

    void RefreshRankAndAmount(int owned)
    {
        investmentAmountLabel.Value = owned.ToString(CultureInfo.InvariantCulture);
        if (goal > 0)
        {
            ShowGoal(owned);
            return;
        }
        var rank = lobbies.GetCurrentRank(investmentConfig);
        nextRankLabel.Value = lobbies.GetLocalizedNextRankDescription(investmentConfig);
        rankProgressBar.Label = rankProgressBarLabel;
        rankProgressBar.Formatter = _ => "RANK " + rank.ToString(CultureInfo.InvariantCulture);
        var isTop = rank >= lobbies.GetMaxRank(investmentConfig);
        var reached = lobbies.GetRequiredAmountForRank(investmentConfig, rank);
        rankProgressBar.Object.SetActive(owned > 0);
        rankProgressBar.Max = isTop ? reached : lobbies.GetRequiredAmountForRank(investmentConfig, rank + 1) - reached;
        rankProgressBar.GlideTo(isTop ? owned : owned - reached);
        rankProgressBar.Refresh(); // The next rank can be as far as the last one was.
    }

    void ShowGoal(int owned)
    {
        nextRankLabel.Value = LocalizationManager.instance.GetText("investment_goal", new() { ["amount"] = $"{owned}", ["goal"] = $"{goal}" });
        rankProgressBar.Formatter = _ => "";
        rankProgressBar.Object.SetActive(true);
        rankProgressBar.Max = goal;
        rankProgressBar.GlideTo(owned);
    }
}
