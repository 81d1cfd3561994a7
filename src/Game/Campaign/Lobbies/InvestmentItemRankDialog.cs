/*
 * Shows one lobby's way through its ranks as a header, a progress bar and a list with a row for
 * each rank. Populate has to run first: it takes the next rank from the InvestmentManager, keeps
 * it in m_nextRank and fills header and rows. OnOpened then starts a step that reads m_nextRank to
 * scroll the list.
 */
using System.Globalization;

namespace Quillfen;

/// <summary>All ranks of a lobby, whoever works there, and how far it is to the next. The list glides to that one.</summary>
public sealed class InvestmentItemRankDialog : BaseDialog
{
    /// <summary>Ranks behind the next one that show as well.</summary>
    const int LOOKAHEAD = 4;

    public CellList gridItems = null!;

    /// <summary>Where the lobby's picture goes.</summary>
    public SceneObject scene = null!;
    public Text rankLabel = null!;
    public Text nextRankLabel = null!;
    public ProgressBar progressBar = null!;

    int m_nextRank;

    public void Populate(InvestmentItemConfig? config)
    {
        if (config == null)
            return;
        var lobbies = InvestmentManager.instance;
        SetTitleText(lobbies.GetLocalizedName(config.name));
        m_nextRank = lobbies.GetCurrentRank(config) + 1;
        ShowProgress(config, lobbies.GetInvestmentAmount(config.name));
        gridItems.Fill(Enumerable.Range(1, lobbies.GetMaxRank(config)), (InvestmentItemRankGridItem row, int rank) => row.Populate(config, rank));
    }

    public override void OnOpened()
    {
        base.OnOpened();
        StartStep(FindNextRank());
    }

    void ShowProgress(InvestmentItemConfig config, int owned)
    {
        var lobbies = InvestmentManager.instance;
        TemplateManager.instance.GetInvestmentSprite(config.name)?.Build(scene).GetComponent<Animator>()?.SetInteger(AnimatorParameterNames.QUANTITY, owned);
        rankLabel.Value = LocalizationManager.instance.GetText("investment_ranks_reached", new()
        {
            ["rank"] = Write(m_nextRank - 1),
            ["ranks"] = Write(lobbies.GetMaxRank(config)),
        });
        nextRankLabel.Value = lobbies.GetLocalizedNextRankDescription(config);
        // With all ranks reached, m_nextRank is one past the last, so the inner cap keeps the last
        // rank's amount as the goal. A lobby without ranks gives 0, which becomes 1 so that the
        // bar has a range.
        var goal = Math.Max(lobbies.GetRequiredAmountForRank(config, Math.Min(m_nextRank, lobbies.GetMaxRank(config))), 1);
        progressBar.Formatter = _ => $"{StringUtil.AddCommasAtThousands(owned)} / {StringUtil.AddCommasAtThousands(goal)}";
        (progressBar.Max, progressBar.Value) = (goal, owned);
    }

    Steps FindNextRank()
    {
        yield return Wait.Frame;
        // Capped at the row count: with 10 rows and 9 as the next rank, 13 becomes 10. Without
        // such a row the list stays put.
        if (gridItems.CellOf<InvestmentItemRankGridItem>(Math.Min(m_nextRank + LOOKAHEAD, gridItems.Count)) is { } row)
            gridItems.GetComponent<ScrollView>()!.Show(row.Object);
    }

    static string Write(int number) => number.ToString(CultureInfo.InvariantCulture);
}
