namespace Bandwagon.Engine;

/// <summary>
/// Somebody's head and shoulders in a frame, painted once and kept as a picture: for lists of people, where a <see cref="Figure"/> each would be
/// too much. Where a sprite is wanted, "politician:granny gold square" stands for one.
/// </summary>
public sealed class Portrait : Image
{
    private string _rig = "";
    private string _skin = FigureRig.Original;
    private string _face = "";
    private string _ground = "blue";
    private BadgeFrame _frame = BadgeFrame.Square;

    /// <summary>Name of a file in assets/figures; "" shows nobody.</summary>
    [Names(NameKind.Figure)]
    public string Rig
    {
        get => _rig;
        set => Show(ref _rig, value);
    }

    /// <summary>As <see cref="Figure.Skin"/>: "@anything" makes up a person.</summary>
    public string Skin
    {
        get => _skin;
        set => Show(ref _skin, value);
    }

    /// <summary>As <see cref="Figure.Face"/>.</summary>
    public string Face
    {
        get => _face;
        set => Show(ref _face, value);
    }

    /// <summary>Palette of the tile behind, or "upper,lower".</summary>
    public string Ground
    {
        get => _ground;
        set => Show(ref _ground, value);
    }

    public BadgeFrame Frame
    {
        get => _frame;
        set => Show(ref _frame, value);
    }

    private void Show<T>(ref T field, T value)
    {
        field = value;
        Sprite = _rig == "" ? "" : $"{_rig}:{_skin}:{_face} {_ground} {_frame}";
    }
}
