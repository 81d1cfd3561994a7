namespace Quillfen;

/// <summary>Stands beside a <see cref="Figure"/> and dresses it in what the candidate wears, as soon as it is put on.</summary>
public sealed class EquipGearUtil : Component
{
    /// <summary>The move of an arm that holds something.</summary>
    const string CARRY = "carry";

    /// <summary>What would hang out of a costume.</summary>
    static readonly (string part, string variant)[] s_underCostumes = [("pin", "none"), ("neck", "plain")];

    /// <summary>The part of the figure that each piece covers, by the name of the piece.</summary>
    public Dictionary<string, string>? equipedItems { get; private set; }

    static GearSystemManager gear => GearSystemManager.instance;

    /// <summary>Whoever wears the clothes: the one on the stage, or, as an event has costumes of its own, the candidate at home. Null if nobody runs.</summary>
    public static Template? GetModel()
    {
        if (GameManager.instance.gameMode == GameMode.Default)
            return CandidateDialog.GetFigureTemplate();
        var home = UserManager.instance.GetDefaultGameModeUser()?.selectedCandidate;
        return TemplateManager.instance.GetTemplateObject($"politician_{home?.alignment}_{home?.gender}", suppressDebugLog: true);
    }

    public void Initialize()
    {
        if (!gear.isActive)
            return;
        GearSystemManager.Events.OnGearItemEquiped.Add(EquipGearItem);
        GearSystemManager.Events.OnGearItemUnequiped.Add(UnequipGearItem);
        UndressAll();
        foreach (var name in gear.Model!.equiped!)
        {
            if (gear.TryGetGearItemByName(name, out var item))
                EquipGearItem(item);
        }
    }

    /// <summary>Only to be looked at, whatever the candidate wears.</summary>
    public void TryOn(IEnumerable<string> pieces)
    {
        foreach (var name in pieces)
        {
            if (gear.TryGetGearItemByName(name, out var item))
                Wear(item, item.name);
        }
    }

    /// <summary>Another profile may have come.</summary>
    void UndressAll()
    {
        foreach (var name in equipedItems?.Keys.ToArray() ?? [])
        {
            if (gear.TryGetGearItemByName(name, out var item))
                UnequipGearItem(item);
        }
        equipedItems = [];
    }

    public void EquipGearItem(GearComponent? item)
    {
        if (!CanDress(item, "set"))
            return;
        equipedItems![item!.name] = item.boneName!;
        Wear(item, item.name);
    }

    public void UnequipGearItem(GearComponent? item)
    {
        if (!CanDress(item, "remove"))
            return;
        if (equipedItems!.Remove(item!.name))
            Wear(item, "");
        else
            Log.Warning($"Unable to remove gear item to the selected bone. Equiped item '{item.name}' not found");
    }

    /// <summary>The drawings of the wardrobe are called like the pieces.</summary>
    void Wear(GearComponent item, string variant)
    {
        var figure = GetComponent<Figure>();
        if (figure == null)
        {
            Log.Warning("Unable to dress the candidate. There is no figure");
            return;
        }
        figure.Wear(item.boneName!, variant);
        if (item.gearPiece == GearSetPiece.body)
            Array.ForEach(s_underCostumes, hidden => figure.Wear(hidden.part, variant == "" ? "" : hidden.variant));
        if (item.gearPiece == GearSetPiece.hand)
            figure.Stance = variant == "" ? "" : CARRY;
    }

    bool CanDress(GearComponent? item, string what)
    {
        var trouble = item == null ? "Null item component"
            : string.IsNullOrEmpty(item.boneName) ? "Null or empty bone name"
            : equipedItems == null ? "Null equiped items"
            : null;
        if (trouble != null)
            Log.Warning($"Unable to {what} gear item to the selected bone. {trouble}");
        return trouble == null;
    }
}
