namespace Quillfen;

/// <summary>What the player hears of money that came in all at once, and the moment in which it is collected.</summary>
public sealed partial class IdleManager
{
    /// <summary>Seconds that the coins take. Nobody speaks until they are there.</summary>
    const float COLLECT_TIME = 1;

    /// <summary>It waits to be closed. Until then further absences are added to what it tells.</summary>
    FancyAlertDialog? m_welcome;
    BigInteger m_welcomePoints;
    int m_welcomeSeconds;

    bool isWelcoming => m_welcome != null || m_offer != null;

    void WelcomeBack(BigInteger points, int seconds)
    {
        var isWaiting = isWelcoming;
        if (!isWaiting && seconds < offlineDialogCooldown)
        {
            ForgetNews(); // There is news only after a longer absence.
            return;
        }
        m_welcomePoints = isWaiting ? m_welcomePoints + points : points;
        m_welcomeSeconds = isWaiting ? m_welcomeSeconds + seconds : seconds;
        if (m_welcome != null)
            m_welcome.Populate(ZararOdaState.Neutral_Idle, Describe("welcome_back", m_welcomePoints, m_welcomeSeconds), OnWelcomeClosed);
        else if (m_offer != null)
            m_offer.Populate(MakeOffer(), ZararOdaState.Aggressive_Fist);
        else if (AdManager.instance.CanDisplayWelcomeBackAd(seconds) && AdManager.instance.IsVideoAdAvailable())
            m_offer = OfferMore();
        else
            m_welcome = Tell("welcome_back", ZararOdaState.Neutral_Idle, points, seconds, OnWelcomeClosed);
    }

    void OnWelcomeClosed()
    {
        m_peaceEnd = GameTime.RealNow + PEACE;
        StartStep(CollectWelcome());
    }

    Steps CollectWelcome()
    {
        yield return StartStep(Collect());
        // The game may have begun to restart meanwhile, or an event says farewell.
        yield return Wait.Until(() => GameManager.IsReady() && !DialogManager.instance.HasActiveDialog());
        FollowWelcome();
    }

    /// <summary>The counter has had the money all the time. Now it is seen and heard coming in.</summary>
    Steps Collect()
    {
        if (PointsPanel.instance == null || UIManager.instance == null || UIManager.instance.gameAreaContainer == null)
            yield break;
        PointsPanel.instance.CollectMoney(UIManager.instance.gameAreaContainer);
        AudioManager.instance.Play("money_fly");
        yield return Wait.RealSeconds(COLLECT_TIME / 2);
        AudioManager.instance.Play("gain_money");
        yield return Wait.RealSeconds(COLLECT_TIME / 2);
    }

    static FancyAlertDialog? Tell(string key, ZararOdaState pose, BigInteger points, int seconds, Action onClose)
    {
        var dialog = DialogHelper.DisplayFancyAlert(pose, Describe(key, points, seconds), onClose);
        if (dialog == null)
            return null;
        dialog.SetTitleText(LocalizationManager.instance.GetText(key + "_title"));
        if (dialog.acceptText != null)
            dialog.acceptText.Value = LocalizationManager.instance.GetText("Collect");
        return dialog;
    }

    static string Describe(string key, BigInteger points, int seconds) => LocalizationManager.instance.GetText(key, new()
    {
        ["duration"] = DescribeTime(seconds),
        ["points"] = BigIntegerUtil.Abbreviate(points),
    });

    /// <summary>After an hour nobody counts seconds.</summary>
    static string DescribeTime(int seconds) => TimeUtil.FormatTime(seconds < 3600 ? seconds : seconds - (seconds % 60), 2, true);
}
