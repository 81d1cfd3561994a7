namespace Quillfen;

/// <summary>Shows what came out of a box. It has no screen yet, so it is only told.</summary>
public static class GachaBoxRevealDialog
{
    public static void Show(GachaBoxConfig? boxConfig, Dictionary<string, int> pulledItems, bool boxCompleted) =>
        Log.Info($"Out of the box {boxConfig?.name} came {string.Join(", ", pulledItems)}");
}
