namespace Quillfen;

/// <summary>The game's newspaper: its articles, and up to which one the player has read.</summary>
public sealed class GameNewsManager : ManagerSingleton<GameNewsManager>
{
    /// <summary>Under it the profile keeps the latest article that was seen.</summary>
    public const string GAME_NEWS_TAG = "last_seen_news";

    public GameNewsConfig? config { get; private set; }

    public override Steps Initialize()
    {
        config = ConfigManager.instance.GetConfig<GameNewsConfig>("config", "game_news");
        if (config == null)
            Log.Error("unable to load config.");
        // To who is new here all of it is old.
        if (SessionManager.instance.loadContext == LoadContext.NewUser)
            MarkNewsAsSeen();
        initialized = true;
        yield return Wait.Frame;
    }

    /// <summary>Null without any.</summary>
    public string? GetLatestNewsArticle() => config?.articles?.LastOrDefault();

    public bool HasUnseenNews() =>
        GetLatestNewsArticle() is { Length: > 0 } latest && latest != UserManager.instance.GetTag(GAME_NEWS_TAG, null, GameMode.Default);

    /// <summary>Also for who begins anew: today's paper was read already.</summary>
    public void MarkNewsAsSeen()
    {
        if (GetLatestNewsArticle() is { Length: > 0 } latest)
            UserManager.instance.SetTag(GAME_NEWS_TAG, latest, GameMode.Default);
    }
}
