namespace Quillfen;

/// <summary>
/// Gives everybody on a board a face. Nobody sends his own, so it is made up from the id, and the same every time; only a first name that says so makes it a
/// woman's. The player has that of the candidate.
/// </summary>
public static class LeaderboardFaces
{
    const string MAN = "follower";
    const string WOMAN = "follower_woman";

    static readonly string[] s_grounds = ["rose", "lime", "gold", "orange", "teal", "violet", "sky", "coral"];

    public static void Show(Portrait portrait, PlayerLeaderboardEntry entry)
    {
        var candidate = CandidateManager.instance;
        if (LeaderboardManager.IsLoggedInUser(entry) && GameManager.instance.gameMode == GameMode.Default && candidate.HasAnyAlignment())
        {
            (portrait.Rig, portrait.Skin, portrait.Ground) = ("contender", $"{candidate.GetAlignment()}_{candidate.GetGender()}", "blue");
            return;
        }
        var number = entry.PlayFabId.Aggregate(0, (sum, letter) => (sum * 31 + letter) & 0xFFFFFF);
        (portrait.Rig, portrait.Skin, portrait.Ground) = (IsWoman(entry, number) ? WOMAN : MAN, "@" + entry.PlayFabId, s_grounds[number % s_grounds.Length]);
    }

    /// <summary>Behind a nickname can be anybody.</summary>
    static bool IsWoman(PlayerLeaderboardEntry entry, int number)
    {
        var words = (entry.DisplayName ?? "").Split(' ');
        return words.Length < 2 ? number / s_grounds.Length % 2 == 0
            : ConfigManager.instance.GetConfig<LeaderboardFacesConfig>("config", "leaderboard_faces")?.women.Contains(words[0]) == true;
    }
}

/// <summary>What the names of players say about their faces.</summary>
public sealed class LeaderboardFacesConfig
{
    public List<string> women = [];
}
