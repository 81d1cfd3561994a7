namespace Quillfen;

/// <summary>
/// The engine on pages that one leafs through, each sample with the lines that make it. A page is made when it first comes into view, and rests
/// while it is out of it. The game runs below, with a player of its own: see <see cref="GalleryPlayer"/>.
/// </summary>
public sealed class Gallery : Component
{
    /// <summary>In a window as wide as this there is room beside the page: for the contents, and for somebody who explains it.</summary>
    const float WIDE = 1200;

    /// <summary>Keeps the page in view, for the next time that the gallery opens.</summary>
    const string LAST_PAGE = "gallery.page";

    public PageView pageView = null!;
    public SceneObject besides = null!;
    public Text titleText = null!;
    public Text aboutText = null!;
    public Text numberText = null!;
    public Text previousText = null!;
    public Text nextText = null!;

    /// <summary>Templates of the pages, in their order.</summary>
    public string[] Pages = [];

    /// <summary>After the page view has moved.</summary>
    public override int UpdateOrder => 1001;

    public PageView View => pageView;

    /// <summary>A page's title and words, known without making the page.</summary>
    public GalleryPage Page(int index) => Template.Get(Pages[index]).RootComponent<GalleryPage>()!;

    public void OnPreviousClick() => pageView.ShowPage(Next(-1));

    public void OnNextClick() => pageView.ShowPage(Next(1));

    protected override void OnCreate()
    {
        foreach (var page in Pages)
            new SceneObject(page, pageView.Content);
        pageView.OnIndexChanged.Add(_ => ShowTitles());
        pageView.OnIndexChanged.Add(index => Preferences.SetInt(LAST_PAGE, index));
        ShowTitles();
    }

    protected override void OnStart() => pageView.ShowPage(Math.Clamp(Preferences.GetInt(LAST_PAGE), 0, Pages.Length - 1), false);

    protected override void LateUpdate()
    {
        UIManager.instance.gameAreaContainer.SetActive(!GameManager.IsReady()); // Nobody sees it.
        if (!GameManager.IsReady())
            return;
        var isWide = World.Current.StageSize.X >= WIDE;
        besides.SetActive(isWide && pageView.Index > 0);
        var view = pageView.Object.StageRect;
        foreach (var place in pageView.Content.Children)
        {
            var isSeen = place.StageRect.IntersectsWith(view);
            if (isSeen && place.Children.Count == 0)
                Template.Build(place.Name, place);
            if (place.Children is not [var page])
                continue;
            page.SetActive(isSeen);
            page.GetComponent<GalleryPage>()!.ShowAbout(!isWide);
        }
    }

    int Next(int by) => (pageView.Index + by + Pages.Length) % Pages.Length;

    void ShowTitles()
    {
        titleText.Value = Page(pageView.Index).Title;
        aboutText.Value = Page(pageView.Index).About;
        numberText.Value = $"{pageView.Index + 1} / {Pages.Length}";
        previousText.Value = Page(Next(-1)).Title;
        nextText.Value = Page(Next(1)).Title;
    }
}
