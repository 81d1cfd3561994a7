namespace Quillfen;

/// <summary>Something that the automated player does.</summary>
public interface IBotAction
{
    void Execute();
}

/// <summary>Turns an entry of a profile into actions. A tool may bind one with more of them.</summary>
public interface IBotActionMap
{
    List<IBotAction> CreateFromProfileData(BotStateAction botStateAction);
}

public interface IBotController
{
    void BotStarted();

    void BotStopped();
}

/// <summary>The automated player as the rest of the game sees it: while it plays, nobody waits for celebrations and no leaderboard hears of it.</summary>
public sealed partial class BotController : IBotController
{
    bool m_running;

    /// <summary>Null before the game has begun.</summary>
    public static BotController? instance =>
        ConfigureBindings.instance.initialized ? InterfaceMapper.instance.GetInstance<IBotController>() as BotController : null;

    public void BotStarted() => m_running = true;

    public void BotStopped() => m_running = false;

    public bool IsRunning() => m_running;

    /// <summary>It plays the game itself, never inside another program.</summary>
    public bool IsEditor() => false;
}

public sealed class ConfigureBindings
{
    public static ConfigureBindings instance { get; } = new();

    public bool initialized { get; private set; }

    /// <summary>Once for each process.</summary>
    public void Initialize()
    {
        if (initialized)
            return;
        initialized = true;
        InterfaceMapper.instance.Bind<IBotActionMap>().ToSingleton<BotActionMap>();
        InterfaceMapper.instance.Bind<IBotController>().ToSingleton<BotController>();
    }
}
