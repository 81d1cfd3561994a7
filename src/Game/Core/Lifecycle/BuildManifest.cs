using System.Text.Json;

namespace Quillfen;

/// <summary>What is known of this build. A build pipeline may leave it as BuildManifest.json; otherwise the values below hold.</summary>
public sealed class BuildManifest
{
    static BuildManifest? m_manifest;
    static IReadOnlyDictionary<string, object>? buildManifestObject;

    public string? scmCommitId = "BuildCommitId";
    public string? scmBranch = "LocalBranch";
    public string? buildNumber = "0";
    public string? buildStartTime;
    public string? projectId = "local-build";
    public string? bundleId;
    public string? engineVersion;
    public string? xcodeVersion;
    public string? cloudBuildTargetName = "local-target";

    public static BuildManifest? GetLocalManifest()
    {
        if (m_manifest != null)
            return m_manifest;
        if (AssetFiles.ReadText("BuildManifest.json") is not { } text)
            return m_manifest = new BuildManifest();
        Log.Info("MANIFEST CREATED: " + text);
        return m_manifest = Read(text);
    }

    /// <summary>What can't be read leaves the values above.</summary>
    public static BuildManifest? Read(string text)
    {
        try
        {
            return JsonUtil.Deserialize<BuildManifest>(text);
        }
        catch (JsonException e)
        {
            Log.Warning("BuildManifest.json can't be read: " + e.Message);
            return new BuildManifest();
        }
    }

    /// <summary>"1.4.2b317 production": version, build and environment.</summary>
    public static string GetInfoText()
    {
        if (GetLocalManifest() is not { } manifest)
            return "Unable to get build manifest";
        var build = string.IsNullOrEmpty(manifest.buildNumber) ? "" : "b" + manifest.buildNumber;
        return $"{SystemInfoHelper.bundleVersion}{build} {EnvironmentManager.instance.environmentName}";
    }

    /// <summary>Takes the values that the build pipeline hands over while it builds.</summary>
    public static void InitBuildManifestObject(IReadOnlyDictionary<string, object>? values) => buildManifestObject = values;

    /// <summary>Whether a pipeline handed over values; the result is the one under the key, if it has that type.</summary>
    public static bool TryGetValue<T>(string key, out T? result)
    {
        result = buildManifestObject?.GetValueOrDefault(key) is T value ? value : default;
        return buildManifestObject != null;
    }
}
