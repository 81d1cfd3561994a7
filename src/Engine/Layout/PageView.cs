namespace Bandwagon.Engine;

/// <summary>
/// Pages side by side: the children of the content. One of them is the chosen one, and in view with as many of its neighbours as there is room for. The row rests
/// in its middle and moves just as far as the chosen page asks for. A swipe takes it along and ends on the next page that wasn't in view, or back where it was.
/// Lists inside the pages scroll as ever.
/// </summary>
public class PageView : ScrollView
{
    private const float SnapSpeed = 8;
    private const float MinSwipe = 75;

    /// <summary>Differences of places below this are none.</summary>
    private const float Hair = 0.5f;

    private readonly List<Action> _onArrival = [];
    private bool _isSnapping;

    public bool AllowSwipe { get; set; } = true;

    /// <summary>Gives the cells of the content's <see cref="Grid"/> the height of the view, and the width of a page.</summary>
    public bool FillsPages { get; set; } = true;

    /// <summary>Of one page; 0 takes the width of the view, so that one is seen at a time.</summary>
    public float PageWidth { get; set; }

    /// <summary>The chosen page: it is in view, or on its way there.</summary>
    public int Index { get; private set; }

    public int Count => Pages.Count();

    /// <summary>Null while there are none.</summary>
    public SceneObject? ChosenPage => Pages.ElementAtOrDefault(Index);

    public Callbacks<int> OnIndexChanged { get; } = new();

    /// <summary>Raised before that when the row has to move for the new page.</summary>
    public Callbacks OnTurned { get; } = new();

    private IEnumerable<SceneObject> Pages => Content.Children.Where(c => c.ActiveSelf && !c.IgnoresLayout);

    /// <summary>Shows a page, the nearest one if there is none of that number. A page that may not be shown changes nothing and calls nobody.</summary>
    public void ShowPage(int index, bool animate = true, Action? onArrival = null)
    {
        index = Math.Clamp(index, 0, Math.Max(Count - 1, 0));
        if (!MayShow(index))
            return;
        if (index == Index)
        {
            onArrival?.Invoke();
            return;
        }
        var turns = MovesFor(index);
        Index = index;
        if (onArrival is not null)
            _onArrival.Add(onArrival);
        _isSnapping = animate;
        if (!animate)
            Arrive();
        if (turns)
            OnTurned.Raise();
        OnIndexChanged.Raise(index);
    }

    /// <summary>Wholly seen, once the row rests.</summary>
    public bool IsInView(int index)
    {
        if (index == Index)
            return true;
        var left = OffsetOf(Index);
        return Pages.ElementAtOrDefault(index) is { } page && page.Box.Left >= left - Hair && page.Box.Right <= left + Object.Width + Hair;
    }

    /// <summary>The row would have to move if this page were chosen.</summary>
    public bool MovesFor(int index) => MathF.Abs(OffsetOf(index) - OffsetOf(Index)) > Hair;

    /// <summary>What can be chosen is in view already, so there is nothing to turn to.</summary>
    public override void Show(SceneObject descendant) => Touch(Pages.ToList().FindIndex(page => page.Holds(descendant)));

    public override bool OnCatch(Pointer pointer)
    {
        var x = pointer.In(Content).X;
        Touch(Pages.ToList().FindIndex(page => x >= page.Box.Left && x < page.Box.Right));
        return base.OnCatch(pointer);
    }

    public override bool OnDragBegin(Pointer pointer)
    {
        if (!pointer.IsSideways || !MaySwipe)
            return false;
        X.Grab();
        return true;
    }

    public override void OnDragEnd(Pointer pointer)
    {
        base.OnDragEnd(pointer);
        _isSnapping = true;
        if (MathF.Abs(pointer.Moved.X) >= MinSwipe && MaySwipe)
            ShowPage(Next(-MathF.Sign(pointer.Moved.X)));
    }

    public override bool OnWheel(Vector2 steps) => MaySwipe && MathF.Abs(steps.X) > MathF.Abs(steps.Y) && Turn(MathF.Sign(steps.X));

    public override bool OnKey(Key key) => key is Key.Left or Key.Right && Turn(key == Key.Left ? -1 : 1, World.Current.Input.WasPressed(key));

    protected internal override void OnCreate()
    {
        (Horizontal, Vertical, ShowsScrollbar) = (true, false, false);
        base.OnCreate();
        Content.CullMargin = 0;
    }

    /// <summary>Swipes are taken now, with a finger or the wheel. Keys always turn the page.</summary>
    protected virtual bool MaySwipe => AllowSwipe;

    /// <summary>This page can be shown now.</summary>
    protected virtual bool MayShow(int index) => true;

    private protected override void FindRange()
    {
        if (FillsPages && Content.GetComponent<Grid>() is { } grid)
        {
            grid.Rows = 1;
            grid.CellSize = new Vector2(PageWidth > 0 ? PageWidth : Object.Width, Object.Height);
            Object.LayoutNow();
        }
        base.FindRange();
        if (X.IsFollowing)
            X.Limit(OffsetOf(Reachable(-1)), OffsetOf(Reachable(1)));
    }

    private protected override void Move(float seconds)
    {
        if (X.IsFollowing)
        {
            X.Advance(seconds);
            return;
        }
        var goal = OffsetOf(Index);
        if (_isSnapping && MathF.Abs(goal - X.Offset) > 0.001f * X.Whole)
        {
            X.Put(X.Offset + ((goal - X.Offset) * Math.Clamp(SnapSpeed * GameTime.Delta, 0, 1)));
            return;
        }
        X.Put(goal);
        if (_isSnapping)
            Arrive();
    }

    /// <summary>One page at a time. While that still comes, a wheel or key that goes on turning counts for nothing, but a new press does.</summary>
    private bool Turn(int by, bool isNew = false)
    {
        if (_isSnapping && !isNew)
            return false;
        var before = Index;
        ShowPage(Next(by));
        return Index != before;
    }

    /// <summary>A page that is touched becomes the chosen one, unless the row would move away under the pointer.</summary>
    private void Touch(int index)
    {
        if (index >= 0 && !MovesFor(index))
            ShowPage(index);
    }

    /// <summary>The next page on this side for which the row has to move, or the chosen one if there is none.</summary>
    private int Next(int by)
    {
        var next = Index + by;
        while (next >= 0 && next < Count && !MovesFor(next))
            next += by;
        return next >= 0 && next < Count ? next : Index;
    }

    private int Reachable(int by) => Next(by) is var next && MayShow(next) ? next : Index;

    /// <summary>Where the row rests while this page is chosen.</summary>
    private float OffsetOf(int index) =>
        Pages.ElementAtOrDefault(index)?.Box is { } page ? Math.Clamp(Math.Clamp(X.Whole / 2, MathF.Min(page.Right - Object.Width, page.Left), page.Left), 0, X.Whole) : 0;

    private void Arrive()
    {
        _isSnapping = false;
        var callbacks = _onArrival.ToArray();
        _onArrival.Clear();
        foreach (var callback in callbacks)
            Guard(callback);
    }
}
