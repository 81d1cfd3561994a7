namespace Quillfen;

public static class BotEventKeys
{
    public const string BOT_COMPLETE = "BotEventKeys.BOT_COMPLETE";
}

/// <summary>
/// Sends the automated player out and calls it back. Nothing in the game does: it is for tools that balance the game or look for faults. The end of a run is
/// told on the <see cref="EventBus"/>.
/// </summary>
public sealed class MrBotController
{
    readonly BotTriggerEventController m_eventController;
    MrBot? m_mrBot;
    MrBotSettings? m_settings;

    MrBotController()
    {
        Log.Info("CREATE CONTROLLER");
        m_eventController = new(OnActivateTrigger);
    }

    public static MrBotController instance { get; } = new();

    public void StartMrBot(MrBotSettings settings)
    {
        m_settings = settings;
        if (!GameManager.exists || !GameManager.instance.initialized)
        {
            Log.Error("Can only be run in game");
            return;
        }
        StopMrBot(); // There is one at a time.
        InterfaceMapper.instance.GetInstance<IBotController>().BotStarted();
        m_eventController.AddListeners();
        m_mrBot = CreateMrBot.Execute();
        m_mrBot.onComplete = StopMrBot;
        m_mrBot.Execute(settings);
    }

    public void StopMrBot()
    {
        if (!IsRunning())
            return;
        InterfaceMapper.instance.GetInstance<IBotController>().BotStopped();
        m_eventController.RemoveListeners();
        m_mrBot!.Stop();
        m_mrBot.DestroyMyself();
        m_mrBot = null;
        RetirementManager.instance.ComputeBankedPrestige();
        EventBus.instance.DispatchEvent(BotEventKeys.BOT_COMPLETE);
    }

    public bool IsRunning() => m_mrBot != null;

    public MrBot? GetMrBot() => m_mrBot;

    public MrBotSettings? GetSettings() => m_settings;

    public void OnActivateTrigger(string triggerName)
    {
        if (IsRunning())
            m_mrBot!.ActivateTrigger(triggerName);
    }
}

/// <summary>Hears of great moments in the game and names the trigger that a profile has for each.</summary>
public sealed class BotTriggerEventController
{
    readonly Action<string> m_triggerCallback;
    readonly Dictionary<string, EventCallback> m_listenerMap;

    public BotTriggerEventController(Action<string> triggerCallback)
    {
        m_triggerCallback = triggerCallback;
        m_listenerMap = new()
        {
            ["PostAscend"] = () => CallTrigger(MrBot.ON_BOT_START),
            ["PostRetire"] = () => CallTrigger(MrBot.ON_POST_PLAYER_RETIRE),
            ["PostElectionComplete"] = () => CallTrigger(MrBot.ON_POST_ELECTION),
        };
    }

    public void AddListeners()
    {
        foreach (var (name, listener) in m_listenerMap)
            EventBus.instance.AddListener(name, listener);
    }

    public void RemoveListeners()
    {
        foreach (var (name, listener) in m_listenerMap)
            EventBus.instance.RemoveListener(name, listener);
    }

    public void CallTrigger(string triggerName) => m_triggerCallback(triggerName);
}
