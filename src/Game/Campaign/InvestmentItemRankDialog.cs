/*
 * Lists the ranks of one lobby with the units each requires, its bonus and a mark on those
 * reached. The dialog empties its layout and builds a row per rank from the template, and each row
 * fills itself from InvestmentManager. Rows are filled once, so a later purchase shows only after
 * another Populate.
 */
using System.Globalization;

namespace Quillfen;

/// <summary>All ranks of a lobby.</summary>
public sealed class InvestmentItemRankDialog : BaseDialog
{
    public Template? gridItem;
    public SceneObject? gridItemLayout;

    public void Populate(InvestmentItemConfig? config)
    {
        if (config == null)
            return;
        SetTitleText(InvestmentManager.instance.GetLocalizedName(config.name));
        if (gridItemLayout == null || gridItem == null)
            return;
        gridItemLayout.DestroyChildren();
        // Ranks count from 1 and the highest is included: a maximum of 3 gives rows 1, 2 and 3.
        for (var rank = 1; rank <= InvestmentManager.instance.GetMaxRank(config); rank++)
            gridItem.Build(gridItemLayout).GetComponent<InvestmentItemRankGridItem>()!.Populate(config, rank);
    }
}

/// <summary>A rank in that list.</summary>
public sealed class InvestmentItemRankGridItem : Component
{
    public Image? investmentIcon;
    public Text? investmentAmount;
    public Text? investmentBonus;
    public SceneObject? completedCheckmark;

    public void Populate(InvestmentItemConfig config, int rank)
    {
        var lobbies = InvestmentManager.instance;
        var required = lobbies.GetRequiredAmountForRank(config, rank);
        if (this.Has(investmentIcon))
            investmentIcon.Sprite = SpriteManager.instance.GetInvestmentIcon(config.name);
        if (this.Has(investmentAmount))
            investmentAmount.Value = required.ToString("#,###,##0", CultureInfo.InvariantCulture);
        if (this.Has(investmentBonus))
            investmentBonus.Value = lobbies.GetLocalizedRankDescription(config, rank);
        // Reaching the requirement exactly is enough: of 25 required, 24 owned hides the mark and
        // 25 shows it.
        if (this.Has(completedCheckmark))
            completedCheckmark.SetActive(lobbies.GetInvestmentAmount(config.name) >= required);
    }
}
