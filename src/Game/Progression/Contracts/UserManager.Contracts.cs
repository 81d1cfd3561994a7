/*
 * Reads and edits the open and finished missions in the default mode's profile. A missing
 * collection is created there on first access, so callers get the live one and their changes reach
 * the profile. Nothing here saves it; callers must.
 */
using System.Diagnostics.CodeAnalysis;

namespace Quillfen;

/// <summary>The missions in the player's profile.</summary>
public sealed partial class UserManager
{
    /// <summary>
    /// Without a profile this is a fresh dictionary that belongs to nobody: what is added to it is
    /// lost.
    /// </summary>
    public Dictionary<string, FinishContract> GetFinishedContracts() =>
        GetDefaultGameModeUser() is { } user ? user.FinishedContracs ??= [] : [];

    public bool TryGetActiveContracts([NotNullWhen(true)] out List<string>? contracts)
    {
        contracts = GetDefaultGameModeUser() is { } user ? user.ActiveContracts ??= [] : null;
        if (contracts == null)
            Log.Warning("Unable to get Active contracts. Null user model");
        return contracts != null;
    }

    public bool TryAddActiveContract(string contractName)
    {
        if (!TryGetActiveContracts(out var contracts))
        {
            Log.Warning("Unable to set active contracts. Null user model");
            return false;
        }
        // Keeps names unique, so that one removal is enough to close a mission.
        if (contracts.Contains(contractName))
            return false;
        contracts.Add(contractName);
        return true;
    }

    public bool TryRemoveActiveContract(string contractName)
    {
        if (TryGetActiveContracts(out var contracts))
            return contracts.Remove(contractName);
        Log.Warning("Unable to set active contracts. Null user model");
        return false;
    }
}
