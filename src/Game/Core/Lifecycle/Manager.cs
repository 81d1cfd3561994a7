using System.Reflection;

namespace Quillfen;

/// <summary>
/// The steps of a manager's life, for those who need them to override. <see cref="LifecycleLists"/> says who runs when; a step that a list names and
/// nobody has overridden is a slip, and is told of.
/// </summary>
public abstract class Manager : Component
{
    /// <summary>
    /// Loads the config of the current game mode and forgets what was made from another one. Both in one frame: what the player is given meanwhile must
    /// find the one or the other.
    /// </summary>
    public virtual Steps PreInitialize() => Nothing();

    /// <summary>Builds the state from the player's profile.</summary>
    public virtual Steps Initialize() => Nothing();

    public virtual Steps PreReset() => Nothing();

    /// <summary>Builds the state anew after a retirement, an ascension or a new login.</summary>
    public virtual Steps Reset() => Nothing();

    /// <summary>The mode has changed: takes back the effects of the old one and loads the config of the new one.</summary>
    public virtual Steps PreSwitchMode() => Nothing();

    /// <summary>Builds the state from the profile of the new mode.</summary>
    public virtual Steps SwitchMode() => Nothing();

    /// <summary>Whether a manager class has a step of its own.</summary>
    public static bool HasStep(Type type, ManagerMethodName step) =>
        type.GetMethod(step.ToString(), BindingFlags.Public | BindingFlags.Instance, []) is { } method
        && method.DeclaringType != typeof(Manager) && method.GetBaseDefinition().DeclaringType == typeof(Manager);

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
    /// Null, with the reason logged, where there is none; a template that may leave the file out says so with <paramref name="optionalInEvents"/>.
    /// </summary>
    protected static T? LoadModeConfig<T>(string key, Func<UserEventTemplateConfig, string?> eventFile, bool optionalInEvents = false) where T : class
    {
        var mode = GameManager.instance.gameMode;
        if (mode == GameMode.Default)
            return ConfigManager.instance.GetConfig<T>("config", key);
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
