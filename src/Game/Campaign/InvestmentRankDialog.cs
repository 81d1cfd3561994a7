/*
 * Shows a row for each unlocked lobby, with its current rank out of the highest and what the next
 * one brings. Populate builds the rows anew from the template, and each row remembers its config.
 * OnShowMoreClick passes that config on to an InvestmentItemRankDialog, which lists all ranks of
 * the lobby.
 */
using System.Globalization;

namespace Quillfen;

/// <summary>How far each lobby has come, and what its next rank brings.</summary>
public sealed class InvestmentRankDialog : BaseDialog
{
    public Template? gridItem;
    public SceneObject? gridItemLayout;

    public void Populate()
    {
        if (gridItemLayout == null || gridItem == null)
            return;
        // Rows of an earlier call go first, or each lobby would be listed twice.
        gridItemLayout.DestroyChildren();
        foreach (var investment in InvestmentManager.instance.GetUnlockedInvestmentConfigs())
            gridItem.Build(gridItemLayout).GetComponent<InvestmentRankGridItem>()!.Populate(investment);
    }
}

/// <summary>A lobby in that list.</summary>
public sealed class InvestmentRankGridItem : Component
{
    public Image? investmentIcon;
    public Text? investmentName;
    public Text? investmentDesc;
    public Text? investmentRank;

    /// <summary>
    /// Null until Populate has run; InvestmentItemRankDialog.Populate returns at once on null.
    /// </summary>
    InvestmentItemConfig? m_config;

    public void Populate(InvestmentItemConfig config)
    {
        var lobbies = InvestmentManager.instance;
        m_config = config;
        if (this.Has(investmentIcon))
            investmentIcon.Sprite = SpriteManager.instance.GetInvestmentIcon(config.name);
        if (this.Has(investmentName))
            investmentName.Value = lobbies.GetLocalizedName(config.name);
        if (this.Has(investmentDesc))
            investmentDesc.Value = lobbies.GetLocalizedNextRankDescription(config);
        // Rank 2 of 5 reads "2 / 5".
        if (this.Has(investmentRank))
            investmentRank.Value = string.Create(CultureInfo.InvariantCulture, $"{lobbies.GetCurrentRank(config)} / {lobbies.GetMaxRank(config)}");
    }

    public void OnShowMoreClick()
    {
        var dialog = DialogManager.instance.StackDialog<InvestmentItemRankDialog>();
        // If no dialog was opened, the click does nothing more.
        if (dialog != null)
            dialog.Populate(m_config);
    }
}
