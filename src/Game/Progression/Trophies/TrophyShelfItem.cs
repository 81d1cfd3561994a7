namespace Quillfen;

/// <summary>The place of a trophy in the cabinet. Until it is won only its shadow stands there.</summary>
public sealed class TrophyShelfItem : Component
{
    /// <summary>They come one after the other: so many pictures at once would hold up a frame.</summary>
    const float GAP = 0.006f;

    public Image icon = null!;

    /// <summary>Covers what isn't won yet.</summary>
    public SKColor missingWash;

    TrophyEntry? m_entry;

    public void Populate(TrophyEntry entry)
    {
        m_entry = entry;
        Refresh();
    }

    public void Refresh()
    {
        if (m_entry is not { } entry)
            return;
        icon.Sprite = entry.GetIcon();
        icon.Wash = entry.GetCurrentTier() > 0 ? SKColors.Transparent : missingWash;
    }

    protected override void OnStart()
    {
        icon.Object.SetActive(false);
        Tween.Value(this, 0, 1, GAP, _ => { }).Delay(Object.SiblingIndex * GAP).OnDone(() => icon.Object.SetActive(true));
    }
}
