namespace Quillfen;

/// <summary>Makes new things of old ones. The workshop isn't open yet.</summary>
public sealed partial class CraftingManager : ManagerSingleton<CraftingManager>
{
    public bool IsEnabled() => false;
}
