namespace Quillfen;

/// <summary>A rank in that list: reached, the next one, or one for later.</summary>
public sealed class InvestmentItemRankGridItem : Component
{
    public Image investmentIcon = null!;
    public Text investmentAmount = null!;
    public Text investmentBonus = null!;
    public SceneObject completedCheckmark = null!;

    /// <summary>Its number, or how many are missing to the next one.</summary>
    public Text rankLabel = null!;

    /// <summary>What the next rank lies on.</summary>
    public SceneObject nextMark = null!;

    public void Populate(InvestmentItemConfig config, int rank)
    {
        var lobbies = InvestmentManager.instance;
        var required = lobbies.GetRequiredAmountForRank(config, rank);
        var missing = required - lobbies.GetInvestmentAmount(config.name);
        var isNext = rank == lobbies.GetCurrentRank(config) + 1;
        investmentIcon.Sprite = SpriteManager.instance.GetInvestmentIcon(config.name);
        investmentIcon.Greyed = missing > 0 && !isNext;
        investmentAmount.Value = StringUtil.AddCommasAtThousands(required);
        investmentBonus.Value = lobbies.GetLocalizedRankDescription(config, rank);
        rankLabel.Value = LocalizationManager.instance.GetText(isNext ? "investment_rank_to_go" : "investment_rank_number", new()
        {
            ["rank"] = StringUtil.AddCommasAtThousands(rank),
            ["count"] = StringUtil.AddCommasAtThousands(missing),
        });
        completedCheckmark.SetActive(missing <= 0);
        nextMark.SetActive(isNext);
    }
}
