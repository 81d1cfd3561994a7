/*
 * Names the race's manager as the board and supplies the title and header of its global list; the
 * rest is left to the base dialog.
 */
using System.Globalization;

namespace Quillfen;

/// <summary>Those who hold the highest offices of all.</summary>
public sealed class ProgressionLeaderboardGlobalDialog : StatisticBoardGlobalDialog
{
    protected override IStatisticBoard board => ProgressionLeaderboardManager.instance;

    public override void Populate(string trackingOrigin)
    {
        SetTitleText(LocalizationManager.instance.GetText("GlobalPositions"));
        base.Populate(trackingOrigin);
    }

    /// <summary>
    /// The header names league 1, the best, and maxResults is written with the invariant culture,
    /// whatever the player's language.
    /// </summary>
    protected override string GetHeader() => LocalizationManager.instance.GetText("ProgressionLeaderboardGlobalDialogTitle", new()
    {
        ["tier"] = LocalizationManager.instance.GetProgressionLeaderboardTierName(1),
        ["positions"] = maxResults.ToString(CultureInfo.InvariantCulture),
    });
}
