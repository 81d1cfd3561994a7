/*
 * Lists the unlocked lobbies, each with its rank, a bar and the text for its next rank. Populate
 * hands each config to a row, which fills itself from the InvestmentManager and keeps the config
 * so that its button can open the InvestmentItemRankDialog for that lobby.
 */
using System.Globalization;

namespace Quillfen;

/// <summary>How far each lobby has come, and what its next rank brings.</summary>
public sealed class InvestmentRankDialog : BaseDialog
{
    public CellList gridItems = null!;

    public void Populate() => gridItems.Fill(InvestmentManager.instance.GetUnlockedInvestmentConfigs(),
        (InvestmentRankGridItem row, InvestmentItemConfig lobby) => row.Populate(lobby));
}

/// <summary>A lobby in that list.</summary>
public sealed class InvestmentRankGridItem : Component
{
    public Image investmentIcon = null!;
    public Text investmentName = null!;
    public Text investmentDesc = null!;
    public Text investmentRank = null!;
    public ProgressBar rankBar = null!;

    /// <summary>
    /// Replaced by each Populate, so a row that is filled again opens the lobby it now shows. While
    /// it is null, the dialog opened by OnShowMoreClick returns from Populate without filling
    /// anything.
    /// </summary>
    InvestmentItemConfig? m_config;

    public void Populate(InvestmentItemConfig config)
    {
        var lobbies = InvestmentManager.instance;
        m_config = config;
        investmentIcon.Sprite = SpriteManager.instance.GetInvestmentIcon(config.name);
        investmentName.Value = lobbies.GetLocalizedName(config.name);
        investmentDesc.Value = lobbies.GetLocalizedNextRankDescription(config);
        (rankBar.Max, rankBar.Value) = (lobbies.GetMaxRank(config), lobbies.GetCurrentRank(config));
        investmentRank.Value = string.Create(CultureInfo.InvariantCulture, $"{lobbies.GetCurrentRank(config)} / {lobbies.GetMaxRank(config)}");
    }

    public void OnShowMoreClick() => DialogHelper.Open<InvestmentItemRankDialog>(dialog => dialog.Populate(m_config));
}
