namespace Bandwagon.Engine;

/// <summary>
/// Where an object stands. Units are stage units, y grows downwards, angles turn clockwise in degrees.
/// Its box comes from its anchors (shares of the parent's box) plus <see cref="Size"/>, or from the parent's layout;
/// <see cref="Position"/> then shifts it from there, so moving never lays anything out again.
/// A new object fills its parent.
/// </summary>
public sealed partial class SceneObject
{
    /// <summary>Stands for unlimited height. No infinity, since layouts subtract from it.</summary>
    internal const float Endless = 1e6f;

    private Vector2 _anchorMin = Vector2.Zero;
    private Vector2 _anchorMax = Vector2.One;
    private Vector2 _pivot = new(0.5f, 0.5f);
    private Vector2 _size;
    private Vector2 _position;
    private Vector2 _scale = Vector2.One;
    private float _rotation;
    private bool _fitWidth;
    private bool _fitHeight;
    private bool _ignoresLayout;
    private Vector2 _minSize;
    private Vector2 _maxSize;
    private float _grow;
    private bool _isMeasured;
    private SKRect _box;
    private bool _layoutDirty = true;
    private bool _childDirty = true;

    /// <summary>Upper left anchor, as a share of the parent's box.</summary>
    public Vector2 AnchorMin { get => _anchorMin; set => Set(ref _anchorMin, value, true); }

    /// <summary>Lower right anchor; equal to the upper left one for a box of fixed size.</summary>
    public Vector2 AnchorMax { get => _anchorMax; set => Set(ref _anchorMax, value, true); }

    /// <summary>The point of its own box, as a share, that sits on the anchor and that it scales and turns about.</summary>
    public Vector2 Pivot { get => _pivot; set => Set(ref _pivot, value, true); }

    /// <summary>Size beyond the span of the anchors.</summary>
    public Vector2 Size { get => _size; set => Set(ref _size, value, true); }

    /// <summary>Shift from the place that anchors or the parent's layout give.</summary>
    public Vector2 Position { get => _position; set => Set(ref _position, value, false); }

    public Vector2 Scale { get => _scale; set => Set(ref _scale, value, false); }

    public float Rotation { get => _rotation; set => Set(ref _rotation, value, false); }

    /// <summary>As wide as its content asks.</summary>
    public bool FitWidth { get => _fitWidth; set => Set(ref _fitWidth, value, true); }

    /// <summary>As high as its content asks at its width.</summary>
    public bool FitHeight { get => _fitHeight; set => Set(ref _fitHeight, value, true); }

    /// <summary>The parent's layout leaves it alone: its anchors place it.</summary>
    public bool IgnoresLayout { get => _ignoresLayout; set => Set(ref _ignoresLayout, value, true); }

    /// <summary>Least size that it asks of a layout and of fitting.</summary>
    public Vector2 MinSize { get => _minSize; set => Set(ref _minSize, value, true); }

    /// <summary>Greatest size that it takes, however much room there is; 0 for any.</summary>
    public Vector2 MaxSize { get => _maxSize; set => Set(ref _maxSize, value, true); }

    /// <summary>Share of a stack's free space that it takes; 0 takes none.</summary>
    public float Grow { get => _grow; set => Set(ref _grow, value, true); }

    /// <summary>Its box after the last layout, in the parent's coordinates, before scaling and turning.</summary>
    public SKRect Box => SKRect.Create(_box.Left + _position.X, _box.Top + _position.Y, _box.Width, _box.Height);

    public float Width => _box.Width;

    public float Height => _box.Height;

    /// <summary>From own coordinates (0, 0 is the upper left corner of its box) to the parent's.</summary>
    public SKMatrix Matrix
    {
        get
        {
            var left = _box.Left + _position.X;
            var top = _box.Top + _position.Y;
            if (_rotation == 0 && _scale == Vector2.One)
                return SKMatrix.CreateTranslation(left, top);
            var px = _pivot.X * _box.Width;
            var py = _pivot.Y * _box.Height;
            var radians = _rotation * MathF.PI / 180;
            var (sin, cos) = _rotation == 0 ? (0f, 1f) : MathF.SinCos(radians);
            float a = cos * _scale.X, b = -sin * _scale.Y, c = sin * _scale.X, d = cos * _scale.Y;
            return new SKMatrix(a, b, left + px - (a * px) - (b * py), c, d, top + py - (c * px) - (d * py), 0, 0, 1);
        }
    }

    /// <summary>From own coordinates to those of the window's whole stage.</summary>
    public SKMatrix StageMatrix => Parent is null ? Matrix : Parent.StageMatrix.PreConcat(Matrix);

    /// <summary>The box around it on the stage.</summary>
    public SKRect StageRect => StageMatrix.MapRect(SKRect.Create(Width, Height));

    /// <summary>It scrolls, so its content may be higher than its parent.</summary>
    internal bool IsEndless { get; set; }

    /// <summary>Its size depends on what it holds.</summary>
    private bool FollowsContent => _isMeasured || _fitWidth || _fitHeight;

    /// <summary>Fixed size at a point of the parent: the same share of both boxes lies on each other ((0, 0) upper left, (0.5, 1) bottom centre).</summary>
    public SceneObject Place(Vector2 share, Vector2 size, Vector2 offset = default)
    {
        AnchorMin = AnchorMax = Pivot = share;
        Size = size;
        Position = offset;
        return this;
    }

    /// <summary>Fills the parent but for these margins.</summary>
    public SceneObject Fill(float left = 0, float top = 0, float right = 0, float bottom = 0)
    {
        AnchorMin = Vector2.Zero;
        AnchorMax = Vector2.One;
        Size = new Vector2(-left - right, -top - bottom);
        Position = new Vector2(left + ((-left - right) * Pivot.X), top + ((-top - bottom) * Pivot.Y));
        return this;
    }

