namespace Bandwagon.Platform;

/// <summary>What the publisher of a game offers it: accounts with a window of their own, statistics and events.</summary>
public interface IPublisher
{
    IServices Services { get; }

    IMobile Mobile { get; }

    IStats Stats { get; }

    IAnalytics Analytics { get; }

    /// <summary>It knows who plays.</summary>
    bool IsReady { get; }

    /// <param name="gameId">The game's number at the publisher.</param>
    /// <param name="apiKey">The game's key there.</param>
    /// <param name="settings">All of <see cref="MarravistaSettings"/> as JSON.</param>
    /// <param name="onEvent">Hears of what happens there by name, always on a later frame, with the values as JSON.</param>
    void Start(long gameId, string apiKey, string settings, Action<string, string> onEvent);

    void OnPause();

    void OnResume();
}

/// <summary>Who plays.</summary>
public interface IServices
{
    /// <summary>Nobody has signed in.</summary>
    bool IsGuest();

    /// <summary>0 for a guest.</summary>
    long GetUserId();

    /// <summary>Proves to others that it is this user. Whoever has it can play with the account, so it belongs in no log.</summary>
    string? GetGameAuthToken();

    string? GetUsername();
}

/// <summary>What the publisher shows.</summary>
public interface IMobile
{
    /// <summary>Whether it puts a button of its own over the game.</summary>
    void ButtonSetNativeRendering(bool isOn);

    /// <summary>Opens the window for signing in and out.</summary>
    void OpenMarravistaWindow();
}

public interface IStats
{
    void Submit(string name, long value);
}
