namespace Quillfen;

/// <summary>All ranks of a lobby.</summary>
public sealed class InvestmentItemRankDialog : BaseDialog
{
    public CellList gridItems = null!;

    public void Populate(InvestmentItemConfig? config)
    {
        if (config == null)
            return;
        SetTitleText(InvestmentManager.instance.GetLocalizedName(config.name));
        gridItems.Fill(Enumerable.Range(1, InvestmentManager.instance.GetMaxRank(config)), (InvestmentItemRankGridItem row, int rank) => row.Populate(config, rank));
    }
}

/// <summary>A rank in that list.</summary>
public sealed class InvestmentItemRankGridItem : Component
{
    public Image investmentIcon = null!;
    public Text investmentAmount = null!;
    public Text investmentBonus = null!;
    public SceneObject completedCheckmark = null!;

    public void Populate(InvestmentItemConfig config, int rank)
    {
        var lobbies = InvestmentManager.instance;
        var required = lobbies.GetRequiredAmountForRank(config, rank);
        investmentIcon.Sprite = SpriteManager.instance.GetInvestmentIcon(config.name);
        investmentAmount.Value = StringUtil.AddCommasAtThousands(required);
        investmentBonus.Value = lobbies.GetLocalizedRankDescription(config, rank);
        completedCheckmark.SetActive(lobbies.GetInvestmentAmount(config.name) >= required);
    }
}
