using System.Globalization;

namespace Quillfen;

/// <summary>The copies of a politician's card beside those that the next level takes.</summary>
static class PoliticianBar
{
    public static void Show(Politician politician, ProgressBar bar, Text label)
    {
        var isMax = politician.IsMaxLevel();
        var (owned, needed) = isMax ? (1, 1) : (politician.GetAmount(), politician.GetCurrentAmountCost());
        bar.Max = needed;
        bar.Value = owned;
        label.Value = isMax ? "MAX" : string.Create(CultureInfo.InvariantCulture, $"{owned}/{needed}");
    }
}
