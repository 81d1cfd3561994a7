using System.Text.RegularExpressions;

namespace Quillfen;

/// <summary>The row of an upgrade: what it does, what it costs, and how near that is.</summary>
public sealed partial class UpgradeGridItem : PurchasableGridItem
{
    /// <summary>Longer waits aren't shown.</summary>
    const int LONGEST_WAIT = 99 * TimeHelper.DAY;

    public Image subIcon = null!;
    public Text titleLabel = null!;
    public Text descriptionLabel = null!;
    public PriceButton buyButton = null!;

    /// <summary>The night behind a secret upgrade, and the tag on it.</summary>
    public SceneObject secretUpgradeContainer = null!;
    public SceneObject secretTag = null!;

    /// <summary>How much of the price there is, and when there will be all of it.</summary>
    public SceneObject reachContainer = null!;
    public ProgressBar reachBar = null!;
    public Text reachLabel = null!;

    /// <summary>Styles of the title and the waiting time, colours of the description and its numbers, on paper and at night.</summary>
    [Names(NameKind.TextStyle)]
    public string[] titleStyles = [];
    [Names(NameKind.TextStyle)]
    public string[] reachStyles = [];
    public SKColor[] descriptionColors = [];
    public string[] numberColors = [];

    string costType = ResourceType.POINTS;
    BigInteger costAmount;

    public UpgradeItemConfig upgradeConfig { get; private set; } = null!;

    public override string GetUniqueName() => "UpgradeGridItem_" + upgradeConfig.name;

    public override BigInteger GetCostAmount() => costAmount;

    public override string GetCostType() => costType;

    public void Populate(UpgradeItemConfig newUpgradeConfig)
    {
        upgradeConfig = newUpgradeConfig;
        (costType, costAmount) = upgradeConfig.GetMainCost();
        iconSprite = SpriteManager.instance.GetUpgradeIcon(upgradeConfig.name);
        subIcon.Sprite = SpriteManager.instance.GetUpgradeSubIcon(upgradeConfig.name);
        subIcon.Object.SetActive(subIcon.Sprite != "");
        titleLabel.Value = GetTitle().ToUpperInvariant();
        Dress(upgradeConfig.secret);
        RefreshCost();
        RefreshReach();
    }

    /// <summary>What it does, in the words of its effect.</summary>
    public string GetDescriptionText() =>
        BaseEffect.CreateEffect(upgradeConfig.effectType, upgradeConfig.effectOptions, "", 0)?.GetLocalizedDescription() ?? "";

    /// <summary>The button follows what the player has by itself.</summary>
    public void RefreshCost() => buyButton.price = (costAmount.IsZero ? Price.free : Price.Of(costType, costAmount)) with
    {
        isOffered = true,
        isCovered = () => ResourceManager.instance.HasResourceAmounts(upgradeConfig.adjustedCost),
        isPaidWith = resource => upgradeConfig.adjustedCost?.ContainsKey(resource) == true,
    };

    public void OnScientificNotationChanged() => RefreshCost();

    /// <summary>Money comes in by itself, so there is a time by which it will be enough.</summary>
    public void RefreshReach()
    {
        var missing = costAmount - ResourceManager.instance.GetResourceAmount(costType);
        reachContainer.SetActive(missing > 0 && costType == ResourceType.POINTS);
        if (!reachContainer.ActiveSelf)
            return;
        reachBar.Max = 100;
        reachBar.Value = 100 - BigIntegerUtil.CalculatePercent(missing, costAmount, 2);
        var income = IdleManager.instance.incomePerSecond;
        var seconds = income > 0 ? missing / income : LONGEST_WAIT;
        reachLabel.Value = seconds < LONGEST_WAIT ? TimeUtil.FormatTime(BigInteger.ToInt32(seconds) + 1, 1, true) : "";
    }

    /// <summary>Money is spent at once, anything rarer after a question.</summary>
    public void OnClick()
    {
        if (costType == ResourceType.POINTS)
        {
            PurchaseUpgrade();
            return;
        }
        var (texts, price) = (LocalizationManager.instance, BigIntegerUtil.Abbreviate(costAmount));
        DialogHelper.DisplayFancyConfirm(new()
        {
            messageText = texts.GetPrefixedText(upgradeConfig.permanent ? "PurchasePermanentUpgrade" : "PurchaseUpgrade", LocalizationPrefix.CONFIRM_MESSAGE, new()
            {
                ["upgradeName"] = GetTitle(),
                ["resourceType"] = texts.GetResourceName(costType, costAmount > 1),
                ["resourceCost"] = price,
            }),
            acceptButtonBackgroundSprite = SpriteManager.instance.GetPremiumPurchaseShopButtonSprite(),
            acceptButtonIconSprite = SpriteManager.instance.GetPriceIcon(costType),
            acceptButtonText = price,
            acceptButtonCallback = PurchaseUpgrade,
        }, ZararOdaState.Neutral_Idle);
    }

    /// <summary>The page takes the row away.</summary>
    public void PurchaseUpgrade() => UpgradeManager.instance.PurchaseUpgrade(upgradeConfig.name);

    string GetTitle() => LocalizationManager.instance.GetText("upgrade_title_" + upgradeConfig.name);

    void Dress(bool isSecret)
    {
        secretUpgradeContainer.SetActive(isSecret);
        secretTag.SetActive(isSecret);
        var look = isSecret ? 1 : 0;
        titleLabel.Style = titleStyles[look];
        reachLabel.Style = reachStyles[look];
        descriptionLabel.Color = descriptionColors[look];
        descriptionLabel.Value = Numbers().Replace(GetDescriptionText(), $"<color={numberColors[look]}>$0</color>");
    }

    [GeneratedRegex(@"\bx\d[\d.,]*|[+-]\d[\d.,]*%")]
    private static partial Regex Numbers();
}
