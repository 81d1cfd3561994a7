namespace Quillfen;

/// <summary>The page of lists: all badges there are, in the order and number that one asks for.</summary>
public sealed class GalleryLists : Component
{
    CellList list = null!;
    CellList grid = null!;
    List<string> m_badges = [];

    public void OnSortClick() => Show([.. Enumerable.Reverse(m_badges)]);

    public void OnFewerClick() => Show([.. m_badges.Where((_, i) => i % 2 == 1)]);

    public void OnMoreClick() => Show([.. GalleryNames.Of("badges")]);

    protected override void OnCreate() => OnMoreClick();

    void Show(List<string> badges)
    {
        m_badges = badges;
        list.Fill(badges, (GalleryPicture cell, string badge) => cell.Show(badge));
        grid.Fill(badges, (GalleryPicture cell, string badge) => cell.Show(badge));
    }
}

/// <summary>A badge in those lists, with its name or without.</summary>
public sealed class GalleryPicture : Component
{
    public Image icon = null!;
    public Text? nameText;

    public void Show(string badge)
    {
        icon.Sprite = badge;
        if (nameText != null)
            nameText.Value = badge;
    }
}
