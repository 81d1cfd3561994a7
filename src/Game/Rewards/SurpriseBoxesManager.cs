namespace Quillfen;

/// <summary>Boxes of which a draw gives one surprise. There are none yet.</summary>
public sealed class SurpriseBoxesManager : ManagerSingleton<SurpriseBoxesManager>
{
    public bool TryToPull(string surpriseBoxName, out SurpriseItem? resultItem)
    {
        Log.Error("Surprise Boxes System is not active");
        resultItem = null;
        return false;
    }

    /// <summary>Shows what was drawn and calls back when the player closes it.</summary>
    public void RevealGrantedSurpriseItems(List<SurpriseItem> grantedItems, Action onDialogCloseCallback) => onDialogCloseCallback();
}
