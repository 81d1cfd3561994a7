namespace Bandwagon.Platform;

public enum AdEnding
{
    Watched,
    Left,
    Failed,
}

/// <summary>Where <see cref="LocalAds"/> shows what it has.</summary>
public interface IAdScreen
{
    /// <summary>Shows films one after the other, and tells once how it ended.</summary>
    /// <param name="films">Their names.</param>
    /// <param name="isForced">Nobody asked for it, so it is over quickly.</param>
    /// <param name="ended">To be called when the screen is free again.</param>
    void Play(IReadOnlyList<string> films, bool isForced, Action<AdEnding> ended);

    /// <summary>Shows the offers until the player has enough of them.</summary>
    void OpenWall(LocalAds ads, Action closed);
}

/// <summary>So many films in a row earn so many credits, once a day.</summary>
public sealed record AdOffer(string Name, int Films, int Credits);
