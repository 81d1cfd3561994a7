using System.Globalization;

namespace Quillfen;

/// <summary>All ranks of a lobby.</summary>
public sealed class InvestmentItemRankDialog : BaseDialog
{
    public Template gridItem = null!;
    public SceneObject gridItemLayout = null!;

    public void Populate(InvestmentItemConfig? config)
    {
        if (config == null)
            return;
        SetTitleText(InvestmentManager.instance.GetLocalizedName(config.name));
        gridItemLayout.DestroyChildren();
        for (var rank = 1; rank <= InvestmentManager.instance.GetMaxRank(config); rank++)
            gridItem.Build<InvestmentItemRankGridItem>(gridItemLayout).Populate(config, rank);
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
        investmentAmount.Value = required.ToString("#,###,##0", CultureInfo.InvariantCulture);
        investmentBonus.Value = lobbies.GetLocalizedRankDescription(config, rank);
        completedCheckmark.SetActive(lobbies.GetInvestmentAmount(config.name) >= required);
    }
}
