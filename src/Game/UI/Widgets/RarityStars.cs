namespace Quillfen;

/// <summary>How rare something is, for whoever can't tell by the colour: a star for common things, and one more for each step up.</summary>
public sealed class RarityStars : Component
{
    public Pips stars = null!;

    /// <param name="rarity">0 for what has none.</param>
    public void Show(int rarity)
    {
        stars.Max = stars.Value = rarity;
        Object.SetActive(rarity > 0);
    }
}
