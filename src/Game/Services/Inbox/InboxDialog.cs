namespace Quillfen;

/// <summary>The post: gifts by the day on which they were sent. A pigeon brings them, and sleeps when there is nothing to bring.</summary>
public sealed class InboxDialog : BaseDialog
{
    const int NEWS = 3;

    public SceneObject inboxEmpty = null!;
    public SceneObject inboxFull = null!;

    /// <summary>Each cell is an <see cref="InboxGridItem"/>.</summary>
    public CellList gridItemLayout = null!;

    /// <summary>The latest of the paper, below the gifts.</summary>
    public CellList newsLayout = null!;

    static GameMode mode => GameManager.instance.gameMode;

    public void Populate()
    {
        var items = InboxManager.instance.GetInboxItems(mode);
        inboxEmpty.SetActive(items == null);
        inboxFull.SetActive(items != null);
        gridItemLayout.Fill(items ?? [], (InboxGridItem cell, KeyValuePair<string, InboxItemModel> item) => cell.Populate(item.Key, item.Value), item => item.Key);
        newsLayout.Fill((GameNewsManager.instance.config?.articles ?? []).TakeLast(NEWS).Reverse(), (GameNewsGridItem cell, string article) => cell.Populate(article));
    }

    /// <summary>Who has read the post may read the paper.</summary>
    public void OnNewsClick()
    {
        OnCloseButtonClick();
        DialogHelper.Open<GameNewsDialog>(dialog => dialog.Populate());
    }

    protected override void OnStart()
    {
        base.OnStart();
        InboxManager.instance.inboxItemClaimedCallBacks.Add(Populate);
    }
}
