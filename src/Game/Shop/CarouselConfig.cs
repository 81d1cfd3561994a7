namespace Quillfen;

/// <summary>How the pages of featured items turn.</summary>
public sealed class CarouselConfig
{
    /// <summary>Of the whole way, for each frame.</summary>
    public float scrollSpeed;
    /// <summary>Seconds of rest after the player's touch.</summary>
    public int interactionDelay;
    /// <summary>Seconds between two turns.</summary>
    public float scrollDelay;
    public int itemWidth;
    public List<string>? items;
}
