namespace Bandwagon.Platform;

/// <summary>The game's way to its publisher. There is one at a time.</summary>
public sealed class MarravistaAPI : IDisposable
{
    private static MarravistaAPI? s_instance;

    private readonly IPublisher _publisher;

    private MarravistaAPI(IPublisher publisher) => _publisher = publisher;

    public static MarravistaSettings Settings { get; } = new();

    public IServices Services => _publisher.Services;

    public IMobile Mobile => _publisher.Mobile;

    public IStats Stats => _publisher.Stats;

    public IAnalytics Analytics => _publisher.Analytics;

    public bool IsReady => _publisher.IsReady;

    /// <summary>Starts the publisher's services with the <see cref="Settings"/>. While they run, a second start gives back the first.</summary>
    public static MarravistaAPI Initialize(long gameId, string apiKey, Action<string, string> onEvent, IPublisher publisher)
    {
        if (s_instance is not null)
        {
            LogWarn("Marravista already initialized, returning");
            return s_instance;
        }
        s_instance = new MarravistaAPI(publisher);
        publisher.Start(gameId, apiKey, Settings.ToJson(), onEvent);
        return s_instance;
    }

    public void OnPause()
    {
        Analytics.UpdateCommonProps();
        _publisher.OnPause();
    }

    public void OnResume()
    {
        Analytics.UpdateCommonProps();
        _publisher.OnResume();
    }

    /// <summary>Ends it; the next start begins anew.</summary>
    public void Dispose()
    {
        (_publisher as IDisposable)?.Dispose();
        if (s_instance == this)
            s_instance = null;
    }

    internal static void LogWarn(string message) => PlatformLog.Warning("MarravistaAPI: WARN: " + message);
}
