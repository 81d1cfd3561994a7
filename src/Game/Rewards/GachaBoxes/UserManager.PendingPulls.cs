namespace Quillfen;

/// <summary>Draws that were given and not yet made, in the player's profile.</summary>
public sealed partial class UserManager
{
    public Dictionary<string, int>? GetPendingPulls(GameMode gameMode) => GetUser(gameMode) is { } user ? user.pendingPull ??= [] : null;

    /// <summary>As the profile holds them: null where there are none.</summary>
    public Dictionary<string, int>? GetAllPendingPulls(GameMode gameMode) => GetUser(gameMode)?.pendingPull;

    public int GetPendingPull(string key, GameMode gameMode) => GetPendingPulls(gameMode)?.GetValueOrDefault(key) ?? 0;

    public void SetPendingPull(string key, int value, GameMode gameMode) => Store(GetPendingPulls(gameMode), key, value);
}
