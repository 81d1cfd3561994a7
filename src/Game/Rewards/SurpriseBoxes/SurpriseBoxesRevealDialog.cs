namespace Quillfen;

/// <summary>Shows surprises that were drawn, and tells who opened it when it is gone, however it went.</summary>
public sealed class SurpriseBoxesRevealDialog : RevealDialog
{
    public static class Events
    {
        public static readonly Callbacks OnRevealSequenceFinished = new();
    }

    public List<SurpriseItem> items = [];
    bool m_isOver;

    /// <summary>Called once.</summary>
    public Callbacks OnClose { get; } = new();

    public void Populate(List<SurpriseItem> items) => this.items = items;

    public override void OnClosed()
    {
        base.OnClosed();
        Finish();
    }

    /// <summary>A single one has the stage to itself.</summary>
    protected override void AddCells() =>
        items.ForEach(item => AddCell<SurpriseRevealGridItem>(items.Count == 1, cell => cell.Populate(item, scaleZero: true)));

    /// <summary>It may also go with the whole screen.</summary>
    protected override void OnDestroy() => Finish();

    void Finish()
    {
        if (m_isOver)
            return;
        m_isOver = true;
        OnClose.Raise();
        Events.OnRevealSequenceFinished.Raise();
    }
}
