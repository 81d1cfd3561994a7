using System.Text.Json;
using System.Text.Json.Nodes;

namespace Quillfen;

/// <summary>The settings of this build: ids, keys, addresses and switches of the services outside, from one JSON file.</summary>
public sealed partial class EnvironmentManager : ManagerSingleton<EnvironmentManager>
{
    public JsonNode? config { get; private set; }

    /// <summary>Developers' aids are on.</summary>
    public bool developmentMode { get; private set; }

    public string? environmentName => GetConfigValue("name").Text();

    /// <summary>Without the file the game doesn't start.</summary>
    public new void Initialize()
    {
        if (initialized)
            return;
        if (AssetBundleManager.Load("data/config/environment", AssetKind.Text) is not { } file)
        {
            Log.Error("Environment config is missing.");
            return;
        }
        try
        {
            config = JsonNode.Parse(file.Text, documentOptions: new() { AllowDuplicateProperties = false });
            initialized = true;
            developmentMode = config.Member("DevelopmentMode").Bool();
        }
        catch (JsonException)
        {
            Log.Error("Failed to parse environment config.");
        }
    }

    public JsonNode? GetConfigValue(string key)
    {
        if (!initialized)
            Log.Warning("EnvironmentManager is not initialized yet.");
        else if (config == null)
            Log.Warning("EnvironmentManager.config is null");
        return config.Member(key);
    }
}
