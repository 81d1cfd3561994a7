/*
 * Offers the player a choice between rating the game and sending feedback, then opens the page for
 * the answer. RatingsManager calls Populate as it opens the dialog; the handlers need the origin
 * and config stored there. Each answer, and the cross, is tracked under that origin before it
 * takes effect.
 */
namespace Quillfen;

/// <summary>The narrator asks whether the player would say what the game is like. Both answers lead somewhere, and a cross leads back to the game.</summary>
public sealed class FancyConfirmRatingsDialog : FancyConfirmDialog
{
    string m_origin = "";
    RatingConfig m_ratingConfig = new();

    static LocalizationManager texts => LocalizationManager.instance;

    public void Populate(string origin, RatingConfig ratingConfig)
    {
        (m_origin, m_ratingConfig) = (origin, ratingConfig);
        Populate(new()
        {
            messageText = texts.GetPrefixedText("Ratings", LocalizationPrefix.CONFIRM_MESSAGE),
            acceptButtonText = texts.GetText("ConfirmButton_RateUs"),
            acceptButtonCallback = TriggerRateUsFlow,
            cancelButtonText = texts.GetText("ConfirmButton_SendFeedback"),
            cancelButtonCallback = TriggerSendFeedbackFlow,
            forceClose = true,
        }, ZararOdaState.Aggressive_Idle);
        Track("ratings_suggest_dialog", AnalyticsHelper.NAV_ACTION_IMPRESSION);
    }

    public void TriggerRateUsFlow()
    {
        Track("send_to_store", AnalyticsHelper.NAV_ACTION_CLICKED);
        // Set on the press, whether or not a rating follows. RatingsManager asks only while this
        // is below 1, so 1 ends the asking; the feedback path leaves it alone.
        LocalStorage.SetInt(LocalStorageConstants.RATINGS_HAS_RATED_POSITIVE, 1);
        var config = m_ratingConfig;
        // The web address serves whatever is neither Android nor iPhone. With a null or empty one,
        // OpenPage shows the guest book, with stars for "rating".
        GuestBookDialog.OpenPage(PlatformUtil.isAndroid ? config.positiveUrlAndroid : PlatformUtil.isIPhone ? config.positiveUrlIOS : config.positiveUrlWeb, "rating");
    }

    public void TriggerSendFeedbackFlow()
    {
        Track("send_to_support", AnalyticsHelper.NAV_ACTION_CLICKED);
        var config = m_ratingConfig;
        // Under "feedback" the guest book hides its stars, so words are needed before it can be
        // sent.
        GuestBookDialog.OpenPage(PlatformUtil.isAndroid ? config.negativeUrlAndroid : PlatformUtil.isIPhone ? config.negativeUrlIOS : config.negativeUrlWeb, "feedback");
    }

    public override void OnCloseButtonClick()
    {
        Track("close_button", AnalyticsHelper.NAV_ACTION_DISMISSED);
        base.OnCloseButtonClick();
    }

    void Track(string element, string result) => AnalyticsHelper.TrackNavActionEvent(m_origin, GetType().Name, element, result, null);
}
