namespace Quillfen;

/// <summary>Tells whoever shows an amount that it has changed, so that nobody has to ask for it every frame.</summary>
public sealed partial class ResourceManager
{
    /// <summary>
    /// Raised with the type of a resource of which the player has another amount now: once a frame, before it is drawn, whatever changed it. Another
    /// profile or game mode changes many.
    /// </summary>
    public readonly Callbacks<string> amountChangedCallbacks = new();

    readonly Dictionary<string, BigInteger> m_toldAmounts = [];

    protected override void LateUpdate()
    {
        if (!initialized)
            return;
        foreach (var config in resourceItemConfigs)
        {
            var amount = GetResourceAmount(config.type);
            if (m_toldAmounts.TryGetValue(config.type, out var told) && told == amount)
                continue;
            m_toldAmounts[config.type] = amount;
            amountChangedCallbacks.Raise(config.type);
        }
    }
}
