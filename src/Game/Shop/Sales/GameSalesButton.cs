namespace Quillfen;

/// <summary>Beside the candidate: the sale that is on, and how long it lasts. The first one opens by itself.</summary>
public sealed class GameSalesButton : BaseFeatureButton
{
    const string OPENED_FLAG = "showAfterFTUE";

    public override void Refresh()
    {
        var sales = GameSalesManager.instance;
        sales.UpdateActiveSaleChain();
        var sale = sales.activeSaleChain?.activeSale;
        var isOffered = sale != null && sales.GetActiveIAPBundle(sale.saleItems.FirstOrDefault()) != null;
        if (sale != null && !isOffered)
            UserManager.instance.SetFlag("sale_lastChance_hasBeenSenn", true, GameMode.Default);
        Object.SetActive(isOffered);
        if (!isOffered)
            return;
        iconSprite = SpriteManager.instance.GetSalesSprite(sale!.name);
        var left = sale.GetTimeLeftToEnd();
        labelText = left < 1 ? "" : TimeUtil.FormatTime(left, 2, true);
    }

    public override void OnClick()
    {
        if (GameSalesManager.instance.activeSaleChain is { } chain)
            DialogHelper.Open<GameSalesDialog>(dialog => dialog.Populate(chain, "FeatureButton"));
    }

    protected override void OnEnable() => StartStep(OpenFirstSale());

    /// <summary>Not before the player looks at the campaign and at nothing else. Hidden again meanwhile, it waits for its next time.</summary>
    Steps OpenFirstSale()
    {
        yield return Wait.Frame;
        yield return Wait.Until(() => DialogGrid.instance.GetSelectedDialog() is CandidateDialog && DialogGrid.instance.isQuiet && BaseTutorial.isCalm);
        if (GameManager.instance.gameMode != GameMode.Default || UserManager.instance.GetFlag(OPENED_FLAG, GameMode.Default) || !GameSalesManager.instance.CanShowGameSalesDialog())
            yield break;
        UserManager.instance.SetFlag(OPENED_FLAG, true, GameMode.Default);
        if (GameSalesManager.instance.GetInterstitialSeenTimer() != 0)
            yield break; // One has come already, while the player looked elsewhere.
        OnClick();
        GameSalesManager.instance.SetInterstitialSeenTimer(TimeManager.instance.serverTime); // So it doesn't come again at the next return.
    }
}
