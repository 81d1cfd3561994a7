namespace Quillfen;

/// <summary>The tutorials.</summary>
public sealed class TutorialsConfig
{
    public List<TutorialConfig> tutorials = [];
    public List<Parameters>? prereqs;
}

public sealed class TutorialConfig
{
    public string name = "";
    /// <summary>The class that plays it.</summary>
    public string typeName = "";
    /// <summary>Whose profile remembers that it is done.</summary>
    public GameMode gameMode = GameMode.Default;
    public Parameters? extraInfo;
    public bool ignoreSkipAllFlag;
    public List<Parameters>? prereqs;
    /// <summary>What a tutorial that has started waits for.</summary>
    public List<Parameters>? triggerPrereqs;
    /// <summary>The page of the main screen that it belongs to.</summary>
    public string? selectedDialogName;
    /// <summary>Seconds before the narrator speaks.</summary>
    public float delay;
    /// <summary>How many pages the narrator has to say, and the pose for each.</summary>
    public int zararOdaSteps;
    public List<ZararOdaState>? zararOdaStates;
    public List<RewardConfig>? rewards;
}
