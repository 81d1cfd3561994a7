namespace Quillfen;

/// <summary>How many units a tap on an investment buys.</summary>
public sealed partial class ResourceManager
{
    /// <summary>As many as the investment's next rank needs.</summary>
    public const int BUY_UNTIL_RANK_UP = -2;
    /// <summary>As many as the player can afford.</summary>
    public const int BUY_MAX = -1;

    public static readonly IReadOnlyList<int> buyAmounts = [1, 10, 25, 100, BUY_UNTIL_RANK_UP, BUY_MAX];

    /// <summary>Raised with the amount that the player has chosen.</summary>
    public readonly Callbacks<int> buyAmountUpdatedCallbacks = new();

    public int buyIndex { get; private set; }
    public int buyAmount => buyAmounts[buyIndex];

    /// <summary>The next choice, and after the last one the first.</summary>
    public void ChangeBuyAmount()
    {
        buyIndex = (buyIndex + 1) % buyAmounts.Count;
        UserGameSettingsManager.instance.buyAmountIndex = buyIndex;
        buyAmountUpdatedCallbacks.Raise(buyAmount);
    }

    void ReadBuyAmount()
    {
        var stored = UserGameSettingsManager.instance.buyAmountIndex;
        buyIndex = Math.Clamp(stored, 0, buyAmounts.Count - 1);
        if (buyIndex != stored)
            UserGameSettingsManager.instance.buyAmountIndex = buyIndex;
    }
}
