namespace Bandwagon.Engine;

/// <summary>
/// Pages side by side, one in view: the children of the content. A swipe takes them along and ends on the next page or back where it was.
/// Lists inside the pages scroll as ever.
/// </summary>
public class PageView : ScrollView
{
    private const float SnapSpeed = 8;
    private const float MinSwipe = 75;

    private readonly List<Action> _onArrival = [];
    private bool _isSnapping;

    public bool AllowSwipe { get; set; } = true;

    /// <summary>Gives the cells of the content's <see cref="Grid"/> the size of the view.</summary>
    public bool FillsPages { get; set; } = true;

    /// <summary>The page in view, or the one that is on its way there.</summary>
    public int Index { get; private set; }

    public int Count => Pages.Count();

    public Callbacks<int> OnIndexChanged { get; } = new();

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
        Index = index;
        if (onArrival is not null)
            _onArrival.Add(onArrival);
        _isSnapping = animate;
        if (!animate)
            Arrive();
        OnIndexChanged.Raise(index);
    }

    /// <summary>What lies on another page can't be chosen, so there is nothing to turn to.</summary>
    public override void Show(SceneObject descendant)
    {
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
            ShowPage(Index - MathF.Sign(pointer.Moved.X));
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
            grid.CellSize = new Vector2(Object.Width, Object.Height);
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
        ShowPage(Index + by);
        return Index != before;
    }

    private int Reachable(int by)
    {
        var next = Math.Clamp(Index + by, 0, Math.Max(Count - 1, 0));
        return MayShow(next) ? next : Index;
    }

    private float OffsetOf(int index) => Pages.ElementAtOrDefault(index) is { } page ? Math.Clamp(page.Box.Left, 0, X.Whole) : 0;

    private void Arrive()
    {
        _isSnapping = false;
        var callbacks = _onArrival.ToArray();
        _onArrival.Clear();
        foreach (var callback in callbacks)
            Guard(callback);
    }
}
