namespace Quillfen;

/// <summary>
/// Lets a list of a dialog use a wide window: where it would have to scroll, its cells stand in two or three columns, each as wide as the only one in a narrow
/// window. What holds the list grows with it: the window around it, or on a page of its own the list alone. A list that scrolls sideways just gets longer.
/// It belongs to the stack of the cells.
/// </summary>
public sealed class WideList : Component
{
    const float GLIDE_TIME = 0.3f;

    /// <summary>1 for what is read downwards, as places on a board.</summary>
    public int mostColumns = 3;

    /// <summary>Once one column isn't enough, it takes all that there is room for: where cells are of different heights, so that they end more evenly.</summary>
    public bool takesAll;

    ScrollView m_view = null!;

    /// <summary>What becomes wider: the nearest thing around the list that no layout places.</summary>
    SceneObject m_wide = null!;

    /// <summary>How wide the list is in a narrow window.</summary>
    float m_width;
    int m_columns = 1;

    /// <summary>The cells for which the columns were last counted, and what that depends on.</summary>
    SceneObject[] m_cells = [];
    (Vector2 stage, Vector2 view, Vector2 content, SceneObject? first) m_known;

    /// <summary>Just before the list scrolls, so that it shows no scrollbar that it doesn't need.</summary>
    public override int UpdateOrder => 999;

    (Vector2, Vector2, Vector2, SceneObject?) now =>
        (World.Current.StageSize, SizeOf(m_view.Object), SizeOf(m_view.Content), Object.Children.FirstOrDefault());

    /// <summary>The middle of the column that something stands in, for what is shown above or below it.</summary>
    public static float? FindMiddle(SceneObject thing) =>
        thing.GetComponentInParent<WideList>() is { m_columns: > 1 } list && list.Object.Children.FirstOrDefault(cell => cell.Holds(thing)) is { } cell
            ? cell.StageRect.MidX : null;

    /// <summary>Before anybody sees it.</summary>
    protected override void OnStart()
    {
        // The pages of the main screen stand side by side already.
        Enabled = mostColumns > 1 && DialogManager.exists && DialogManager.instance.m_dialogPanel.Holds(Object);
        if (!Enabled)
            return;
        m_view = Object.GetComponentInParent<ScrollView>()!;
        (m_wide, m_width) = (m_view.Object, m_view.Object.Width);
        while (m_wide.Parent is { } parent && !m_wide.IgnoresLayout && parent.GetComponent<ILayout>() != null)
            m_wide = parent;
        UseRoom();
    }

    protected override void LateUpdate()
    {
        var (stage, size) = (m_known.stage, SizeOf(m_wide));
        Object.LayoutNow();
        // A window that springs in is a picture until it stands.
        if (now == m_known || Object.GetComponentInParent<OnePicture>() is { Enabled: true })
            return;
        UseRoom();
        // Whoever resizes the game's window sees enough motion.
        if (m_wide != m_view.Object && m_wide.Width != size.X && World.Current.StageSize == stage)
            Object.GetComponentInParent<BaseDialog>()!.dialogRoot.ResizeFrom(size / SizeOf(m_wide), GLIDE_TIME);
    }

    static Vector2 SizeOf(SceneObject thing) => new(thing.Width, thing.Height);

    void UseRoom()
    {
        var room = Math.Clamp(StageFit.PagesIn(World.Current.StageSize.X), 1, mostColumns);
        if (m_view.Horizontal)
            Widen(Math.Clamp(m_view.Content.Width, m_width, m_width + ((room - 1) * StageFit.Page.X)) - m_view.Object.Width);
        else
            FindColumns(room);
        m_known = now;
    }

    void FindColumns(int room)
    {
        SceneObject[] cells = [.. Object.Children.Where(cell => cell.ActiveSelf)];
        room = Math.Clamp(cells.Length, 1, room);
        // Once beside each other they stay so, whatever is taken off the list. Another list begins anew.
        SetColumns(cells.Intersect(m_cells).Any() ? Math.Min(m_columns, room) : 1);
        // At once as many as it takes at least: each change lays out the whole window.
        while (m_columns < room && m_view.Content.Height > m_view.Object.Height + 1)
            SetColumns(takesAll ? room : Math.Clamp((int)(m_columns * m_view.Content.Height / m_view.Object.Height), m_columns + 1, room));
        m_cells = cells;
    }

    void SetColumns(int columns)
    {
        if (columns == m_columns)
            return;
        var stack = Object.GetComponent<Stack>()!;
        var width = (Object.Width - stack.Padding.X - stack.Padding.Z + stack.Spacing) / m_columns;
        stack.Columns = columns;
        m_view.NormalizedPosition = m_view.NormalizedPosition; // It stays at the same share of the list.
        Widen((columns - m_columns) * width);
        m_columns = columns;
    }

    void Widen(float by)
    {
        m_wide.Size += new Vector2(by, 0);
        Object.LayoutNow();
    }
}
