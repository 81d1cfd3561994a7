namespace Quillfen;

/// <summary>
/// The narrator offers to multiply what was earned: for gold (the accept button) or for watching a video (the cancel button). Both say what they bring.
/// </summary>
public sealed class FancyConfirmWelcomeBackDialog : FancyConfirmDialog
{
    public Text watchAdBtnPoints = null!;
    public Text payWithGoldBtnPoints = null!;

    public void Populate(OptionsWithButtonDescription options, ZararOdaState state)
    {
        base.Populate(options, state);
        watchAdBtnPoints.Value = options.watchAdPointsAmount;
        payWithGoldBtnPoints.Value = options.buyWithGoldPointsAmount;
        acceptButton.Interactable = options.goldButtonIsInteractable;
    }

    public sealed class OptionsWithButtonDescription : Options
    {
        public string watchAdPointsAmount = "";
        public string buyWithGoldPointsAmount = "";
        public bool isInitialized;
        public bool goldButtonIsInteractable;
    }
}
