/*
 * Keeps the politicians of the running mode, the player's choice among them and the effects they
 * have on the game. SetUp loads the config, builds the list from it, applies the effects and then
 * subscribes to news of elections, alignment and boxes. Much of that news leads back to
 * RefreshPoliticiansEffects, which takes out all that was applied and works it out afresh, so it
 * can be called repeatedly without effects piling up. The choice is stored by name in the user's
 * tags and looked up in the list when asked for.
 */
namespace Quillfen;

/// <summary>
/// The politicians of the running mode: who there is, who stands beside the candidate, and what they all do for the lobbies. Owed draws from their boxes are
/// in PoliticianManager.Pulls.cs.
/// </summary>
public sealed partial class PoliticianManager : ManagerSingleton<PoliticianManager>
{
    const string SELECTED = "selectedPolitician";
    const string ACTIVE = "politicianSystemActive";

    /// <summary>The one beside the candidate counts so many times.</summary>
    public const int SELECTED_STACKS = 2;

    /// <summary>
    /// One list for each politician whose effects are in force, exactly as they were applied, so
    /// that they can be taken out again. OnCandidateElected takes an empty list to mean that a
    /// refresh is due.
    /// </summary>
    readonly List<List<BaseEffect>> m_appliedEffects = [];
    /// <summary>
    /// Loaded in SetUp. While it is null, IsSystemActive answers false and politicians get a top
    /// level of 0.
    /// </summary>
    PoliticianSystemConfig? m_config;

    /// <summary>In the order of the items.</summary>
    public IReadOnlyList<Politician> politicians { get; private set; } = [];

    public GameMode GetCurrentGameMode() => GameManager.instance.gameMode;

    /// <summary>Null in a mode without politicians.</summary>
    public PoliticianSystemConfig? GetPoliticianConfig() =>
        GetCurrentGameMode() == GameMode.Default
            ? ConfigManager.instance.GetConfig<PoliticianSystemConfig>("config", "politicians")
            : LoadEventConfig(template => template.GetPoliticianConfig());

    /// <summary>The player has come far enough for politicians.</summary>
    public bool IsSystemActive()
    {
        var active = m_config != null && PrerequisiteHelper.CheckPrerequisites(m_config.prereqs);
        // Asking also stores the answer, so this is not a pure query: each call writes the flag.
        UserManager.instance.SetFlag(ACTIVE, active, GameMode.None);
        return active;
    }

    /// <summary>
    /// Building a Politician can give the first level and, to a candidate, the first copy, so this
    /// may change and save the user's data. It needs m_config beforehand: without it the top level
    /// is 0 and no first level is given.
    /// </summary>
    public void PopulatePoliticians() => politicians =
        [.. (ItemManager.instance.GetAvailableItemConfigs([ItemType.Politician, ItemType.Candidate]) ?? []).Select(item => new Politician(item, m_config))];

    public Politician? GetPoliticianByName(string? name) => politicians.FirstOrDefault(politician => politician.EqualName(name));

    /// <summary>
    /// Compares references, so an equal copy of the config finds nobody.
    /// </summary>
    public Politician? GetPoliticianByConfig(ItemConfig? itemConfig) => politicians.FirstOrDefault(politician => politician.EqualConfig(itemConfig));

    /// <summary>
    /// Null when nobody in the present list bears the stored name.
    /// </summary>
    public Politician? GetSelectedPolitician() => GetPoliticianByName(UserManager.instance.GetTag(SELECTED, "", GameMode.None));

    public void SetSelectedPolitician(Politician politician) => UserManager.instance.SetTag(SELECTED, politician.ItemConfig.name, GameMode.None);

    /// <summary>Puts a politician beside the candidate. Whether that is allowed was asked before.</summary>
    public void UsePolitician(Politician? politician)
    {
        if (politician == null)
        {
            Log.Warning("Can not Change the politician. null result");
            return;
        }
        // Stored before the refresh and the event, because both the effects and the listeners read
        // the choice back through GetSelectedPolitician.
        SetSelectedPolitician(politician);
        PoliticianAnalyticsEvent.Track("Equip", politician.ItemConfig.name, "Select Politican Panel");
        if (IsSystemActive())
            RefreshPoliticiansEffects();
        PoliticianEvents.UsingNewPolitician();
        if (CandidateDialog.instance != null)
            CandidateDialog.instance.ActiveSelectPolicianPanel(false);
    }

    /// <summary>The animated figure; null where there is none.</summary>
    public Template? GetPoliticianAnimationTemplate(Politician politician) =>
        TemplateManager.instance.GetTemplateObject("politician_" + politician.ItemConfig.name.ToLowerInvariant(), suppressDebugLog: true);

    // ---- What they do ----

    public void RefreshPoliticiansEffects()
    {
        // Comes before the early return, so that old effects also end when the politicians are no
        // longer active.
        RemovePoliticianEffects();
        if (politicians.Count == 0 || !IsSystemActive())
            return;
        var (selected, alignment) = (GetSelectedPolitician(), CandidateManager.instance.GetAlignment());
        foreach (var politician in politicians.Where(politician => politician.CheckIfShouldBeEnable()))
        {
            // At level 3 a politician counts 3 times, or 6 times beside the candidate.
            var stacks = politician.GetLevel() * (politician == selected ? SELECTED_STACKS : 1);
            // The one beside the candidate helps whatever their side; others need the candidate's
            // alignment, unless the mode's config admits all alignments.
            if ((politician == selected || GameManager.GetConfig()?.applyEffectsFromAllAlignments == true || politician.CheckAlignment(alignment))
                && ItemManager.instance.ApplyPoliticianItemEffects(politician, stacks) is { } effects)
                m_appliedEffects.Add(effects);
        }
    }

    public void RemovePoliticianEffects()
    {
        m_appliedEffects.ForEach(EffectManager.instance.RemoveEffects);
        m_appliedEffects.Clear();
    }

    // ---- Life ----

    protected override void SetUp()
    {
        m_config = GetPoliticianConfig();
        PopulatePoliticians();
        // Outside the default mode nothing is applied here while enchantments are enabled; a later
        // event, such as a won election, does it.
        if (GetCurrentGameMode() == GameMode.Default || !EnchantmentManager.instance.IsEnabled())
            RefreshPoliticiansEffects();
        CandidateManager.instance.onCandidateElectedCallbacks.Add(OnCandidateElected);
        CandidateManager.instance.NextelectionStarted.Add(OnNextElectionStarted);
        CandidateManager.instance.onAlignmentUpdatedCallbacks.Add(OnAlignmentUpdated);
        var boxes = GachaBoxManager.instance;
        boxes.gachaBoxPulledCallbacks.Add(RefreshPoliticiansEffects);
        boxes.OnCompletionItemPulled.Add(RefreshPoliticiansEffects);
        boxes.GachaBoxItemAwarded.Add(OnGachaBoxItemAwarded);
    }

    /// <summary>
    /// The effects live in EffectManager, so they would outlast this manager if they weren't taken
    /// out.
    /// </summary>
    protected override void TearDown() => RemovePoliticianEffects();

    /// <summary>Who chose a new candidate chose new friends.</summary>
    void OnAlignmentUpdated()
    {
        // Alignment can be reported before this manager is ready; SetUp works out the effects
        // itself.
        if (initialized)
            RefreshPoliticiansEffects();
    }
}
