namespace Quillfen;

/// <summary>What happens in a row when units are bought, ranks reached, money paid, spells cast and films watched.</summary>
public sealed partial class InvestmentGridItem
{
    /// <summary>Seconds between two handfuls of coins, however fast the money comes.</summary>
    const double MONEY_INTERVAL = 1.5;

    /// <summary>Holds a marker for each spell that works on this lobby.</summary>
    public SceneObject spellEffectsLayout = null!;
    public Template spellEffectMarker = null!;

    /// <summary>Coins that burst at a new rank, and before them the banner that tells what it brings.</summary>
    public SceneObject celebration = null!;
    public SceneObject pfxHolder = null!;
    public Text rankupDescriptionLabel = null!;
    public Animator rankupAnimation = null!;

    /// <summary>While a watched film helps this lobby: what stands behind the name, the colour of the name, and the sprites of the bar then and else.</summary>
    public SceneObject adEffect = null!;
    public SKColor adEffectColor = SKColors.White;
    [Names(NameKind.Sprite)]
    public string[] adEffectFills = [];

    double m_nextMoney;

    public bool adEffectActive { get; private set; }

    public void OnBuyInvestmentClick()
    {
        var owned = lobbies.GetInvestmentAmount(investmentName);
        var rank = lobbies.GetCurrentRank(investmentConfig);
        if (!lobbies.PurchaseInvestment(investmentName, GetPurchaseQuantity(owned < 1)))
            return;
        Trigger(AnimatorParameterNames.PURCHASE);
        if (owned < 1)
            Trigger(AnimatorParameterNames.MILESTONE);
        PulseAmount();
        if (lobbies.GetCurrentRank(investmentConfig) > rank)
            CelebrateRank();
        AudioManager.instance.Play("buy_lobbyist");
        Refresh();
    }

    protected override void OnCreate()
    {
        lobbies.investmentPurchasedCallbacks.Add(OnInvestmentPurchased);
        UpgradeManager.instance.upgradePurchasedCallbacks.Add(OnUpgradePurchased);
        ResourceManager.instance.buyAmountUpdatedCallbacks.Add(OnBuyAmountUpdated);
        GameplayStatManager.instance.statChangedCallbacks.Add(OnStatChanged);
        SpellManager.instance.spellCastedCallbacks.Add(OnSpellCasted);
        SpellManager.instance.spellExpiredCallbacks.Add(OnSpellsExpired);
    }

    protected override void OnDestroy() => celebration.Destroy(); // It may stand in another layer.

    void OnInvestmentPurchased(InvestmentItemConfig investment, int amount)
    {
        if (investment == investmentConfig)
            RefreshAfterPurchaseInvestment();
    }

    void OnBuyAmountUpdated(int amount)
    {
        m_purchaseQuantity = amount;
        m_costLabelTimer = COST_LABEL_INTERVAL;
    }

    void OnStatChanged(string statName)
    {
        if (investmentConfig != null && statName == StatUtil.GetInvestmentCostStatName(investmentName))
            m_costLabelTimer = COST_LABEL_INTERVAL;
    }

    void OnSpellCasted(string spellName, int stacks) => RefreshSpellEffects();

    void OnSpellsExpired(List<string> spellNames) => RefreshSpellEffects();

    void Trigger(string name)
    {
        if (m_spriteAnimator == null)
            return;
        if (name == AnimatorParameterNames.MILESTONE)
            m_spriteAnimator.ResetTrigger(AnimatorParameterNames.PURCHASE); // A new rank is celebrated in place of the purchase.
        m_spriteAnimator.SetTrigger(name);
    }

    void PulseAmount()
    {
        investmentAmountLabel.Object.Scale = Vector2.One;
        investmentAmountLabel.Object.ScaleTo(1.2f, 0.1f).PingPong(2);
    }

    void CelebrateRank()
    {
        UserManager.instance.ModifySavedStat(StatConstants.STAT_RANK_UP_LOBBY, 1, GameMode.None);
        rankupDescriptionLabel.Value = lobbies.GetLocalizedRankUpDescription(investmentConfig);
        BringPfxToFront();
        PFXManager.instance.Play("moneyburst_pfx", pfxHolder);
        PFXManager.instance.Play("moneyburst_pfx_2", pfxHolder);
        rankupAnimation.Play("Rankup animation");
        AudioManager.instance.Play("purchase_upgrade");
        AudioManager.instance.Play("rank_up");
        Trigger(AnimatorParameterNames.MILESTONE);
    }

    /// <summary>Over the rows below, which would hide what falls.</summary>
    void BringPfxToFront()
    {
        if (InvestmentsDialog.instance == null)
            return;
        celebration.SetParent(InvestmentsDialog.instance.pfxLayer);
        celebration.MoveTo(Object.StageRect);
    }

    /// <summary>A cycle is over: its money flies to the counter.</summary>
    void ThrowMoney()
    {
        if (PointsPanel.instance == null || GameTime.RealNow < m_nextMoney || DialogManager.isMainScreenCovered)
            return;
        m_nextMoney = GameTime.RealNow + MONEY_INTERVAL;
        PointsPanel.instance.ReceiveMoney(productionProgressBar.Object, 1);
    }

    void RefreshSpellEffects()
    {
        if (investmentConfig == null)
            return;
        spellEffectsLayout.DestroyChildren();
        foreach (var spell in SpellManager.instance.GetSpellConfigsActivelyTargetingInvestment(investmentConfig))
        {
            var sprites = SpriteManager.instance;
            var marker = spellEffectMarker.Build<IconAndLabelBehaviour>(spellEffectsLayout);
            marker.iconSprite = string.IsNullOrEmpty(spell.group) ? sprites.GetSpellIcon(spell.name) : sprites.GetSpellGroupIcon(spell.group);
        }
    }

    void RefreshAdEffect()
    {
        var isActive = AdManager.instance.IsActiveSuperLobby(investmentName);
        if (isActive == adEffectActive)
            return;
        adEffectActive = isActive;
        adEffect.SetActive(isActive);
        investmentNameLabel.Color = isActive ? adEffectColor : SKColors.White; // White leaves it the colour of its style.
        if (adEffectFills.Length == 2)
            progressBarFillImage.Sprite = adEffectFills[isActive ? 0 : 1];
    }
}
