namespace Quillfen;

public sealed partial class GearSystemManager
{
    /// <summary>Takes so many spare pieces of a rarity, or none.</summary>
    public bool TryConsumeItemsForExchange(GearExchange exchange) => false;

    /// <summary>There is a new piece to wish for.</summary>
    public bool ShouldShowDotNotificationForNewTargetBoxItem() => false;
}
