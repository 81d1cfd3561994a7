/*
 * Reads the leaderboard settings as JSON from the title data, and answers false both when the
 * entry is missing and when its text can't be turned into settings.
 */
using System.Diagnostics.CodeAnalysis;

namespace Quillfen;

public sealed partial class SessionManager
{
    const string LEADERBOARD_SETTINGS = "LeaderboardSystem";

    /// <summary>What the operator has set for the leaderboards; false, with the reason logged, where that can't be told.</summary>
    public static bool TryGetLeaderboardSettings([NotNullWhen(true)] out LeaderboardPlayfabImportedSettings? settings)
    {
        settings = null;
        if (PlayFabManager.instance.titleData?.GetValueOrDefault(LEADERBOARD_SETTINGS) is not { } text)
        {
            Log.Warning("Unable to get leaderboard setting. Fail trying to get title data value");
            return false;
        }
        try
        {
            // Malformed JSON throws and leaves settings null, and the text "null" yields null
            // without throwing, so the one check after the catch covers both.
            settings = JsonUtil.Deserialize<LeaderboardPlayfabImportedSettings>(text);
        }
        catch (System.Text.Json.JsonException)
        {
        }
        if (settings == null)
            Log.Warning("Unable to get leaderboard setting. Error on deserialization.");
        return settings != null;
    }
}
