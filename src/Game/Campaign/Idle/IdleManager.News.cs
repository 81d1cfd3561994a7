namespace Quillfen;

/// <summary>
/// What else there is for somebody who comes back: a gift, a poster, a sale or an offer, and only one of them each time. The others keep until the next time. A gift
/// comes with the welcome; all that wants something of the player waits until he has settled in and turns to another page.
/// </summary>
public sealed partial class IdleManager
{
    /// <summary>Seconds after the welcome in which nobody explains or offers anything.</summary>
    const float PEACE = 15;

    /// <summary>The page that was turned to comes to rest first.</summary>
    const float PAGE_TIME = 0.4f;

    readonly List<Action> m_news = [];
    Step? m_newsStep;
    double m_peaceEnd;

    /// <summary>The player is being welcomed, or has just been.</summary>
    public bool isGreeting => isWelcoming || GameTime.RealNow < m_peaceEnd;

    /// <summary>For whoever has something to show to a player who has come back: it is called when its turn comes, if nothing before it had anything to show.</summary>
    public void TellInTurn(Action show) => m_news.Add(show);

    void ForgetNews()
    {
        m_newsStep?.Stop();
        m_newsStep = null;
        m_news.Clear();
    }

    void TellNews()
    {
        foreach (var show in m_news.ToArray())
        {
            if (DialogManager.instance.HasActiveDialog())
                break;
            show();
        }
        m_news.Clear();
    }

    void FollowWelcome()
    {
        MarravistaManager.instance.AddAnalyticsEvent("delta.welcome_dialog_closed", []);
        if (GrantHelper.TryGrantUser())
            return;
        TellInTurn(() => UserEventSalesManager.instance.TryShowDialogAutomatically());
        TellInTurn(() => ShowOffers("ProcessOfflineComplete"));
        m_newsStep?.Stop();
        m_newsStep = StartStep(TellNewsInPeace());
    }

    Steps TellNewsInPeace()
    {
        yield return Wait.Until(() => !isGreeting);
        var page = DialogGrid.instance.GetSelectedDialog();
        yield return Wait.Until(() => DialogGrid.instance.GetSelectedDialog() != page && DialogGrid.instance.isQuiet && BaseTutorial.isCalm);
        yield return Wait.RealSeconds(PAGE_TIME);
        TellNews();
    }

    static void ShowOffers(string origin)
    {
        GameSalesManager.instance.TryShowGameSalesDialogAsInterstitial(origin);
        OfferPopupManager.instance.TryShowOfferPopup("OfferInterstitial");
    }
}
