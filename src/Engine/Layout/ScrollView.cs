using System.Diagnostics.CodeAnalysis;

namespace Bandwagon.Engine;

/// <summary>
/// A window onto content that is larger. It is moved by dragging, wheel and keys, or by code through <see cref="NormalizedPosition"/> or the
/// position of the content itself; code wins over the content's own momentum. Inside another scroll view the direction of the first
/// movement decides which of them scrolls. Without a size of its own it is as high as its content while there is room, and then scrolls.
/// </summary>
public class ScrollView : Component, IMeasured, IPointerDrag, IWheel, IKeyInput
{
    /// <summary>Across its direction nothing is cut so near its edges: shadows, tags on corners.</summary>
    private const float Margin = 24;

    private const float WheelStep = 96;
    private const float KeyStep = 72;

    private Vector2 _fixed = Vector2.One;
    private Vector2 _written;
    private float? _wanted;

    /// <summary>What scrolls: the child named "content", or else the first one.</summary>
    [AllowNull]
    public SceneObject Content { get; set; }

    public bool Vertical { get; set; } = true;

    public bool Horizontal { get; set; }

    /// <summary>Factor for the way of one wheel step.</summary>
    public float Sensitivity { get; set; } = 1;

    /// <summary>Shows where it is. Without one it makes a thin one that fades at rest, unless <see cref="ShowsScrollbar"/> is off.</summary>
    public Scrollbar? Scrollbar { get; set; }

    public bool ShowsScrollbar { get; set; } = true;

    /// <summary>The thin one lies beside the view, and not on content that reaches to its edge.</summary>
    public bool ScrollbarBeside { get; set; }

    /// <summary>From 0 to 1. Up and down 1 is the top; in a view that scrolls only sideways 0 is the left end.</summary>
    public float NormalizedPosition
    {
        get
        {
            if (_wanted is { } wanted)
                return wanted;
            var axis = Main;
            var share = axis.Whole <= 0 ? 0 : Math.Clamp(axis.Offset / axis.Whole, 0, 1);
            return IsSideways ? share : 1 - share;
        }
        set => _wanted = Math.Clamp(value, 0, 1);
    }

    /// <summary>After the other updates, so that what they did to the content shows in the same frame.</summary>
    public override int UpdateOrder => 1000;

    internal ScrollAxis X { get; } = new();

    internal ScrollAxis Y { get; } = new();

    private bool IsSideways => Horizontal && !Vertical;

    private ScrollAxis Main => IsSideways ? X : Y;

    public Vector2 Measure(Vector2 room) =>
        Content == null ? Vector2.Zero : Vector2.Min(Content.Measure(Vertical ? room with { Y = SceneObject.Endless } : room), room);

    /// <summary>Glides so far that a descendant lies wholly in view.</summary>
    public virtual void Show(SceneObject descendant)
    {
        if (Content == null)
            return;
        Object.LayoutNow();
        if (!Object.StageMatrix.TryInvert(out var inverse))
            return;
        const float Gap = 16;
        var box = inverse.MapRect(descendant.StageRect); // As the content stands now, wherever it glides.
        if (Vertical)
            Y.GlideTo(Y.Offset + Outside(box.Top - Gap, box.Bottom + Gap, Object.Height));
        if (Horizontal)
            X.GlideTo(X.Offset + Outside(box.Left - Gap, box.Right + Gap, Object.Width));
    }

    public virtual bool OnDragBegin(Pointer pointer)
    {
        var axis = pointer.IsSideways ? X : Y;
        if (!(pointer.IsSideways ? Horizontal : Vertical) || axis.Max <= axis.Min)
            return false;
        axis.Grab();
        return true;
    }

    public virtual void OnDragEnd(Pointer pointer)
    {
        X.Release();
        Y.Release();
    }

    void IPointerDrag.OnDrag(Pointer pointer)
    {
        var delta = pointer.DeltaIn(Object);
        if (X.IsHeld)
            X.Drag(delta.X);
        if (Y.IsHeld)
            Y.Drag(delta.Y);
    }

    public virtual bool OnCatch(Pointer pointer)
    {
        var isFlying = X.IsFlying || Y.IsFlying;
        if (isFlying)
        {
            X.Put(X.Offset);
            Y.Put(Y.Offset);
        }
        return isFlying;
    }

