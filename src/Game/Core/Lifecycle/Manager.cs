namespace Quillfen;

/// <summary>
/// The steps of a manager's life; <see cref="LifecycleLists"/> says who runs when. A plain feature loads its config in <see cref="PreInitialize"/> and says
/// in <see cref="SetUp"/> and <see cref="TearDown"/> what is its own. Whose life goes otherwise overrides the steps themselves.
/// </summary>
public abstract class Manager : Component
{
    /// <summary>The state is built from the profile of the mode that is played.</summary>
    public bool initialized { get; protected set; }

    /// <summary>
    /// Loads the config of the current game mode and forgets what was made from another one. Both in one frame: what the player is given meanwhile must
    /// find the one or the other.
    /// </summary>
    public virtual Steps PreInitialize() => Nothing();

    public virtual Steps Initialize()
    {
        if (initialized)
        {
            Log.Warning(alreadyInitialized);
            yield break;
        }
        SetUp();
        initialized = true;
        yield return Wait.Frame;
    }

    public virtual Steps PreReset() => Nothing();

    /// <summary>After a retirement, an ascension or a new login.</summary>
    public virtual Steps Reset()
    {
        initialized = false;
        TearDown();
        yield return StartStep(Initialize());
    }

    /// <summary>The mode has changed: the effects of the old one go, the config of the new one comes.</summary>
    public virtual Steps PreSwitchMode()
    {
        initialized = false;
        TearDown();
        yield return StartStep(PreInitialize());
    }

    public virtual Steps SwitchMode()
    {
        initialized = false;
        yield return StartStep(Initialize());
    }

    /// <summary>Builds the state from the player's profile.</summary>
    protected virtual void SetUp()
    {
    }

    /// <summary>Takes back what the state has given to others: effects and callbacks.</summary>
    protected virtual void TearDown()
    {
    }

    protected virtual string alreadyInitialized => GetType().Name + " is already initialized.";

    public Steps RunStep(ManagerMethodName step) => step switch
    {
        ManagerMethodName.PreInitialize => PreInitialize(),
        ManagerMethodName.Initialize => Initialize(),
        ManagerMethodName.PreReset => PreReset(),
        ManagerMethodName.Reset => Reset(),
        ManagerMethodName.PreSwitchMode => PreSwitchMode(),
        ManagerMethodName.SwitchMode => SwitchMode(),
        _ => Nothing(),
    };

    /// <summary>
    /// The config of the mode that is played: "config/key" in the campaign, and in a live event the file that the event's template names for it.
    /// Null, with the reason logged, where there is none, unless it may be missing there.
    /// </summary>
    protected static T? LoadModeConfig<T>(string key, Func<UserEventTemplateConfig, string?> eventFile,
        bool optionalInEvents = false, bool optionalInCampaign = false) where T : class
    {
        var mode = GameManager.instance.gameMode;
        if (mode == GameMode.Default)
            return ConfigManager.instance.GetConfig<T>("config", key, suppressError: optionalInCampaign);
        if (mode == GameMode.UserEvent && UserEventManager.instance.HasActivatedEvent())
            return LoadEventConfig<T>(eventFile, optionalInEvents);
        Log.Warning("Unable to load config, unsupported game mode: " + mode);
        return null;
    }

    /// <summary>What the running event adds to a config that holds in every mode; null in the campaign.</summary>
    protected static T? LoadEventConfig<T>(Func<UserEventTemplateConfig, string?> eventFile, bool optional = false) where T : class =>
        GameManager.instance.gameMode == GameMode.UserEvent && UserEventManager.instance.activatedTemplate is { } template
            ? template.Load<T>(eventFile(template), optional)
            : null;

    static Steps Nothing()
    {
        yield break;
    }
}
