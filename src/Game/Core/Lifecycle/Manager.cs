namespace Quillfen;

/// <summary>
/// The steps of a manager's life; <see cref="LifecycleLists"/> says which managers run them, and when. Most managers load their config in
/// <see cref="PreInitialize"/>, build their state in <see cref="SetUp"/> and give it up in <see cref="TearDown"/>. The others override the steps themselves.
/// </summary>
public abstract class Manager : Component
{
    /// <summary>The state is built from the profile of the mode that is played.</summary>
    public bool initialized { get; protected set; }

    /// <summary>
    /// Loads the config of the current game mode and forgets what was made from another one. Both in one frame, so that a gift that arrives meanwhile never
    /// finds half a config.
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

    /// <summary>First phase of a mode switch: all managers give up their state in one frame, while the old mode is still set.</summary>
    public virtual void LeaveMode()
    {
        initialized = false;
        TearDown();
    }

    /// <summary>Second phase: the new mode is set, and all managers load its configs.</summary>
    public virtual Steps PreSwitchMode() => PreInitialize();

    /// <summary>Third phase: all managers build their state from the profile of the new mode.</summary>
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
    /// The config of the mode that is played: "config/key" in the campaign, and in a live event what the event's template has for it.
    /// Null, with the reason logged, where there is none, unless it may be missing there.
    /// </summary>
    protected static T? LoadModeConfig<T>(string key, Func<UserEventTemplateConfig, T?> ofEvent, bool optionalInCampaign = false) where T : class
    {
        var mode = GameManager.instance.gameMode;
        if (mode == GameMode.Default)
            return ConfigManager.instance.GetConfig<T>("config", key, suppressError: optionalInCampaign);
        if (mode == GameMode.UserEvent && UserEventManager.instance.HasActivatedEvent())
            return LoadEventConfig(ofEvent);
        Log.Warning("Unable to load config, unsupported game mode: " + mode);
        return null;
    }

    /// <summary>What the running event adds to a config that holds in every mode; null in the campaign.</summary>
    protected static T? LoadEventConfig<T>(Func<UserEventTemplateConfig, T?> ofEvent) where T : class =>
        GameManager.instance.gameMode == GameMode.UserEvent && UserEventManager.instance.activatedTemplate is { } template ? ofEvent(template) : null;

    static Steps Nothing()
    {
        yield break;
    }
}
