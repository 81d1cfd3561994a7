namespace Quillfen;

/// <summary>Boxes of which a draw gives one surprise. No content fills them yet, so only what is put into <see cref="surprises"/> comes out.</summary>
public sealed partial class SurpriseBoxesManager : ManagerSingleton<SurpriseBoxesManager>
{
    /// <summary>By box.</summary>
    public Dictionary<string, SurpriseItem> surprises { get; } = [];

    public bool TryToPull(string surpriseBoxName, out SurpriseItem? resultItem) => surprises.TryGetValue(surpriseBoxName, out resultItem);

    /// <summary>Shows what was drawn and calls back when the player closes it. There is no screen for it yet, so that is a frame later.</summary>
    public void RevealGrantedSurpriseItems(List<SurpriseItem> grantedItems, Action onDialogCloseCallback) => MainThread.Post(onDialogCloseCallback);
}
