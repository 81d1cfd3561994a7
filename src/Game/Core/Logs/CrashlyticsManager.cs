using EngineLog = Bandwagon.Engine.Log;

namespace Quillfen;

/// <summary>The one place where a crash reporter is attached. Without one its calls end here.</summary>
public sealed partial class CrashlyticsManager : ManagerSingleton<CrashlyticsManager>
{
    /// <summary>Hears the name of each call and what it carries.</summary>
    public Action<string, string>? reporter { get; set; }

    public new void Initialize()
    {
        if (initialized)
            return;
        if (EnvironmentManager.instance.GetConfigValue("crashlytics") == null)
            EngineLog.Warning("Failed to load crashlytics environment config.");
        initialized = true;
    }

    public bool CheckInitialized()
    {
        if (!initialized)
            EngineLog.Warning("CrashlyticsManager is not initialized yet.");
        return initialized;
    }

    public void Log(string message) => Report(nameof(Log), message);

    public void RecordCustomException(string name, string reason, string stackTrace) =>
        Report(nameof(RecordCustomException), $"{name}: {reason}\n{stackTrace}");

    public void SetKeyValue(string key, string value) => Report(nameof(SetKeyValue), $"{key}={value}");

    public void SetUserIdentifier(string identifier) => Report(nameof(SetUserIdentifier), identifier);

    public void SetUserName(string name) => Report(nameof(SetUserName), name);

    public void SetUserEmail(string email) => Report(nameof(SetUserEmail), email);

    public void SetDebugMode(bool debugMode) => Report(nameof(SetDebugMode), debugMode.ToString());

    /// <summary>Asks the reporter for a crash, to see that its reports arrive.</summary>
    public void Crash() => Report(nameof(Crash), "");

    public void ThrowNonFatal() => Report(nameof(ThrowNonFatal), "");

    void Report(string call, string value)
    {
        if (CheckInitialized())
            reporter?.Invoke(call, value);
    }
}
