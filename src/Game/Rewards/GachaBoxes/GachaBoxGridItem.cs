namespace Quillfen;

/// <summary>Something that a box holds, on the box's own page. A tap explains it.</summary>
public sealed class GachaBoxGridItem : GachaBoxItemIconAndLabel
{
    public override void Populate(string gachaBoxName, GachaBoxItemConfig boxItemConfig)
    {
        base.Populate(gachaBoxName, boxItemConfig);
        Refresh();
    }

    public void Refresh() => RefreshPullCount(true);

    public void OnClick() => GachaBoxInfoDialog.Open(m_gachaBoxName, m_boxItemConfig.name);
}
