using System.Globalization;

namespace Quillfen;

/// <summary>The copies of a politician's card beside those that the next level takes. It is golden when there is nothing more to wait for.</summary>
static class PoliticianBar
{
    public static void Show(Politician politician, ProgressBar bar, Image fill, Text label)
    {
        var isMax = politician.IsMaxLevel();
        var (owned, needed) = isMax ? (1, 1) : (politician.GetAmount(), politician.GetCurrentAmountCost());
        bar.Max = needed;
        bar.Value = owned;
        fill.Sprite = label.Style = isMax || owned >= needed ? "bar-gold" : "bar-blue";
        label.Value = isMax ? LocalizationManager.instance.GetText("politician_max") : string.Create(CultureInfo.InvariantCulture, $"{owned}/{needed}");
    }
}
