/*
 * Fills a news panel on the loading screen after a retirement or an ascension. Both Tell methods
 * choose their texts and end in Show, which gets the panel for a template and starts its reading
 * time. isRead then holds once that time is up, after a tap, or while the bot runs.
 */
using System.Globalization;

namespace Quillfen;

/// <summary>What came along from the last campaign, told on the loading screen while the next one begins. Whoever has read it taps.</summary>
public sealed class CampaignNews : Component
{
    /// <summary>Seconds in which everybody has read it.</summary>
    const float READING_TIME = 5;

    public Text titleText = null!;
    public Text infoText = null!;

    /// <summary>
    /// A point on the GameTime.RealNow clock: news shown at 100 counts as read from 105 on.
    /// </summary>
    double m_readAt;

    /// <summary>The loading screen may go.</summary>
    public bool isRead => GameTime.RealNow >= m_readAt || BotController.instance?.IsRunning() == true;

    public void OnClick() => m_readAt = 0;

    /// <param name="followers">Those who came along.</param>
    public static void TellOfRetirement(BigInteger followers, int endorsementPoints)
    {
        // Without followers the fixed texts are shown, and endorsement points go unmentioned even
        // if there are some.
        if (followers <= 0)
        {
            Show("RetirementNews", GetText("retire_news_nobody"), GetText("retire_news_nobody_note"));
            return;
        }
        var points = endorsementPoints > 0 ? GetText("retire_news_points", ("points", StringUtil.AddCommasAtThousands(endorsementPoints))) : null;
        Show("RetirementNews", GetText("retire_news", ("count", BigIntegerUtil.Abbreviate(followers))),
            StringUtil.AppendWithNewLines(GetText("retire_news_note", ("bonus", RetirementManager.instance.GetBankBonus().ToString())), points, 1));
    }

    public static void TellOfAscension(int level)
    {
        var gifts = AscensionManager.DescribeGifts(level);
        Show("AscensionNews", GetText("ascension_news", ("level", level.ToString(CultureInfo.InvariantCulture))),
            gifts == "" ? GetText("ascension_news_note") : GetText("ascension_news_gift", ("gift", gifts)));
    }

    static void Show(string template, string title, string info)
    {
        var news = UIManager.instance.loadingPanel.ShowNews(template);
        (news.titleText.Value, news.infoText.Value) = (title, info);
        // Set anew at each showing, so a tap on earlier news can't mark this one as read.
        news.m_readAt = GameTime.RealNow + READING_TIME;
    }

    /// <summary>
    /// Names must differ within a call, since ToDictionary throws on a duplicate.
    /// </summary>
    static string GetText(string key, params (string name, string value)[] replacements) =>
        LocalizationManager.instance.GetText(key, replacements.ToDictionary(pair => pair.name, pair => pair.value));
}