    public virtual bool OnWheel(Vector2 steps)
    {
        var moved = Vertical && steps.Y != 0 && Y.GlideBy(-steps.Y * WheelStep * Sensitivity);
        return (Horizontal && steps.X != 0 && X.GlideBy(steps.X * WheelStep * Sensitivity)) || moved;
    }

    public virtual bool OnKey(Key key)
    {
        var page = Main.View * 0.85f;
        return key switch
        {
            Key.Up => Vertical && Y.GlideBy(-KeyStep),
            Key.Down => Vertical && Y.GlideBy(KeyStep),
            Key.Left => Horizontal && X.GlideBy(-KeyStep),
            Key.Right => Horizontal && X.GlideBy(KeyStep),
            Key.PageUp => (Vertical || Horizontal) && Main.GlideBy(-page),
            Key.PageDown => (Vertical || Horizontal) && Main.GlideBy(page),
            Key.Home => (Vertical || Horizontal) && Main.GlideBy(-Main.Max),
            Key.End => (Vertical || Horizontal) && Main.GlideBy(Main.Max),
            _ => false,
        };
    }

    protected internal override void OnCreate()
    {
        if (Content == null)
        {
            Content = Object.Children.FirstOrDefault(c => c.Name == "content")
                ?? Object.Children.FirstOrDefault()
                ?? new SceneObject("content", Object);
        }
        if (Object.GetComponent<Clip>() is null)
            Object.AddComponent<Clip>().Margin = new Vector2(Horizontal ? 0 : Margin, Vertical ? 0 : Margin);
        Content.CullMargin ??= 100;
        Anchor();
    }

    protected internal override void OnStart()
    {
        if (Scrollbar == null && ShowsScrollbar)
            Scrollbar = Scrollbar.MakeThin(Object, IsSideways, ScrollbarBeside);
        if (Scrollbar != null)
            Scrollbar.OnChanged.Add(value => NormalizedPosition = value);
        LateUpdate();
    }

    protected internal override void LateUpdate()
    {
        if (Content == null)
            return;
        Anchor();
        Object.LayoutNow();
        FindRange();
        TakeOrders();
        Move(GameTime.RealDelta);
        Content.Position = _written = new Vector2(-X.Offset, -Y.Offset);
        if (Scrollbar != null)
            Scrollbar.Show(NormalizedPosition, Main.Whole <= 0 ? 1 : Main.View / (Main.View + Main.Whole));
    }

    protected internal override void OnDisable()
    {
        X.Stop();
        Y.Stop();
    }

    private protected virtual void FindRange()
    {
        X.SetRange(Content.Width, Object.Width);
        Y.SetRange(Content.Height, Object.Height);
    }

    private protected virtual void Move(float seconds)
    {
        if (Horizontal)
            X.Advance(seconds);
        if (Vertical)
            Y.Advance(seconds);
    }

    /// <summary>How far a span lies outside of 0 to length.</summary>
    private static float Outside(float from, float to, float length) => from < 0 ? from : MathF.Max(MathF.Min(to - length, from), 0);

    /// <summary>The content starts at the window's edge and is as long as what it holds.</summary>
    private void Anchor()
    {
        var content = Content;
        // What has scrolled once stays anchored so, also while it is locked.
        _fixed = Vector2.Min(_fixed, new Vector2(Horizontal ? 0 : 1, Vertical ? 0 : 1));
        content.AnchorMin *= _fixed;
        content.AnchorMax *= _fixed;
        content.Pivot *= _fixed;
        content.IsEndless = _fixed.Y == 0;
        if (content.GetComponent<ILayout>() is null)
            return;
        content.FitWidth |= _fixed.X == 0;
        content.FitHeight |= _fixed.Y == 0;
    }

    /// <summary>Positions that code has set, here or on the content, hold at once and end every momentum.</summary>
    private void TakeOrders()
    {
        var position = Content.Position;
        var isMoved = position != _written;
        if (!Horizontal)
            X.Put(-position.X);
        else if (isMoved)
            X.Jump(-position.X);
        if (!Vertical)
            Y.Put(-position.Y);
        else if (isMoved)
            Y.Jump(-position.Y);
        if (_wanted is not { } wanted)
            return;
        _wanted = null;
        Main.Jump((IsSideways ? wanted : 1 - wanted) * Main.Whole);
    }
}
