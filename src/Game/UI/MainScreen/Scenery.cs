namespace Quillfen;

/// <summary>What stands behind the pages, and beside them in a wide window. The sides give way as the row of pages opens.</summary>
public sealed class Scenery : Component
{
    public SceneObject leftSide = null!;
    public SceneObject rightSide = null!;

    /// <summary>As wide as what is seen of the row.</summary>
    public SceneObject row = null!;

    /// <summary>Runs on below the pages from one side of a wide window to the other. The page that has it in front has it by itself.</summary>
    public SceneObject? ground;

    Vector2 m_side;
    float m_reach;

    protected override void OnCreate() => (m_side, m_reach) = (rightSide.Position, row.Size.X / 2);

    protected override void Update()
    {
        if (DialogGrid.instance == null)
            return;
        var reach = DialogGrid.instance.reach;
        row.Size = row.Size with { X = reach * 2 };
        rightSide.Position = m_side with { X = m_side.X + reach - m_reach };
        leftSide.Position = m_side with { X = m_reach - reach - m_side.X };
        if (ground != null)
            ground.SetActive(World.Current.StageSize.X > m_reach * 2 + 1);
    }
}
