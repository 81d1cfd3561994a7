namespace Quillfen;

/// <summary>Where a tutorial wants the player to tap.</summary>
/// <param name="target">The hand sits on it.</param>
/// <param name="bright">What stays bright while the rest goes dark; null where nothing does.</param>
/// <param name="offset">Of the fingertip from the target's middle.</param>
public sealed record TutorialAim(SceneObject target, SceneObject? bright, Vector2 offset = default, float scale = 1, bool fromAbove = false)
{
    /// <summary>A hand on what can't be used yet would only make people impatient.</summary>
    public bool isShown { get; init; } = true;

    /// <summary>What stays bright also glows around its edge; for what has one.</summary>
    public bool glows { get; init; } = true;
}
