namespace Quillfen;

/// <summary>Plays the particle effects of the config "pfx" by name over any object. Low-end devices do without.</summary>
public sealed partial class PFXManager : ManagerSingleton<PFXManager>
{
    /// <summary>Seconds that an effect's last particles have at least.</summary>
    const float OBJECT_POOL_RELEASE_DELAY_RANKUP_PARTICLES = 1.5f;

    readonly Dictionary<string, PFXEntry> m_pfxList = [];
    Dictionary<string, string>? m_selectCandidatePfx;

    protected override void SetUp()
    {
        if (ConfigManager.instance.GetConfig<PFXConfig>("config", "pfx") is { } config)
        {
            m_selectCandidatePfx = config.selectCandidatePfx;
            config.pfxItems.ForEach(CreateEntry);
        }
        else
        {
            Log.Warning("unable to load pfx config.");
        }
    }

    /// <summary>The effect's object below the holder, to be moved further; null where nothing is played.</summary>
    public SceneObject? Play(string pfxName, SceneObject pfxHolder)
    {
        if (QualitySettingsHelper.IsLowEndDevice())
            return null;
        if (!initialized)
            Log.Warning("PFXManager is not initialized yet.");
        else if (!m_pfxList.TryGetValue(pfxName, out var entry))
            Log.Warning(pfxName + " is not a registered pfx.");
        else if (pfxHolder == null)
            Log.Warning("pfx holder is null.");
        else
            return Play(entry, pfxHolder);
        return null;
    }

    /// <summary>Plays over a thing, in a layer in front of all that stands around it.</summary>
    public void PlayOver(SceneObject thing, string pfxName, SceneObject layer)
    {
        var pfx = Play(pfxName, layer);
        if (pfx != null)
            pfx.MoveTo(thing.StageRect);
    }

    /// <summary>Null for a candidate without an effect.</summary>
    public string? GetSelectCandidatePfx(string candidateName) => m_selectCandidatePfx?.GetValueOrDefault(candidateName);

    /// <summary>The effect for choosing a politician, by the politician's side; "" where there is none.</summary>
    public string GetSelectedPoliticianPfxByAlignment(Politician? politician)
    {
        if (politician == null)
        {
            Log.Warning("Error: politician item == null");
            return "";
        }
        var name = $"change_{politician.ItemConfig?.alignment?.ToLowerInvariant()}_politician";
        if (m_pfxList.ContainsKey(name))
            return name;
        Log.Info($"Pfx : {name} do not exist in pfx.json");
        return "";
    }

    void CreateEntry(PFXItemConfig? item)
    {
        if (item == null)
            Log.Warning("pfx item config is null.");
        else if (string.IsNullOrEmpty(item.name))
            Log.Warning("pfx item name is null or empty.");
        else if (string.IsNullOrEmpty(item.template))
            Log.Warning("pfx item template is null or empty.");
        else if (TemplateManager.instance.GetTemplateObject(item.template, true) is not { } template)
            Log.Warning($"unable to load template resource {item.template}.");
        else if (template.RootComponent<ParticleSystem>() is not { } particles)
            Log.Warning($"template {item.template} does not have a particle system.");
        else
            m_pfxList[item.name] = new PFXEntry(template, TimeOf(particles), item.seedOnPlay);
    }

    /// <summary>Until nothing of it can still be seen.</summary>
    static float TimeOf(ParticleSystem particles) =>
        Math.Max(particles.Duration + OBJECT_POOL_RELEASE_DELAY_RANKUP_PARTICLES, particles.WholeDuration);

    static SceneObject? Play(PFXEntry entry, SceneObject holder)
    {
        var pfx = ObjectPoolManager.instance.Get(entry.template, holder);
        if (pfx == null)
            return null;
        if (entry.seedOnPlay)
        {
            foreach (var particles in pfx.GetComponentsInChildren<ParticleSystem>())
            {
                particles.Seed = GameTime.Frame;
                particles.Play();
            }
        }
        ObjectPoolManager.instance.Release(pfx, entry.time);
        return pfx;
    }

    sealed record PFXEntry(Template template, float time, bool seedOnPlay);
}
