using Quillfen;

namespace Bandwagon.Drive;

/// <summary>Wears the rarest set that is complete, or else the rarest pieces.</summary>
public sealed partial class BotPlayer
{
    private void Dress()
    {
        if (!_isCollecting)
            Buy(Costumes, ResourceType.CONTRACT);
        var gear = GearSystemManager.instance;
        if (gear.Model is not { items.Count: > 0 } || !gear.TryGetGearSets(out var sets) || !gear.TryGetGearItemsFromModel(out var owned))
            return;
        var best = sets.Where(set => gear.IsGearSetComplete(set, out _)).MaxBy(set => set.rarity)?.items
            ?? [.. owned.GroupBy(item => item.gearPiece).Select(items => items.MaxBy(item => item.rarity)!.name)];
        best.ForEach(GearSystemManager.Events.EquipItem);
    }
}
