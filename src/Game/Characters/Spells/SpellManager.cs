namespace Quillfen;

/// <summary>
/// Boosts for a time. They are cast in stacks that run one after the other; while a spell runs its effects are applied, once. What is saved is when each
/// stack ends, so a spell goes on through restarts and absences. How long spells last and rest is in SpellManager.Times.cs, what there is to cast in
/// SpellManager.Catalogue.cs.
/// </summary>
public sealed partial class SpellManager : ManagerSingleton<SpellManager>
{
    /// <summary>Seconds between two looks for spells that have ended.</summary>
    const float UPDATE_INTERVAL = 1;

    /// <summary>Taps the candidate, and can be heard doing so.</summary>
    const string AUDIBLE_SPELL = "default_1";
    const string AUDIBLE_SPELL_CLIP = "spell_active";

    /// <summary>Raised after a cast, with the spell and its stacks.</summary>
    public readonly Callbacks<string, int> spellCastedCallbacks = new();

    /// <summary>Raised with the spells that have just ended.</summary>
    public readonly Callbacks<List<string>> spellExpiredCallbacks = new();

    SoundSource? m_spellActiveSource;
    readonly Interval m_updates = new(UPDATE_INTERVAL, atOnce: false);

    /// <summary>Spells that work on the candidate's page were put in force before there was one.</summary>
    bool m_waitsForPage;

    /// <summary>By spell: those that run.</summary>
    public Dictionary<string, List<BaseEffect>> appliedEffects { get; } = [];

    public Dictionary<string, SpellModel>? GetSpellModels() =>
        UserManager.instance.hasUser && UserManager.instance.GetUser(GameMode.None) is { } user ? user.spells ??= [] : null;

    public SpellModel? GetSpellModel(string spellName, bool createIfEmpty)
    {
        var models = GetSpellModels();
        var model = models?.GetValueOrDefault(spellName);
        return model == null && createIfEmpty && models != null ? models[spellName] = new() : model;
    }

    /// <summary>Answers whether it was cast. A start time below 1 means now; a spell that runs already goes on for longer, whatever the start.</summary>
    public bool CastSpell(SpellConfig? spellConfig, int stacks, int forceStartTime)
    {
        if (spellConfig == null)
        {
            Log.Warning("SpellManager: Unable to cast spell, spell config is null.");
            return false;
        }
        if (stacks < 1)
        {
            Log.Warning($"SpellManager: Unable to cast spell, {stacks} stacks are none.");
            return false;
        }
        var available = GetAvailableStacks(spellConfig);
        if (available < stacks)
        {
            Log.Warning($"SpellManager: Unable to cast spell, requested stacks {stacks} is greater than available stacks {available}.");
            return false;
        }
        if (GetSpellModel(spellConfig.name, true) is not { } model)
            return false;
        // It may have ended since the last look. What it does only once is due again then.
        if (GetSpellTimeRemaining(spellConfig.name) == 0)
            RemoveSpellEffects(spellConfig.name);
        Apply(spellConfig, restored: false);
        AddStacks(model, stacks, GetSpellDuration(spellConfig.name), forceStartTime);
        if (spellConfig.type == SpellType.Default)
        {
            UserManager.instance.ModifySavedStat(StatConstants.PRE_SPELL_CAST + "all", 1, GameMode.None);
            UserManager.instance.ModifySavedStat(StatConstants.PRE_SPELL_CAST + spellConfig.name, 1, GameMode.None);
        }
        spellCastedCallbacks.Raise(spellConfig.name, stacks);
        return true;
    }

    public bool CastSpell(string spellName, int stacks, int forceStartTime) => CastSpell(GetSpellConfig(spellName), stacks, forceStartTime);

    public bool IsSpellActive(string spellName) => appliedEffects.ContainsKey(spellName);

    /// <summary>For a spell that was cast before. What its effects did at the cast they don't do again.</summary>
    public void ApplySpellEffects(SpellConfig? spellConfig) => Apply(spellConfig, restored: true);

    public void ApplySpellEffects(string spellName) => ApplySpellEffects(GetSpellConfig(spellName));

    public void RemoveSpellEffects(string spellName)
    {
        if (appliedEffects.Remove(spellName, out var effects))
            EffectManager.instance.RemoveEffects(effects);
    }

    public void RemoveAllSpellEffects()
    {
        foreach (var spellName in appliedEffects.Keys.ToList())
            RemoveSpellEffects(spellName);
    }

    public void RemoveExpiredSpellEffects()
    {
        var expired = appliedEffects.Keys.Where(spellName => GetSpellTimeRemaining(spellName) == 0).ToList();
        if (expired.Count == 0)
            return;
        expired.ForEach(RemoveSpellEffects);
        spellExpiredCallbacks.Raise(expired);
    }

    // ---- Life ----

    public override Steps PreInitialize()
    {
        spellConfigsByName.Clear();
        if (ConfigManager.instance.GetConfig<List<SpellConfig>>("config", "spells") is not { } spells)
        {
            Log.Error("Unable to load spell config.");
            yield break;
        }
        foreach (var spell in spells)
            spellConfigsByName[spell.name] = spell;
        yield return Wait.Frame;
    }

    /// <summary>Spells that ran out while the game was closed stay off: the income of that time puts each in force up to its end.</summary>
    protected override void SetUp()
    {
        foreach (var (spellName, model) in GetSpellModels() ?? [])
        {
            DropPastStacks(model);
            if (GetSpellTimeRemaining(spellName) > 0)
                ApplySpellEffects(GetSpellConfig(spellName));
        }
        m_waitsForPage = CandidateDialog.instance == null;
    }

    protected override void TearDown() => RemoveAllSpellEffects();

    protected override void Update()
    {
        if (!initialized || !GameManager.IsReady())
            return;
        if (m_waitsForPage && CandidateDialog.instance != null)
            ReapplySpellEffects();
        if (!m_updates.IsOver())
            return;
        RemoveExpiredSpellEffects();
        SoundActive(IsSpellActive(AUDIBLE_SPELL));
    }

    protected override void OnDestroy() => m_spellActiveSource?.Stop();

    void Apply(SpellConfig? spellConfig, bool restored)
    {
        if (spellConfig?.effects != null && !IsSpellActive(spellConfig.name))
            appliedEffects[spellConfig.name] = EffectManager.instance.ApplyEffects(spellConfig.effects, "Spell-" + spellConfig.name, 0, restored);
    }

    void ReapplySpellEffects()
    {
        m_waitsForPage = false;
        foreach (var spellName in appliedEffects.Keys.ToList())
        {
            RemoveSpellEffects(spellName);
            ApplySpellEffects(spellName);
        }
    }

    /// <summary>Made when it is first heard. Then it plays on, silent or not.</summary>
    void SoundActive(bool isActive)
    {
        if (m_spellActiveSource == null && isActive && AudioManager.instance.GetAudioClip(AUDIBLE_SPELL_CLIP) is { } clip)
        {
            m_spellActiveSource = new(AudioManager.instance.mixer) { Bus = AudioBus.Effects, Clip = clip, Loop = true };
            m_spellActiveSource.Play();
        }
        if (m_spellActiveSource != null)
            m_spellActiveSource.Volume = isActive ? 1 : 0;
    }
}
