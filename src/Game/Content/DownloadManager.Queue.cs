using System.Globalization;

namespace Quillfen;

/// <summary>Brings the bundles of a version here, a few at a time, and shows the player how far they are.</summary>
public sealed partial class DownloadManager
{
    const long MINIMUM_BYTES_REQUIRED = 100_000_000;

    /// <summary>What a new player gets at once has this in its name. The rest comes with his second start.</summary>
    const string DATA = "data";

    readonly Queue<WWWRequest> waitingRequests = [];
    readonly Dictionary<string, WWWRequest> processingRequest = [];
    readonly Dictionary<string, WWWRequest> succeedRequest = [];

    /// <summary>0 to 1.</summary>
    float m_currentDownloadProgress;

    /// <summary>The player has been told that his disk is nearly full.</summary>
    bool lowStorageDetected;

    static int concurrentDownloadsAllowed => QualitySettingsHelper.IsLowEndDevice() ? 2 : 3;

    /// <summary>One bundle of a version, to be had from the cache or from where the version lies.</summary>
    sealed record WWWRequest(ContentVersion version, string bundleName)
    {
        public string url => $"{version.rootUrl}/{bundleName}";

        public Hash128 BundleHash => version.manifest!.HashOf(bundleName);

        /// <summary>Null until it is sent.</summary>
        public Download? www { get; private set; }

        public Download Send(DownloadCache cache) => www = cache.Request(url, BundleHash, version.manifest!.SizeOf(bundleName));
    }

    /// <summary>Brings a version here, and lets it take the place of the last one if nothing of it is missing.</summary>
    /// <param name="version">Its manifest is there.</param>
    /// <param name="dataOnly">For a new player, who shouldn't wait: without any ado, and only what he can't do without.</param>
    public Steps DownloadBundles(ContentVersion version, bool dataOnly)
    {
        var group = dataOnly ? GetBundleGroup(version.manifest!, DATA) : version.manifest!.Bundles;
        if (!dataOnly)
        {
            yield return StartStep(TellSize(version));
            UIManager.instance.SetLoadingText("DownloadingContent");
            LoadingPanel.OnUpdateProgressBar.Add(OnUpdateLoadingBar);
        }
        for (var left = ATTEMPTS - 1; left >= 0 && !group.All(succeedRequest.ContainsKey); left--)
        {
            foreach (var name in group.Where(name => !succeedRequest.ContainsKey(name)))
                waitingRequests.Enqueue(new(version, name));
            while (waitingRequests.Count + processingRequest.Count > 0)
            {
                PumpRequests();
                m_currentDownloadProgress = ProgressOfBundles(group);
                yield return Wait.Frame;
            }
            if (left > 0 && !group.All(succeedRequest.ContainsKey))
                yield return Wait.RealSeconds(RETRY_PERIOD);
        }
        LoadingPanel.OnUpdateProgressBar.Remove(OnUpdateLoadingBar);
        if (TakeOver(version, group.Select(succeedRequest.GetValueOrDefault)))
            PlayFabManager.instance.WritePlayerEvent("player_downloaded_dlc", null, default);
        else
            succeedRequest.Values.ToList().ForEach(request => request.www!.Bundle?.Unload());
        succeedRequest.Clear();
    }

    /// <summary>Puts a version into the place of the last one. False, and nothing changes, if a bundle is missing.</summary>
    bool TakeOver(ContentVersion version, IEnumerable<WWWRequest?> requests)
    {
        var bundles = requests.Select(request => request?.www?.Bundle is { } bundle
            ? new AssetBundleRef(request.bundleName, bundle, request.BundleHash, request.url) : null).ToList();
        if (bundles.Contains(null))
            return false;
        m_replaced.AddRange(LoadedAssetBundles);
        LoadedAssetBundles.Clear();
        LoadedAssetBundles.AddRange(bundles!);
        m_content = version;
        return true;
    }

    void PumpRequests()
    {
        foreach (var (name, request) in processingRequest.Where(running => running.Value.www!.IsDone).ToList())
        {
            processingRequest.Remove(name);
            if (request.www!.Error == "")
                succeedRequest[name] = request;
            else
                Log.Error($"Download {request.url} failed with \nError: {request.www.Error}");
        }
        while (processingRequest.Count < concurrentDownloadsAllowed && waitingRequests.TryDequeue(out var next))
        {
            if (!cache.Has(next.BundleHash))
                CheckStorage();
            next.Send(cache);
            processingRequest[next.bundleName] = next;
        }
    }

    float ProgressOfBundles(IReadOnlyCollection<string> names) => names.Count == 0 ? 1 : names.Average(name =>
        succeedRequest.ContainsKey(name) ? 1 : processingRequest.TryGetValue(name, out var running) ? running.www!.Progress : 0);

    /// <summary>Those with this in their name, and what they need.</summary>
    static List<string> GetBundleGroup(BundleManifest manifest, string type) =>
        [.. manifest.Bundles.Where(name => name.Contains(type)).SelectMany(name => manifest.DependenciesOf(name).Where(manifest.Contains).Prepend(name)).Distinct()];

    void OnUpdateLoadingBar(LoadingPanel panel) => panel.SetProgress(m_currentDownloadProgress);

    void CheckStorage()
    {
        if (lowStorageDetected || PlatformBindings.HasStorageAvailableForBytes(MINIMUM_BYTES_REQUIRED))
            return;
        lowStorageDetected = true;
        DialogHelper.DisplayFancyAlert(ZararOdaState.Neutral_Idle, LocalizationManager.instance.GetText("Low_Storage_Detected"), null);
    }

    /// <summary>Whoever pays for each megabyte would like to know. It is no question: there is only one way on.</summary>
    Steps TellSize(ContentVersion version)
    {
        var size = GetDLCSize(version.manifest!);
        if (size == "0" || !EnvironmentManager.instance.GetConfigValue(SystemInfoHelper.platform).Member("PromptDLCSize").Bool())
            yield break;
        var prompt_ok = false;
        var texts = LocalizationManager.instance;
        DialogHelper.DisplayAlert(texts.GetText("AlertMessage_DLC_prompt_title"), texts.GetText("AlertMessage_DLC_prompt_msg", new() { ["size"] = size }), () => prompt_ok = true);
        yield return Wait.Until(() => prompt_ok);
    }

    /// <summary>Megabytes to download, as the operator tells them ("DLC_Android_1_0_0_Size", in bytes), or else as they are.</summary>
    string GetDLCSize(BundleManifest manifest)
    {
        if (!double.TryParse(GetTitleData("_Size"), CultureInfo.InvariantCulture, out var bytes))
            bytes = manifest.Bundles.Where(name => !cache.Has(manifest.HashOf(name))).Sum(manifest.SizeOf);
        return bytes <= 0 ? "0" : Math.Max(0.01, bytes / 1_000_000).ToString("##.##", CultureInfo.InvariantCulture);
    }
}
