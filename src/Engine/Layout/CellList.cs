using System.Diagnostics;

namespace Bandwagon.Engine;

/// <summary>
/// A list that is filled from records, with one template for all its cells:
/// <code>list.Fill(goods, (GoodCell cell, Good good) => cell.Populate(good));</code>
/// Filled again, each record keeps its cell and the list its place. So this is also the way to sort, add, remove and refresh. A cell is made when
/// it first comes into view.
/// </summary>
public sealed class CellList : Component
{
    private const float GlideSeconds = 0.25f;

    /// <summary>What making cells may take of a frame.</summary>
    private static readonly long s_share = Stopwatch.Frequency / 300;

    private readonly List<Entry> _entries = [];
    private Action<SceneObject, object> _show = (_, _) => { };
    private int _waiting;

    /// <summary>What every cell is made of.</summary>
    public Template Cell { get; set; } = null!;

    /// <summary>What the cells are put into, behind what it holds already; without one the list's own object.</summary>
    public SceneObject? Content { get; set; }

    /// <summary>Shown in place of the cells while there are none.</summary>
    public SceneObject? EmptyNote { get; set; }

    public int Count => _entries.Count;

    /// <summary>After the scroll views have moved.</summary>
    public override int UpdateOrder => 1001;

    private SceneObject Place => Content == null ? Object : Content;

    /// <summary>Shows these records in their order, each in a cell that has a component of the class asked for.</summary>
    /// <param name="key">Tells which records are the same thing, where they are made anew each time; otherwise equal ones are.</param>
    public void Fill<TCell, TRecord>(IEnumerable<TRecord> records, Action<TCell, TRecord> show, Func<TRecord, object>? key = null)
        where TCell : class
        where TRecord : notnull
    {
        _show = (root, record) =>
        {
            var cell = root.GetComponent<TCell>() ?? throw new InvalidOperationException($"{Cell.Name} is no {typeof(TCell).Name}.");
            show(cell, (TRecord)record);
        };
        var places = IsActive ? _entries.ConvertAll(entry => (entry, entry.Root.Box.Location)) : [];
        Replace(records.Select(record => new Keyed(key is null ? record : key(record), record)));
        foreach (var entry in _entries.Where(entry => entry.IsMade))
            Guard(nameof(Fill), () => _show(entry.Root, entry.Record));
        if (EmptyNote != null)
            EmptyNote.SetActive(_entries.Count == 0);
        Glide(places);
    }

    /// <summary>The cell of a record or key, made now if it hasn't been in view yet; null if there is none.</summary>
    public TCell? CellOf<TCell>(object key) where TCell : class
    {
        if (_entries.Find(entry => entry.Key.Equals(key)) is not { } entry)
            return null;
        if (!entry.IsMade)
            Make(entry);
        return entry.Root.GetComponent<TCell>();
    }

    /// <summary>The cells made so far. Those that haven't been in view yet needn't be told of changes.</summary>
    public IEnumerable<TCell> Cells<TCell>() where TCell : class =>
        _entries.FindAll(entry => entry.IsMade).Select(entry => entry.Root.GetComponent<TCell>()).OfType<TCell>();

    protected internal override void LateUpdate()
    {
        if (_waiting == 0)
            return;
        Object.LayoutNow();
        var view = View();
        var end = Stopwatch.GetTimestamp() + s_share;
        foreach (var entry in _entries)
        {
            if (entry.IsMade || !view.IntersectsWith(entry.Root.Box))
                continue;
            Make(entry);
            if (Stopwatch.GetTimestamp() > end)
                return;
        }
    }

    private void Replace(IEnumerable<Keyed> records)
    {
        var known = new Dictionary<object, Entry>();
        foreach (var entry in Enumerable.Reverse(_entries))
        {
            entry.Twin = known.GetValueOrDefault(entry.Key);
            known[entry.Key] = entry;
        }
        _entries.Clear();
        foreach (var (key, record) in records)
        {
            if (!known.Remove(key, out var entry))
                entry = new Entry(key, Cell.Reserve(Place));
            else if (entry.Twin is not null)
                known[key] = entry.Twin;
            entry.Record = record;
            _entries.Add(entry);
        }
        foreach (var left in known.Values)
        {
            for (var entry = left; entry is not null; entry = entry.Twin)
                entry.Root.Destroy();
        }
        _waiting = _entries.Count(entry => !entry.IsMade);
        var first = Place.Children.Count - _entries.Count;
        for (var i = 0; i < _entries.Count; i++)
        {
            if (!ReferenceEquals(Place.Children[first + i], _entries[i].Root))
                _entries[i].Root.SiblingIndex = first + i;
        }
    }

    private void Make(Entry entry)
    {
        entry.IsMade = true;
        _waiting--;
        Cell.Fill(entry.Root);
        Guard(nameof(Fill), () => _show(entry.Root, entry.Record));
        entry.Root.SetActive(true);
    }

    /// <summary>What is in view and a little more, as the cells see it.</summary>
    private SKRect View()
    {
        if (Place.GetComponentInParent<ScrollView>() is not { } scrolls || !Place.StageMatrix.TryInvert(out var inverse))
            return SKRect.Create(-SceneObject.Endless, -SceneObject.Endless, 2 * SceneObject.Endless, 2 * SceneObject.Endless);
        var view = inverse.MapRect(scrolls.Object.StageRect);
        return SKRect.Inflate(view, view.Width / 2, view.Height / 2);
    }

    /// <summary>Cells that have another place now go there instead of jumping.</summary>
    private void Glide(List<(Entry Entry, SKPoint Before)> places)
    {
        if (places.Count == 0)
            return;
        Object.LayoutNow();
        foreach (var (entry, before) in places)
        {
            var way = before - entry.Root.Box.Location;
            if (!entry.IsMade || entry.Root.IsDying || way == SKPoint.Empty)
                continue;
            entry.Root.Position += new Vector2(way.X, way.Y);
            entry.Root.MoveTo(entry.Rest, GlideSeconds, Ease.OutExpo);
        }
    }

    /// <summary>No pair of values: for those, unlike for objects, the runtime would have to compile its loops while a screen opens.</summary>
    private sealed record Keyed(object Key, object Record);

    private sealed class Entry(object key, SceneObject root)
    {
        public readonly object Key = key;
        public readonly SceneObject Root = root;

        /// <summary>Where it stands but for gliding.</summary>
        public readonly Vector2 Rest = root.Position;
        public object Record = key;
        public bool IsMade;

        /// <summary>Another one with the same key.</summary>
        public Entry? Twin;
    }
}
