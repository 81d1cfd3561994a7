namespace Quillfen;

/// <summary>The Daily Wagon: the latest article large and with a picture, the older ones below it, and letters to the editor.</summary>
public sealed class GameNewsDialog : BaseDialog
{
    public Template newsGridItemPrefab = null!;
    public SceneObject newsGridLayout = null!;
    public GameNewsGridItem latestItem = null!;
    public Text numberText = null!;

    static GameNewsManager manager => GameNewsManager.instance;

    public void Populate()
    {
        var articles = manager.config?.articles ?? [];
        latestItem.Object.SetActive(articles.Count > 0);
        numberText.Value = LocalizationManager.instance.GetText("news_number", new() { ["number"] = $"{articles.Count}" });
        for (var i = articles.Count - 1; i >= 0; i--)
        {
            var isLatest = i == articles.Count - 1;
            (isLatest ? latestItem : newsGridItemPrefab.Build<GameNewsGridItem>(newsGridLayout)).Populate(articles[i]);
        }
        manager.MarkNewsAsSeen();
    }

    /// <summary>To where players meet.</summary>
    public void OnForumsClick()
    {
        if (manager.config is { } config)
            GuestBookDialog.OpenPage(config.forumLink, "letter");
    }
}
