namespace Quillfen;

/// <summary>
/// Greets who comes back with what is new, one poster at a time. Operators say in the config what there is to tell, and when; each showing is counted in the
/// player's profile, so that they can say how often.
/// </summary>
public sealed class ImportantAnnouncementManager : ManagerSingleton<ImportantAnnouncementManager>
{
    ImportantAnnouncementSystemConfig? _systemConfig;

    protected override string alreadyInitialized => "Important announcement system its already initialized";

    public ImportantAnnouncementSystemConfig? GetAnnouncementConfig() => ConfigManager.instance.GetConfig<ImportantAnnouncementSystemConfig>("config", "importantannouncement");

    public new bool IsActive() => initialized && _systemConfig != null && PrerequisiteHelper.CheckPrerequisites(_systemConfig.prereqs);

    /// <summary>Shows the most important announcement that is due. A poster that has nothing to show counts as seen, too: it wouldn't get better.</summary>
    public void Execute()
    {
        if (!IsActive() || !TryGetAnnouncementWithPriority(_systemConfig!.announcements, out var announcement))
            return;
        if (!TryExecuteDialog(announcement, UpdateAnnouncementStats))
            Log.Warning("Fail trying to execute important announcement dialog");
    }

    public bool TryGetAnnouncementWithPriority(List<ImportantAnnouncementConfig>? announcements, out ImportantAnnouncementConfig? chosen)
    {
        chosen = null;
        if (announcements is not { Count: > 0 })
        {
            Log.Warning("Unable to get announcement with priority. Null or empty announcements parameters");
            return false;
        }
        chosen = announcements.Where(announcement => announcement != null && IsNews(announcement) && PrerequisiteHelper.CheckPrerequisites(announcement.prereqs))
            .MinBy(announcement => announcement.priority);
        return chosen != null;
    }

    public bool TryExecuteDialog(ImportantAnnouncementConfig? announcementConfig, Action<ImportantAnnouncementConfig>? successCallback)
    {
        if (announcementConfig == null)
        {
            Log.Warning("Unable to escute dialog for important announcement. Null announcement parameter");
            return false;
        }
        if (DialogHelper.Open<ImportantAnnouncementDialog>(dialog => dialog.Populate(announcementConfig)) == null)
        {
            Log.Warning("Unable to execute important announcement dialog");
            return false;
        }
        successCallback?.Invoke(announcementConfig);
        return true;
    }

    public void UpdateAnnouncementStats(ImportantAnnouncementConfig announcementConfig)
    {
        if (!UserManager.instance.TrySetImportantAnnouncement(announcementConfig.name))
            Log.Warning("Fail trying to set important announcement stats");
    }

    protected override void SetUp()
    {
        _systemConfig = GetAnnouncementConfig();
        if (_systemConfig == null)
            Log.Warning("Unable to initialize important announcement system. Null system configuration file");
        else if (PrerequisiteHelper.CheckPrerequisites(_systemConfig.prereqs))
            IdleManager.Events.OnProcessOfflineExecuted.Add(ExecuteInTurn);
    }

    protected override void TearDown() => IdleManager.Events.OnProcessOfflineExecuted.Remove(ExecuteInTurn);

    /// <summary>Whoever runs in an event already needn't be told that it is open.</summary>
    static bool IsNews(ImportantAnnouncementConfig announcement) =>
        announcement.type != nameof(ImportantAnnouncementNewActiveEvent) || !UserEventManager.HasCandidate(UserEventManager.instance.GetEligibleEventUserModel());

    void ExecuteInTurn() => IdleManager.instance.TellInTurn(Execute);
}
