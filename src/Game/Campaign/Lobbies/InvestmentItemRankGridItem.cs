namespace Quillfen;

/// <summary>A rank in that list: reached, the next one, or one for later.</summary>
public sealed class InvestmentItemRankGridItem : Component
{
    public Image investmentIcon = null!;
    public Text investmentAmount = null!;
    public Text investmentBonus = null!;
    public SceneObject completedCheckmark = null!;

    /// <summary>What the next rank lies on.</summary>
    public SceneObject nextMark = null!;

    public void Populate(InvestmentItemConfig config, int rank)
    {
        var lobbies = InvestmentManager.instance;
        var required = lobbies.GetRequiredAmountForRank(config, rank);
        investmentIcon.Sprite = SpriteManager.instance.GetInvestmentIcon(config.name);
        investmentAmount.Value = StringUtil.AddCommasAtThousands(required);
        investmentBonus.Value = lobbies.GetLocalizedRankDescription(config, rank);
        completedCheckmark.SetActive(lobbies.GetInvestmentAmount(config.name) >= required);
        nextMark.SetActive(rank == lobbies.GetCurrentRank(config) + 1);
    }
}
