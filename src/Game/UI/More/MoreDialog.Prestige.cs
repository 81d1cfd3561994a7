/*
 * Fills in the retirement and ascension parts of the page and opens their dialogs. Once the game
 * is ready, Update calls RefreshRetirement and RefreshAscension about once a second, and each
 * reads its managers anew, so no amounts are kept here between calls. The click handlers only
 * stack a dialog and offer its tutorial; they neither retire nor ascend. Amounts stay BigInteger
 * until they are abbreviated for a text.
 */
using System.Globalization;

namespace Quillfen;

/// <summary>The two ways out of a campaign, and what each would bring.</summary>
public sealed partial class MoreDialog
{
    public Text m_prestigeCount = null!;
    public Text m_prestigeBonus = null!;
    public Text m_prestigePerBonus = null!;
    public Text m_retireBonus = null!;
    public Button m_retireButton = null!;

    /// <summary>Whether the button invites or only allows.</summary>
    public Text retireLabel = null!;
    public SceneObject m_ascensionContainer = null!;
    public Text m_ascendInfo = null!;
    public Button m_ascendButton = null!;

    public void OnRetireButtonClick()
    {
        DialogManager.instance.StackDialog<RetirementDialog>();
        TutorialManager.instance.TryTriggerTutorial(TutorialName.RETIREMENT);
    }

    public void OnAscendButtonClick()
    {
        DialogManager.instance.StackDialog<AscensionDialog>();
        TutorialManager.instance.TryTriggerTutorial(TutorialName.ASCENSION);
    }

    /// <summary>
    /// Prestige already held and prestige waiting in the bank are kept apart: the first gives the
    /// count and the current bonus, the second decides what the button's text promises.
    /// </summary>
    void RefreshRetirement()
    {
        var held = ResourceManager.instance.GetResourceAmount(ResourceType.PRESTIGE);
        var banked = RetirementManager.instance.GetPrestigeInBank();
        var minimum = RetirementManager.instance.GetPrestigeRedDotMinium();
        var bonus = GetBonus(held);
        // Whoever holds prestige may retire even with an empty bank; the minimum binds only those
        // who hold none. With a minimum of 10, holding 0 and banking 4 keeps the button off, while
        // holding 1 and banking 0 turns it on.
        var mayRetire = RetirementManager.instance.initialized && (held != 0 || banked >= minimum);
        m_prestigeCount.Value = GetUpperText("PrestigeCount", "prestige", BigIntegerUtil.Abbreviate(held));
        m_prestigeBonus.Value = GetUpperText("PrestigeBonus", "bonus", BigIntegerUtil.Abbreviate(bonus));
        // GetBonus divides whole numbers, so a share below one percent becomes 0 and hides the
        // line too.
        m_prestigeBonus.Object.SetActive(bonus > 0);
        m_prestigePerBonus.Value = GetUpperText("PrestigePerBonus", "bonus", DescribeBonusPerFollower());
        m_retireBonus.Value = mayRetire ? DescribeRetirement(banked) : DescribeWayToRetirement(banked, minimum);
        m_retireButton.Interactable = mayRetire;
        // Decides only colour and wording; whether the button can be pressed hangs on mayRetire
        // above.
        var isWorthwhile = RetirementManager.instance.ShowRetireRedDot();
        m_retireButton.Object.GetOrCreateComponent<Image>().Sprite = isWorthwhile ? "button-green" : "button-blue";
        retireLabel.Value = isWorthwhile ? GetText("more_retire_now", new() { ["bonus"] = RetirementManager.instance.GetBankBonus().ToString() }) : GetText("more_retire");
        retireLabel.Style = isWorthwhile ? "button" : "button-blue";
    }

    void RefreshAscension()
    {
        var ascension = AscensionManager.instance;
        m_ascensionContainer.SetActive(ascension.IsEnabled());
        // While ascension is disabled its text and button keep their old values, which nobody
        // sees.
        if (!m_ascensionContainer.ActiveSelf)
            return;
        var mayAscend = ascension.CanAscend();
        m_ascendInfo.Value = mayAscend
            ? GetText("AscendInfo_Eligible")
            : GetText("AscendInfo_Ineligible", new() { ["requiredLevel"] = StringUtil.AddCommasAtThousands(ascension.GetRequiredMaxProgressionLevelToAscend()) });
        m_ascendButton.Interactable = mayAscend;
    }

    /// <summary>By how many percent so many followers raise the income.</summary>
    static BigInteger GetBonus(BigInteger followers) =>
        followers * GameplayStatManager.instance.GetGameplayStatValue(StatConstants.STAT_INVESTMENT_BONUS_FROM_PRESTIGE_PERCENT) * 100
            / GameManager.GetDefaultGameStatDenominator();

    /// <summary>"1.8": after some time each brings more than one percent.</summary>
    static string DescribeBonusPerFollower() => BigIntegerUtil.CalculatePercent(
        GameplayStatManager.instance.GetGameplayStatValue(StatConstants.STAT_INVESTMENT_BONUS_FROM_PRESTIGE_PERCENT),
        GameManager.GetDefaultGameStatDenominator(), 1).ToString(CultureInfo.InvariantCulture);

    /// <summary>
    /// The bonus is that of the banked prestige alone, without what is already held.
    /// </summary>
    static string DescribeRetirement(BigInteger banked) => GetText("RetireBonus", new()
    {
        ["prestige"] = BigIntegerUtil.Abbreviate(banked),
        ["bonus"] = BigIntegerUtil.Abbreviate(GetBonus(banked)),
        ["points"] = EndorsementManager.instance.potentialPoints.ToString(CultureInfo.InvariantCulture),
    });

    /// <summary>
    /// With an empty bank the text tells the progress left to the first follower and the whole
    /// minimum; after that, what is banked and what is still lacking. A minimum of 10 with 4 banked
    /// gives 4 and 6.
    /// </summary>
    static string DescribeWayToRetirement(BigInteger banked, BigInteger minimum) => banked == 0
        ? GetText("PrestigeFirstFollower", new()
        {
            ["progressLeft"] = BigIntegerUtil.Abbreviate(RetirementManager.instance.GetProgressToFirstPrestige()),
            ["required"] = BigIntegerUtil.Abbreviate(minimum),
        })
        : GetText("PrestigeFirstRetirement", new() { ["progress"] = BigIntegerUtil.Abbreviate(banked), ["required"] = BigIntegerUtil.Abbreviate(minimum - banked) });

    /// <summary>The amount itself keeps its letters: a quadrillion is 1Qa.</summary>
    static string GetUpperText(string key, string name, string amount) => GetText(key, new() { [name] = "#" }).ToUpperInvariant().Replace("#", amount);
}
