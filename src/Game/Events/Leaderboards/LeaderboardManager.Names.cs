using System.Globalization;
using System.Text;

namespace Quillfen;

/// <summary>Who stands on a board. Names come from other players: texts that show them take every letter literally.</summary>
public sealed partial class LeaderboardManager
{
    /// <summary>How much of somebody's id stands at each end of what is shown for a name that was never chosen.</summary>
    const int ID_LETTERS_SHOWN = 3;
    const int MAX_NAME_LENGTH = 25;

    const int ZERO_WIDTH_JOINER = 0x200D;

    public static bool IsLoggedInUser(PlayerLeaderboardEntry entry) => entry.PlayFabId != "" && entry.PlayFabId == backend.playFabId;

    public static string GetLeaderboardDisplayName(PlayerLeaderboardEntry? entry)
    {
        var name = string.Concat((entry?.DisplayName ?? "").EnumerateRunes().Where(KeepsToItsRow).Take(MAX_NAME_LENGTH));
        if (!string.IsNullOrWhiteSpace(name))
            return name;
        return string.IsNullOrEmpty(entry?.PlayFabId) ? "???" : StringUtil.Obfuscate(entry.PlayFabId, '*', ID_LETTERS_SHOWN, ID_LETTERS_SHOWN);
    }

    /// <summary>No new lines, and nothing that turns round what follows. Joiners hold emojis together.</summary>
    static bool KeepsToItsRow(Rune letter) => letter.Value == ZERO_WIDTH_JOINER || Rune.GetUnicodeCategory(letter)
        is not (UnicodeCategory.Control or UnicodeCategory.Format or UnicodeCategory.LineSeparator or UnicodeCategory.ParagraphSeparator);
}
