using System.Globalization;

namespace Quillfen;

/// <summary>Those who have begun anew most often of all.</summary>
public sealed class AscensionLeaderboardGlobalDialog : StatisticBoardGlobalDialog
{
    protected override IStatisticBoard board => AscensionLeaderboardManager.instance;

    protected override string GetHeader() =>
        LeaderboardTexts.Get("AscensionLeaderboardGlobalDialogHeader", "positions", maxResults.ToString(CultureInfo.InvariantCulture));
}
