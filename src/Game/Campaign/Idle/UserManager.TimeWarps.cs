/*
 * Keeps count of the time warps a player holds, as a map from pack name to model inside the user
 * of each game mode. Adding and removing by name first look the pack up in
 * InvestmentSpeedBoostManager, then change the amount on the model that GetTimeWarpPackModel hands
 * out. A failed lookup logs a warning and leaves the amounts alone.
 */
namespace Quillfen;

/// <summary>The time warps in the player's profile.</summary>
public sealed partial class UserManager
{
    public Dictionary<string, TimeWarpPackModel>? GetTimeWarpPacks(GameMode gameMode) => GetUser(gameMode)?.timeWarpPacks;

    /// <summary>
    /// Stores a new model under a name not seen before, so even a read can add an entry. Without a
    /// map the model belongs to nothing, and changes to it are lost.
    /// </summary>
    public TimeWarpPackModel? GetTimeWarpPackModel(TimeWarpPack pack, GameMode mode)
    {
        if (GetTimeWarpPacks(mode) is not { } packs)
            return new TimeWarpPackModel();
        if (!packs.TryGetValue(pack.name!, out var model))
            packs[pack.name!] = model = new TimeWarpPackModel();
        return model;
    }

    /// <summary>Answers whether the player has them now.</summary>
    public bool AddTimeWarps(string name, GameMode mode)
    {
        // A save may lack the map; what is put into none would be lost.
        if (GetUser(mode) is { } user)
            user.timeWarpPacks ??= [];
        if (InvestmentSpeedBoostManager.instance.GetTimeWarpPack(name) is not { } pack)
        {
            Log.Warning("Can not add TimeWarp. Pack not found");
            return false;
        }
        // The map is tested first: without a user the model would be a loose one, and the call
        // would report success.
        if (GetTimeWarpPacks(mode) == null || GetTimeWarpPackModel(pack, mode) is not { } model)
        {
            Log.Warning("TimeWarpPackModel null");
            return false;
        }
        // A pack of 5 on top of 3 held gives 8.
        model.amount += pack.amount;
        return true;
    }

    public void RemoveTimeWarp(string name, int consumeAmount, GameMode mode)
    {
        if (InvestmentSpeedBoostManager.instance.GetTimeWarpPack(name) is { } pack)
            RemoveTimeWarp(pack, consumeAmount, mode);
        else
            Log.Warning("Can not remove TimeWarp. Pack not found");
    }

    public void RemoveTimeWarp(TimeWarpPack? pack, int consumeAmount, GameMode mode)
    {
        if (pack == null)
            Log.Warning("Can not add TimeWarp. Pack not found");
        else if (GetTimeWarpPackModel(pack, mode) is not { } model)
            Log.Warning("TimeWarpPackModel null");
        else
            model.amount -= consumeAmount;
    }
}
