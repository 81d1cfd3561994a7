namespace Quillfen;

/// <summary>How the cells of a reveal come and go. A new motion takes the place of one that still runs.</summary>
static class RevealMotion
{
    public static void Appear(SceneObject cell, float seconds)
    {
        cell.Scale = Vector2.Zero;
        cell.ScaleTo(1, seconds, Ease.OutBack);
    }

    public static void ShrinkAway(SceneObject cell, float seconds)
    {
        cell.Scale = Vector2.One;
        cell.ScaleTo(0, seconds, Ease.InBack);
    }

    /// <summary>Now and then a light runs over what was won.</summary>
    public static void LetShimmer(SceneObject cell, Image card, float interval)
    {
        var shimmer = cell.GetOrCreateComponent<ButtonShimmer>();
        (shimmer.picture, shimmer.shimmerInterval) = (card, interval);
    }
}
