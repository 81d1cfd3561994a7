using System.Globalization;

namespace Quillfen;

/// <summary>
/// What opens only in an event is shown in the gallery as if that were on and its week half over. All managers enter it, while the gallery stays where it is.
/// </summary>
public static class SampleEvent
{
    const string RUN = "gallery_";
    const int LEVEL = 12;

    /// <summary>These keep what they have: the screens, the session, and what comes by itself.</summary>
    static readonly string[] s_staying = ["UIManager", "SessionManager", "LogManager", "TutorialManager", "IdleManager"];

    static readonly Dictionary<string, BigInteger> s_purse = new()
    {
        [ResourceType.POINTS] = 88_888_888,
        [ResourceType.EVENT] = 900,
        [ResourceType.EVENT_UNCOMMON] = 40,
        [ResourceType.EVENT_RARE] = 6,
    };

    /// <summary>The template of the event that is shown.</summary>
    public static string chosen { get; set; } = "lower_house";

    /// <summary>Opens something of the event.</summary>
    public static void Visit(Action open) => Go(GameMode.UserEvent, open);

    /// <summary>Opens something that knows nothing of events; at once, unless one is on.</summary>
    public static void Leave(Action? open = null) => Go(GameMode.Default, open);

    /// <summary>A run in the middle of its week.</summary>
    public static UserEventScheduleConfig GetRun()
    {
        var runs = UserEventManager.instance.scheduleConfigsByName;
        if (runs.TryGetValue(RUN + chosen, out var run))
            return run;
        var real = UserEventManager.instance.GetUserEventScheduleConfigByTemplateName(chosen)!;
        return runs[RUN + chosen] = new()
        {
            name = RUN + chosen, templateName = chosen, highlightItem = real.highlightItem,
            eventLeaderboardRewardGroup = real.eventLeaderboardRewardGroup, progressionLeaderboardRewardGroup = real.progressionLeaderboardRewardGroup,
            prereqs = [new() { ["type"] = PrerequisiteType.START, ["date"] = InDays(-3.2) }, new() { ["type"] = PrerequisiteType.END, ["date"] = InDays(3.6) }],
        };
    }

    static string InDays(double days) => TimeHelper.GetServerDateTime().AddDays(days).ToString("yyyy-MM-dd HH:mm:ss", CultureInfo.InvariantCulture);

    static void Go(GameMode mode, Action? open)
    {
        if (GameManager.instance.gameMode == mode && (mode == GameMode.Default || UserEventManager.instance.GetActivatedTemplateName() == chosen))
            open?.Invoke();
        else
            GameManager.instance.StartStep(Enter(mode, open));
    }

    static Steps Enter(GameMode mode, Action? open)
    {
        foreach (var manager in Managers(LifecycleLists.switchMode).Reverse())
            manager.LeaveMode();
        UserEventManager.instance.DeactivateEvent();
        if (mode == GameMode.UserEvent)
            UserEventManager.instance.Activate(GetRun(), UserEventManager.instance.GetTemplateConfig(chosen)!);
        GameManager.instance.gameMode = mode;
        Theme.Livery = UserEventManager.instance.GetActivatedTemplateName() ?? "";
        yield return AllOf(LifecycleLists.preSwitchMode, manager => manager.PreSwitchMode());
        if (mode == GameMode.UserEvent && UserManager.instance.GetUser(mode) is { } visitor)
            Equip(visitor);
        TrophyManager.instance.Enabled = mode == GameMode.Default; // The visitor has won everything at once, and would hear of each.
        yield return AllOf(LifecycleLists.switchMode, manager => manager.SwitchMode());
        open?.Invoke();
    }

    /// <summary>Each does its work as its step begins, so all begin in their order and in one frame.</summary>
    static Wait AllOf(ManagerAction[] actions, Func<Manager, Steps> step)
    {
        var begun = Managers(actions).Select(manager => manager.StartStep(step(manager))).ToArray();
        return Wait.Until(() => begun.All(running => running.IsDone));
    }

    static Manager[] Managers(ManagerAction[] actions) =>
    [
        .. actions.Where(action => !s_staying.Contains(action.managerName) && action.managerType != null)
            .Select(action => ManagerAction.FindInstance(action.managerType!)?.GetValue(null)).OfType<Manager>(),
    ];

    /// <summary>He has won some offices there, and every other costume.</summary>
    static void Equip(UserModel visitor)
    {
        if (visitor.selectedCandidate?.level == LEVEL)
            return;
        var box = GachaBoxManager.instance.GetGachaBoxConfig(0)!;
        var costumes = box.boxItems.Where((_, i) => i % 2 == 1).ToDictionary(item => item.name, item => Math.Min(item.count, 3));
        visitor.selectedCandidate = new() { alignment = "liberal", level = LEVEL };
        visitor.savedStats = new() { [StatConstants.STAT_CANDIDATE_ELECTED] = new() { game = LEVEL, life = LEVEL, lifeMax = LEVEL, all = LEVEL, allMax = LEVEL } };
        (visitor.resources, visitor.items) = (new(s_purse), new(costumes));
        visitor.gachaBoxes = new() { [box.name] = new() { pulledItems = new(costumes) } };
    }
}
