namespace Quillfen;

/// <summary>A way to play: named states, each a list of actions, and the order in which they come. The files lie in assets/mrBot.</summary>
public sealed class BotProfileData
{
    public BotProfileMain main = new();

    /// <summary>States that come first of all when something has happened (<see cref="MrBot.ON_BOT_START"/> and its like).</summary>
    public Dictionary<string, List<BotProfileState>> triggers = [];
    public Dictionary<string, BotStateDescription> stateDescriptions = [];

    /// <summary>What a run must come up to, by the names of the report's summary; for tools that watch it.</summary>
    public Dictionary<string, double> expect = [];
}

public sealed class BotProfileMain
{
    /// <summary>Followers that are worth the first retirement, and how many times as many there must be for each later one.</summary>
    public int firstRetirement;
    public float retirementMulti;

    /// <summary>The run is over when the states have been played so often.</summary>
    public int loopsToRun;
    public bool eventMode;

    /// <summary>It stays below the ascension for ever, however high it gets.</summary>
    public bool neverAscends;
    public List<BotProfileState> states = [];
}

public sealed class BotProfileState
{
    public string runState = "";
    public int loopAmount;
    public List<Parameters>? prereqs;

    public override string ToString() => "run_state: " + runState;
}

public sealed class BotStateDescription
{
    public List<BotStateAction> actions = [];
}

/// <summary>An action and what it may need to know.</summary>
public sealed class BotStateAction
{
    public string name = "";
    public string? buyPreference;

    /// <summary>In seconds.</summary>
    public int time;
    public string? shopItemName;
    public string? resourceType;
    public BigInteger bigIntValue;
}

public static class LoadProfileData
{
    /// <summary>Null, with the reason logged, for a profile that is missing, damaged or has a state that nothing describes.</summary>
    public static BotProfileData? Load(string profileName)
    {
        var path = $"mrBot/botprofile.{profileName}.json";
        if (AssetFiles.ReadText(path) is not { } text)
        {
            Log.Error("There is no " + path);
            return null;
        }
        try
        {
            var profile = JsonUtil.Deserialize<BotProfileData>(text)!;
            var unknown = profile.main.states.Concat(profile.triggers.Values.SelectMany(states => states))
                .FirstOrDefault(state => profile.stateDescriptions.GetValueOrDefault(state.runState)?.actions == null);
            if (unknown == null)
                return profile;
            Log.Error($"{path} doesn't describe {unknown.runState}");
        }
        catch (Exception failure)
        {
            Log.Error($"{path} can't be read: {failure.Message}");
        }
        return null;
    }
}
