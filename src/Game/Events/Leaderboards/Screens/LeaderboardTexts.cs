using System.Globalization;

namespace Quillfen;

/// <summary>How places, levels and names are written on all boards.</summary>
public static class LeaderboardTexts
{
    /// <summary>The first place is 1, though it is counted from 0.</summary>
    public static string FormatPosition(int position) => FormatNumber(position + 1L);

    public static string FormatNumber(long number) => number.ToString("#,###,##0", CultureInfo.InvariantCulture);

    public static string GetLevel(string key, int level) => Get(key, "level", level.ToString(CultureInfo.InvariantCulture));

    /// <summary>The text of a key with one value in it.</summary>
    public static string Get(string key, string placeholder, string value) => LocalizationManager.instance.GetText(key, new() { [placeholder] = value });

    /// <summary>The office and the time that it took; boards that count no time have none to show.</summary>
    public static void ShowScore(BaseLeaderboardScore score, Text levelLabel, Text timeLabel)
    {
        levelLabel.Value = GetLevel("LeaderboardLevel", score.GetDecryptedValue(0));
        timeLabel.Value = score.decryptedValues.Count > 1 ? TimeUtil.FormatTime(score.GetDecryptedValue(1), 3, true) : "";
        timeLabel.Object.SetActive(timeLabel.Value != "");
    }

    /// <summary>What a board's button says: the place, that it is being asked for, or nothing.</summary>
    public static string GetButtonText(bool isWaiting, int position) => isWaiting ? LocalizationManager.instance.GetText("LeaderboardWaitingForUpdate")
        : position < 0 ? "" : Get("LeaderboardPositionWithNewLine", "position", FormatPosition(position));

    /// <summary>Who hasn't chosen a name yet finds himself all the same.</summary>
    public static string GetRowName(PlayerLeaderboardEntry entry) => LeaderboardManager.IsLoggedInUser(entry) && string.IsNullOrEmpty(entry.DisplayName)
        ? LocalizationManager.instance.GetText("leaderboard_you")
        : LeaderboardManager.GetLeaderboardDisplayName(entry);
}
