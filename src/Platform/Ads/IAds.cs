namespace Bandwagon.Platform;

/// <summary>Shows films that pay whoever watches them, short ones between two chapters, and a wall of offers. All its answers come on a later frame.</summary>
public interface IAds
{
    /// <summary>Whether it may remember what this player has seen.</summary>
    void SetConsent(bool isGiven);

    void Start(IAdsListener listener);

    bool IsVideoAvailable { get; }

    void ShowVideo();

    void LoadInterstitial();

    bool IsInterstitialReady { get; }

    void ShowInterstitial();

    /// <summary>The note comes back with what is earned there.</summary>
    void ShowOfferWall(string note = "");

    /// <summary>Delivers every credit that isn't finished, also those delivered before.</summary>
    void RequestCredits();

    /// <summary>The player has what was earned. False if that couldn't be noted, and then it is delivered again.</summary>
    bool FinishCredit(string id);
}

public interface IAdsListener
{
    void OnVideoOpened();

    void OnVideoEnded();

    /// <summary>It was watched. May also come a little after <see cref="OnVideoClosed"/>.</summary>
    void OnVideoRewarded();

    void OnVideoClosed();

    void OnVideoShowFailed(AdsError error);

    void OnInterstitialReady();

    void OnInterstitialShown();

    void OnInterstitialClosed();

    void OnOfferWallOpened();

    void OnOfferWallClosed();

    void OnOfferWallShowFailed(AdsError error);

    void OnOfferWallCredited(AdsCredit credit);

    void OnCreditRequestFailed(AdsError error);
}

public sealed record AdsError(int Code, string Description);

/// <summary>What an offer has earned.</summary>
public sealed record AdsCredit(string Id, int Credits, string Note = "");