    /// <summary>Shifts it so that its box lies here on the stage.</summary>
    public void MoveTo(SKRect stageRect)
    {
        LayoutNow();
        if (!(Parent is null ? SKMatrix.Identity : Parent.StageMatrix).TryInvert(out var toParent))
            return;
        var target = toParent.MapPoint(stageRect.MidX, stageRect.MidY);
        Position += new Vector2(target.X - Box.MidX, target.Y - Box.MidY);
    }

    /// <summary>To be called by a component whose content changed its size. Costs nothing where no size depends on content.</summary>
    public void ContentChanged()
    {
        if (FollowsContent)
            LayoutChanged();
    }

    /// <summary>Lays it out again before the next drawing, with all that depend on its size.</summary>
    public void LayoutChanged()
    {
        var o = this;
        o._layoutDirty = true;
        while (o.Parent is { } parent)
        {
            parent._layoutDirty = true;
            o = parent;
            if (!o.FollowsContent)
                break;
        }
        for (; o is not null && !o._childDirty; o = o.Parent)
            o._childDirty = true;
        World.Current.StageChanged();
    }

    /// <summary>Lays out now what has changed, so that sizes can be read in this frame.</summary>
    public void LayoutNow() => World.Current.LayoutNow();

    /// <summary>The size that it asks of a layout with this much room. Its anchors don't count there, so 0 means: none of its own.</summary>
    public Vector2 Measure(Vector2 room)
    {
        var asked = Vector2.Max(_size, Vector2.Zero);
        return Vector2.Max(Fit(asked, asked.X > 0 ? room with { X = asked.X } : room, room.X), _minSize);
    }

    /// <summary>For layouts: what its content asks, for children that say no size themselves. From now on they hear when that changes.</summary>
    public Vector2 MeasureContent(Vector2 room)
    {
        _isMeasured = true;
        var content = _minSize;
        var layout = GetComponent<ILayout>();
        foreach (var component in _components)
        {
            // Beside a layout, a picture or text on the same object is only its background, whose size doesn't count.
            if (component is not IMeasured measured || component.IsDestroyed || (layout is not null && !ReferenceEquals(layout, component)))
                continue;
            if (component.Enabled)
                content = Vector2.Max(content, SizeOf(component, measured, room));
            else if (component is ILayout)
                content = Vector2.Max(content, new Vector2(Width, Height)); // A layout that is switched off keeps the room that it had.
        }
        return content;
    }

    /// <summary>For layouts: gives it its box in the parent's coordinates.</summary>
    public void Put(SKRect box)
    {
        if (box == _box)
            return;
        if (box.Width != _box.Width || box.Height != _box.Height)
            _layoutDirty = true;
        _box = box;
    }

    internal void Arrange()
    {
        if (!_layoutDirty && !_childDirty)
            return;
        var own = _layoutDirty;
        _layoutDirty = _childDirty = false;
        if (own)
        {
            var layout = GetComponent<ILayout>();
            var isOff = layout is Component { Enabled: false };
            if (!isOff && layout is not null)
                Arrange(layout);
            foreach (var child in _children)
            {
                if (layout is null || child._ignoresLayout || (isOff && child._box == SKRect.Empty))
                    child.PutByAnchors(new Vector2(Width, Height));
            }
        }
        foreach (var child in _children)
        {
            if (child._activeSelf)
                child.Arrange();
        }
    }

    internal void PutByAnchors(Vector2 parent)
    {
        var from = parent * _anchorMin;
        var span = parent * (_anchorMax - _anchorMin);
        var size = Vector2.Max(span + _size, Vector2.Zero);
        size = Fit(size, size with { Y = IsEndless ? Endless : parent.Y }, parent.X);
        var corner = from + (span * _pivot) - (size * _pivot);
        Put(SKRect.Create(corner.X, corner.Y, size.X, size.Y));
    }

    /// <summary>Replaces the sides that follow the content: by what the content asks, or the least size if that is more.</summary>
    private Vector2 Fit(Vector2 size, Vector2 room, float widest)
    {
        if (!_fitWidth && !_fitHeight)
            return AtMost(size);
        if (_fitWidth)
            room.X = widest;
        var content = MeasureContent(AtMost(room));
        return AtMost(new Vector2(_fitWidth ? content.X : size.X, _fitHeight ? content.Y : size.Y));
    }

    private Vector2 AtMost(Vector2 size) => new(
        _maxSize.X > 0 ? MathF.Min(size.X, _maxSize.X) : size.X,
        _maxSize.Y > 0 ? MathF.Min(size.Y, _maxSize.Y) : size.Y);

    /// <summary>What can't be measured has no size, and the rest of the stage is still laid out.</summary>
    private static Vector2 SizeOf(Component component, IMeasured measured, Vector2 room)
    {
        try
        {
            return measured.Measure(room);
        }
        catch (Exception e)
        {
            World.Current.ReportFailure(component, nameof(Measure), e);
            return Vector2.Zero;
        }
    }

    private void Arrange(ILayout layout)
    {
        try
        {
            layout.Arrange(new Vector2(Width, Height));
        }
        catch (Exception e)
        {
            World.Current.ReportFailure((Component)layout, nameof(Arrange), e);
        }
    }

    private void Set<T>(ref T field, T value, bool layout) where T : IEquatable<T>
    {
        if (field.Equals(value))
            return;
        field = value;
        if (layout)
            LayoutChanged();
        else
            World.Current.StageChanged();
    }
}
