using System.Diagnostics.CodeAnalysis;

namespace Quillfen;

/// <summary>The candidate's wardrobe. It is empty yet, and so are its boxes.</summary>
public sealed partial class GearSystemManager : ManagerSingleton<GearSystemManager>
{
    public bool TryGetRandomItemFromBox(string boxName, [NotNullWhen(true)] out GearComponent? gearItem)
    {
        Log.Warning($"Can NOT find the gear box '{boxName}'");
        gearItem = null;
        return false;
    }

    public bool TryGetItemForTargetBox(string itemName, [NotNullWhen(true)] out GearComponent? gearItem)
    {
        Log.Warning("Fail trying to get item from gear box");
        gearItem = null;
        return false;
    }
}
