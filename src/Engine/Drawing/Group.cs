namespace Bandwagon.Engine;

/// <summary>Fades its object with all descendants as one picture, and switches their controls.</summary>
public sealed class Group : Component
{
    private float _alpha = 1;
    private bool _interactable = true;

    public float Alpha
    {
        get => _alpha;
        set
        {
            if (_alpha == value)
                return;
            _alpha = value;
            World.Current.StageChanged();
        }
    }

    /// <summary>Controls below it can be used.</summary>
    public bool Interactable
    {
        get => _interactable;
        set
        {
            if (_interactable == value)
                return;
            _interactable = value;
            World.Current.StageChanged();
        }
    }

    /// <summary>Off: the pointer goes through it and all below it.</summary>
    public bool TakesPointer { get; set; } = true;
}
