namespace Quillfen;

/// <summary>Where a tutorial wants the player to tap.</summary>
/// <param name="target">The hand sits on it.</param>
/// <param name="bright">What stays bright while the rest goes dark; null where nothing does.</param>
/// <param name="offset">Of the fingertip from the target's middle.</param>
public sealed record TutorialAim(SceneObject target, SceneObject? bright, Vector2 offset = default, float scale = 1, bool fromAbove = false)
{
    /// <summary>A hand on what can't be used yet would only make people impatient.</summary>
    public bool isShown { get; init; } = true;

    /// <summary>Everything that may be tapped: several where the player is to choose. The hand points at <see cref="target"/>, one of them.</summary>
    public IReadOnlyList<SceneObject> places { get; init; } = [target];

    /// <summary>Turns the palm aside, from where it would cover something or be cut off.</summary>
    public float rotation { get; init; }

    /// <summary>The hand leans to the other side, for what lies at the left edge.</summary>
    public bool isMirrored { get; init; }

    /// <summary>For tutorials that hold on to the player: a button beside the thing that lets go.</summary>
    public Action? leave { get; init; }

    /// <summary>What stays bright also glows around its edge; for what has one.</summary>
    public bool glows { get; init; } = true;
}
