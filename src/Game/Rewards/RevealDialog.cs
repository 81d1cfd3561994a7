namespace Quillfen;

public enum RevealState
{
    NotPopulated = 0,
    Revealing = 1,
    RevealDone = 2,
    Closing = 3,
}

/// <summary>
/// A dark stage on which what was won springs in, one thing after the other. A tap anywhere brings all the rest at once, and one on the button goes on.
/// It only shows: whatever happens to it, the player has or gets what is on it.
/// </summary>
public abstract class RevealDialog : BaseDialog
{
    /// <summary>Seconds.</summary>
    const float FLIGHT = 0.5f;

    const float SMALL_BOX = 0.7f;

    /// <summary>Seconds between two cells, and from the burst at the end until it is gone.</summary>
    public float revealDelay = 0.2f;
    public float closeDelay = 0.5f;

    /// <summary>Seconds for which everybody holds their breath before the best one.</summary>
    public float suspense = 0.45f;

    /// <summary>However many there are, all others have come after so many seconds.</summary>
    public float longestReveal = 2;

    /// <summary>So much room lies above the cells for each row that isn't needed.</summary>
    public float paddingFactor;
    public int maxRows;
    public SceneObject? paddingLayout;

    public Template gridItemTemplate = null!;
    public Grid gridItemLayout = null!;
    public ScrollView gridItemScrollRect = null!;

    /// <summary>They all come flying out of this.</summary>
    public SceneObject source = null!;

    /// <summary>What stands below them. It shrinks where the last row would cover its rim.</summary>
    public SceneObject? box;

    /// <summary>What the best one is shown with, and where; it comes last.</summary>
    public Template heroTemplate = null!;
    public SceneObject heroPlace = null!;

    /// <summary>Says so when there is nothing to show.</summary>
    public SceneObject emptyNote = null!;

    /// <summary>Its children are the dialog's buttons.</summary>
    public SceneObject buttonPanel = null!;
    public SceneObject pfxHolder = null!;

    readonly List<IRevealCell> m_gridItems = [];
    bool m_skipReveal;

    public RevealState state { get; private set; }

    /// <summary>Bound to the whole stage.</summary>
    public void OnAnywhereClick() => m_skipReveal = true;

    public void OnContinueClick()
    {
        if (state == RevealState.Revealing)
            m_skipReveal = true;
        else if (state == RevealState.RevealDone)
            StartStep(CloseSequence());
    }

    /// <summary>Adds all cells, in the order in which they come.</summary>
    protected abstract void AddCells();

    protected void AddCell<TCell>(bool isHero, Action<TCell> populate) where TCell : Component, IRevealCell
    {
        var cell = isHero ? heroTemplate.Build<TCell>(heroPlace) : gridItemTemplate.Build<TCell>(gridItemLayout.Object);
        cell.Object.Scale = Vector2.Zero;
        populate(cell);
        m_gridItems.Add(cell);
    }

    protected override void OnEnable()
    {
        if (state == RevealState.NotPopulated)
        {
            gridItemLayout.Object.DestroyChildren();
            heroPlace.DestroyChildren();
            AddCells();
            emptyNote.SetActive(m_gridItems.Count == 0);
            SetPadding();
        }
        // Another dialog may have come in between: then all is shown at once, and the button is there again.
        m_skipReveal = state != RevealState.NotPopulated;
        SetButtonsActive(true);
        StartStep(RevealSequence());
    }

    void SetPadding()
    {
        if (paddingLayout == null)
            return;
        var columns = Math.Max(gridItemLayout.Columns, 1);
        var rows = (gridItemLayout.Object.Children.Count + columns - 1) / columns;
        paddingLayout.MinSize = paddingLayout.MinSize with { Y = Math.Max(paddingFactor * (maxRows - rows), 0) };
        if (box != null && rows >= maxRows)
            box.Scale = new(SMALL_BOX);
    }

    Steps RevealSequence()
    {
        state = RevealState.Revealing;
        yield return Wait.EndOfFrame; // Now all have their places.
        var delay = Math.Min(revealDelay, longestReveal / Math.Max(m_gridItems.Count, 1));
        foreach (var cell in m_gridItems)
        {
            var place = ((Component)cell).Object;
            var isHero = heroPlace.Holds(place);
            if (cell != m_gridItems[0])
                yield return Pause(isHero ? suspense : delay);
            if (!isHero)
            {
                place.Scale = Vector2.One; // The list makes room for all of it.
                gridItemScrollRect.Show(place);
            }
            cell.RevealIn();
            if (!isHero) // The best one would pass behind all the others.
                FlyOut(place);
            if (isHero || !m_skipReveal)
                AudioManager.instance.Play(isHero ? "reveal_best" : "reveal_item");
        }
        state = RevealState.RevealDone;
    }

    void FlyOut(SceneObject cell)
    {
        var (from, to) = (source.StageRect, cell.StageRect);
        cell.Position = new(from.MidX - to.MidX, from.MidY - to.MidY);
        cell.MoveTo(Vector2.Zero, FLIGHT, Ease.OutExpo);
    }

    /// <summary>Over at once for who has seen enough.</summary>
    Wait Pause(float seconds)
    {
        var end = GameTime.RealNow + seconds;
        return Wait.Until(() => m_skipReveal || GameTime.RealNow >= end);
    }

    Steps CloseSequence()
    {
        state = RevealState.Closing;
        SetButtonsActive(false);
        PFXManager.instance.Play("star_burst", pfxHolder);
        m_gridItems.ForEach(cell => cell.RevealOut());
        yield return Wait.RealSeconds(closeDelay);
        OnCloseButtonClick();
    }

    void SetButtonsActive(bool active)
    {
        foreach (var button in buttonPanel.Children)
            button.SetActive(active);
    }
}
