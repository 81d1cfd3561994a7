namespace Quillfen;

/// <summary>The live events: what there is to play, and when.</summary>
public sealed class UserEventsConfig
{
    /// <summary>Seconds after its end until the profile of an event is thrown away; 0 keeps it.</summary>
    public int prunePeriod;
    public List<Parameters>? prereqs;
    public List<UserEventTemplateConfig> templates = [];
    public List<UserEventScheduleConfig> schedules = [];
}

/// <summary>The files that replace the configs of the main game while an event is played.</summary>
public sealed class UserEventTemplateConfig
{
    public string name = "";
    /// <summary>Dresses the narrator for the event.</summary>
    public string? zararOdaSuffix;
    public string resources = "";
    public string investments = "";
    public string? investmentSpeedBoost;
    public string upgrades = "";
    public string endorsements = "";
    public string candidates = "";
    public string ads = "";
    public string shop = "";
    public string contractShop = "";
    public string iap = "";
    public string scalableBoxes = "";
    public string trophies = "";
    public string? items;
    public string? crafting;
    public string? gachaBoxes;
    public string? eventLeaderboard;
    public string? progressionLeaderboard;
    public string? gambling;
    public string? enchantment;
    public string? politicians;

    /// <summary>One of the files above; null, with the reason logged, where it is missing. An optional one may have no name.</summary>
    public T? Load<T>(string? file, bool optional = false) where T : class
    {
        if (string.IsNullOrEmpty(file))
        {
            if (!optional)
                Log.Warning(name + ": filename is null or empty");
            return null;
        }
        var config = ConfigManager.instance.GetConfig<T>("config/user_events", file);
        if (config == null)
            Log.Warning($"{name}: unable to load file {file}");
        return config;
    }
}

/// <summary>One run of an event. Its dates are those of its prerequisites "start" and "end".</summary>
public sealed class UserEventScheduleConfig
{
    /// <summary>Also the key under which the profile of the run is saved.</summary>
    public string name = "";
    public string templateName = "";
    public string? highlightItem;
    /// <summary>Gives each run a leaderboard of its own.</summary>
    public int progressionLeaderboardIndex;
    public string? progressionLeaderboardRewardGroup;
    public string? eventLeaderboardRewardGroup;
    public List<Parameters>? prereqs;
}
