namespace Quillfen;

public sealed partial class GachaBoxManager
{
    public bool IsEnabled() => false;

    /// <summary>The player can draw from the box now.</summary>
    public bool ShouldRedDot(GachaBoxConfig boxConfig) => false;

    public readonly Callbacks gachaBoxPulledCallbacks = new();
    public readonly Callbacks OnCompletionItemPulled = new();

    /// <summary>Raised with the box, the rewards of an item that was drawn and how many of it were.</summary>
    public readonly Callbacks<string, List<RewardConfig>, int> GachaBoxItemAwarded = new();

    public int GetPullsLeft(string gachaBoxName) => 0;
}
