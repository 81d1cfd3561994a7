using System.Globalization;

namespace Quillfen;

/// <summary>Explains the game, a picture and a few words a page.</summary>
public sealed class GameHelpDialog : BaseDialog
{
    public Image helpImage = null!;
    public Text hintLabel = null!;
    public Text descLabel = null!;

    /// <summary>What the description scrolls with.</summary>
    public Scrollbar descScrollBar = null!;

    /// <summary>The way to the other pages. The first steps of the game show only the page that they speak of.</summary>
    public SceneObject pagePanel = null!;
    public Text pageLabel = null!;

    string m_page = "";
    bool m_isFTUE;

    /// <summary>Opens at a page, or at the first.</summary>
    public void Populate(string? page, bool isFTUE)
    {
        m_page = string.IsNullOrEmpty(page) ? GameHelpManager.instance.GetFirstPage() : page;
        m_isFTUE = isFTUE;
        Refresh();
    }

    public void OnPrevPage() => ShowPage(GameHelpManager.instance.GetPrevPage(m_page));

    public void OnNextPage() => ShowPage(GameHelpManager.instance.GetNextPage(m_page));

    void ShowPage(string page)
    {
        m_page = page;
        Refresh();
    }

    void Refresh()
    {
        var help = GameHelpManager.instance;
        SetTitleText(help.GetHelpTitle(m_page));
        helpImage.Sprite = SpriteManager.instance.GetGameHelpSprite(m_page);
        hintLabel.Value = help.GetHelpHint(m_page);
        descLabel.Value = help.GetHelpDesc(m_page);
        descScrollBar.Value = 1;
        pagePanel.SetActive(!m_isFTUE);
        pageLabel.Value = string.Create(CultureInfo.InvariantCulture, $"{help.GetPageIndex(m_page, true)} / {help.GetMaxPages()}");
    }
}
