using System.Globalization;

namespace Quillfen;

/// <summary>Seconds that have passed for the automated player, warped ones included.</summary>
public static class BotTimeTracker
{
    public static int time { get; set; }
}

public static class ExecuteStateAction
{
    public static void Execute(BotStateAction action) =>
        InterfaceMapper.instance.GetInstance<IBotActionMap>().CreateFromProfileData(action).ForEach(executor => executor.Execute());
}

public static class CreateMrBot
{
    /// <summary>On an object that outlives the scene.</summary>
    public static MrBot Execute() => new SceneObject(nameof(MrBot)) { Persists = true }.AddComponent<MrBot>();
}

/// <summary>
/// The automated player. It plays the real game by its own managers, a state of its profile each frame, wins elections by itself and, if it is told to, retires
/// and ascends. Restarts of the game don't end it.
/// </summary>
public sealed class MrBot : Component
{
    public const string ON_BOT_START = "onBotStart";
    public const string ON_POST_PLAYER_RETIRE = "onPostPlayerRetire";
    public const string ON_POST_ELECTION = "onPostElection";

    const string WAITING_FOR_START = "waitingForStart";
    const int HOUR = 3600;

    readonly List<BotProfileState> m_stateQueue = [];
    BotProfileData m_profile = new();
    MrBotSettings m_settings = new();
    int m_totalMainLoops;
    bool m_botStartIsTriggered;

    /// <summary>Called when the days or loops are over.</summary>
    public Action? onComplete { get; set; }

    /// <summary>What it plays by.</summary>
    public BotProfileData profile => m_profile;

    static bool isGameBusy => !GameManager.instance.initialized || RetirementManager.instance.retiring || AscensionManager.instance.ascending
        || GameManager.instance.restarting || SessionManager.instance.resettingUser;

    /// <summary>Players can't send it out.</summary>
    public static bool IsAllowed() => false;

    public void Execute(MrBotSettings settings)
    {
        if (!GameManager.instance.initialized)
        {
            Log.Error("Cannot run Bot until game is initialized");
            onComplete?.Invoke();
            return;
        }
        m_settings = settings;
        if (LoadProfileData.Load(settings.profileName) is not { } loaded)
        {
            onComplete?.Invoke();
            return;
        }
        m_profile = loaded;
        EventBus.instance.AddListener(WAITING_FOR_START, PassStartMenu);
        Mute();
        if (settings.resetUser)
            SessionManager.instance.ResetUser();
        StartStep(Play());
    }

    /// <summary>Puts the states that the profile has for it before all others.</summary>
    public void ActivateTrigger(string triggerName)
    {
        if (m_profile.triggers.TryGetValue(triggerName, out var states))
            m_stateQueue.InsertRange(0, Repeat(states));
    }

    public void Stop()
    {
        EventBus.instance.RemoveListener(WAITING_FOR_START, PassStartMenu);
        StopSteps();
    }

    public void DestroyMyself() => Object.Destroy();

    static IEnumerable<BotProfileState> Repeat(List<BotProfileState> states) =>
        states.SelectMany(state => Enumerable.Repeat(state, Math.Max(0, state.loopAmount)));

    static void PassStartMenu() => GameManager.instance.waitingForStart = false;

    static void Mute()
    {
        UserGameSettingsManager.instance.muteBGM = UserGameSettingsManager.instance.muteSFX = true;
        AudioManager.instance.MuteBGM(true);
        AudioManager.instance.MuteSFX(true);
    }

    Steps Play()
    {
        BotTimeTracker.time = 0;
        RefillQueue();
        while (isGameBusy || !PlayFrame())
            yield return Wait.Frame;
        Log.Info($"Time advanced {(BotTimeTracker.time / HOUR).ToString(CultureInfo.InvariantCulture)} hours");
        onComplete?.Invoke();
    }

    /// <summary>Answers whether the run is over.</summary>
    bool PlayFrame()
    {
        if (!m_botStartIsTriggered)
            Begin();
        TutorialManager.instance.SkipAllTutorials();
        PlayNextState();
        new BotActionCollectElection().Execute();
        if (IsOver())
            return true;
        if (m_settings.autoAscend && AscensionManager.instance.CanAscend())
            AscensionManager.instance.Ascend();
        if ((m_settings.autoRetire || m_settings.autoClaim) && GetBotShouldRetire.ShouldRetire(m_profile.main.firstRetirement, m_profile.main.retirementMulti))
            Retire();
        return false;
    }

    void Begin()
    {
        m_botStartIsTriggered = true;
        Mute();
        UIManager.instance.HideStartMenu();
        ActivateTrigger(ON_BOT_START);
    }

    void PlayNextState()
    {
        if (m_stateQueue.Count == 0)
        {
            RefillQueue();
            m_totalMainLoops++;
        }
        if (m_stateQueue.Count == 0)
            return;
        var state = m_stateQueue[0];
        m_stateQueue.RemoveAt(0);
        foreach (var action in m_profile.stateDescriptions[state.runState].actions)
            Guard(action.name, () => ExecuteStateAction.Execute(action)); // A slip of one action is no end of the run.
    }

    void RefillQueue()
    {
        m_stateQueue.Clear();
        m_stateQueue.AddRange(Repeat(m_profile.main.states));
    }

    bool IsOver() => (m_settings.daysToRun > 0 && BotTimeTracker.time / TimeHelper.DAY >= m_settings.daysToRun)
        || (m_totalMainLoops >= 1 && m_totalMainLoops >= m_profile.main.loopsToRun);

    void Retire()
    {
        IBotAction action = m_settings.autoClaim ? new BotActionClaimFollowers() : new BotActionRetire();
        action.Execute();
    }
}
