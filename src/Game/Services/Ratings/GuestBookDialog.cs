namespace Quillfen;

/// <summary>
/// Where players say something while there is no page on the web for it: a few stars and a line, which go among the events that the publisher is told.
/// </summary>
public sealed class GuestBookDialog : BaseDialog
{
    string m_topic = "";
    int m_stars;

    public Text questionText = null!;
    public SceneObject starsPanel = null!;
    public Button[] stars = null!;
    public TextField wordsField = null!;
    public Button sendButton = null!;

    static LocalizationManager texts => LocalizationManager.instance;

    /// <summary>Opens the address, or this book if the operator has none. "%%bundleId%%" in it stands for the program's id.</summary>
    /// <param name="topic">"rating", "feedback" or "letter".</param>
    public static void OpenPage(string? url, string topic)
    {
        if (!string.IsNullOrEmpty(url))
        {
            Desktop.OpenPage(url.Replace("%%bundleId%%", SystemInfoHelper.bundleIdentifier, StringComparison.Ordinal));
            return;
        }
        Log.Info($"Platform does not have an external {topic}s page");
        DialogHelper.Open<GuestBookDialog>(dialog => dialog.Populate(topic));
    }

    public void Populate(string topic)
    {
        m_topic = topic;
        questionText.Value = texts.GetText("guest_book_" + topic);
        starsPanel.SetActive(topic == "rating");
        for (var i = 0; i < stars.Length; i++)
        {
            var number = i + 1;
            stars[i].OnClick.Add(() => Rate(number));
        }
        Refresh();
    }

    public void OnWordsTyped(string words) => Refresh();

    public void OnSendClick()
    {
        if (!CanSend())
            return;
        AnalyticsHelper.TrackEvent("guest_book", new() { ["topic"] = m_topic, ["stars"] = m_stars, ["words"] = wordsField.Value.Trim() });
        Close();
        DialogHelper.DisplayFancyAlert(ZararOdaState.Neutral_Hatsoff, texts.GetText("guest_book_thanks"), null);
    }

    void Rate(int number)
    {
        m_stars = number;
        Refresh();
    }

    bool CanSend() => m_stars > 0 || wordsField.Value.Trim() != "";

    void Refresh()
    {
        for (var i = 0; i < stars.Length; i++)
            stars[i].GetComponent<Image>()!.Color = Theme.Color(i < m_stars ? "gold" : "paper-dark");
        sendButton.Interactable = CanSend();
    }
}
