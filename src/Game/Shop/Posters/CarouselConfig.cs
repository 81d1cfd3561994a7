namespace Quillfen;

/// <summary>How the pages of featured items turn.</summary>
public sealed class CarouselConfig
{
    /// <summary>Share of the way from the first to the last page for each frame.</summary>
    public float scrollSpeed;
    /// <summary>Seconds of rest after the player's touch.</summary>
    public int interactionDelay;
    /// <summary>Seconds between two turns.</summary>
    public float scrollDelay;
    /// <summary>Of a page, in units of the stage.</summary>
    public int itemWidth = 440;
    /// <summary>What is shown, by the names in the shop.</summary>
    public List<string> items = [];
}
