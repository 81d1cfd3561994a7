namespace Quillfen;

/// <summary>A switch for each value that a key of a <see cref="GalleryTrial"/> can have.</summary>
public sealed class GalleryChoice : Component
{
    readonly List<Toggle> m_chips = [];
    bool m_isNeeded;

    /// <summary>One of the kinds of <see cref="GalleryNames"/>.</summary>
    public string Of = "";

    public string Key = "";

    /// <summary>The chosen one; "" leaves the key away. A key that has a value from the beginning always has one.</summary>
    public string Value = "";

    public void Fill(FigureRig? rig)
    {
        var names = (rig == null ? GalleryNames.Of(Of) : GalleryNames.Of(Of, rig)).ToList();
        if (!names.Contains(Value))
            Value = "";
        if (!names.SequenceEqual(m_chips.Select(c => c.Object.Name)))
        {
            Object.DestroyChildren();
            m_chips.Clear();
            m_chips.AddRange(names.Select(MakeChip));
        }
        m_chips.ForEach(c => c.IsOn = c.Object.Name == Value);
    }

    protected override void OnCreate() => m_isNeeded = Value != "";

    Toggle MakeChip(string name)
    {
        var chip = Template.Build("GalleryChip", Object);
        chip.Name = chip.GetComponentInChildren<Text>(includeInactive: true)!.Value = name;
        var toggle = chip.GetComponent<Toggle>()!;
        toggle.OnClick.Add(() =>
        {
            Value = name == Value && !m_isNeeded ? "" : name;
            Object.GetComponentInParent<GalleryTrial>()!.Refresh();
        });
        return toggle;
    }
}
