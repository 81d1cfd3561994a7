namespace Quillfen;

/// <summary>Resources that fill up by themselves, cycle by cycle, until the player collects them.</summary>
public sealed partial class ResourceManager
{
    const float UPDATE_INTERVAL = 1;

    /// <summary>Raised with the type and the amount of each collection.</summary>
    public readonly Callbacks<string, int> resourceCollectedCallbacks = new();

    readonly Interval m_updates = new(UPDATE_INTERVAL, atOnce: false);

    public ResourceGeneratorConfig? GetResourceGeneratorConfig(string? resourceType) => GetResourceItemConfig(resourceType)?.generator;

    /// <summary>The generator's record in the mode being played, or null.</summary>
    public ResourceGeneratorModel? GetResourceGenerator(string resourceType, bool createIfEmpty)
    {
        if (UserManager.instance.GetUser(GameMode.None) is not { } user)
            return null;
        var generators = user.resourceGenerators ??= [];
        var generator = generators.GetValueOrDefault(resourceType);
        return generator == null && createIfEmpty ? generators[resourceType] = new ResourceGeneratorModel() : generator;
    }

    public int GetGeneratedResourceAmount(string resourceType) => GetResourceGenerator(resourceType, false)?.generatedAmount ?? 0;

    public void SetGeneratedResourceAmount(string resourceType, int amount)
    {
        if (GetResourceGenerator(resourceType, true) is { } generator)
            generator.generatedAmount = amount;
    }

    /// <summary>Seconds run of the cycles that are not yet paid.</summary>
    public float GetResourceGeneratorTime(string resourceType) => GetResourceGenerator(resourceType, false)?.generatorTime ?? 0;

    /// <summary>Seconds of a cycle. Bonuses shorten it to a tenth at most, since with none at all nothing would come.</summary>
    public int GetResourceGeneratorInterval(string resourceType) =>
        Math.Max(ReadStat(StatUtil.GetResourceGeneratorIntervalStatName(resourceType)), (GetResourceGeneratorConfig(resourceType)?.interval + 9) / 10 ?? 0);

    public int GetResourceGeneratorBonus(string resourceType) => ReadStat(StatUtil.GetResourceGeneratorBonusStatName(resourceType));

    public void UpdateGeneratedResource(string resourceType) =>
        UpdateGeneratedResource(resourceType, GetResourceItemConfig(resourceType), GetResourceGenerator(resourceType, false));

    /// <summary>Pays the whole cycles of the time that has run; the rest of it counts for the next one.</summary>
    public void UpdateGeneratedResource(string resourceType, ResourceItemConfig? itemConfig, ResourceGeneratorModel? generatorModel)
    {
        if (itemConfig?.generator == null || generatorModel == null)
            return;
        var interval = GetResourceGeneratorInterval(resourceType);
        var cycles = interval < 1 ? 0 : (int)generatorModel.generatorTime / interval;
        if (cycles < 1)
            return;
        var generated = generatorModel.generatedAmount + (long)cycles * GetResourceGeneratorBonus(resourceType);
        generatorModel.generatedAmount = (int)Math.Clamp(generated, int.MinValue, int.MaxValue);
        generatorModel.generatorTime -= cycles * interval;
    }

    /// <summary>Lets all generators run for so many seconds; forceUpdate pays their cycles at once.</summary>
    public void ProcessGeneratedResources(float duration, bool createIfEmpty, bool forceUpdate)
    {
        foreach (var type in generatedResourceTypes)
        {
            if (GetResourceItemConfig(type) is not { } config || GetResourceGenerator(type, createIfEmpty) is not { } generator)
                continue;
            generator.generatorTime += duration;
            if (forceUpdate)
                UpdateGeneratedResource(type, config, generator);
        }
    }

    public void CollectGeneratedResource(string resourceType)
    {
        if (string.IsNullOrEmpty(resourceType))
            Log.Warning("CollectGeneratedResource: resource type is null or empty.");
        else if (GetResourceItemConfig(resourceType) is not { } config)
            Log.Warning($"CollectGeneratedResource: ResourceItemConfig not found for {resourceType}.");
        else if (!config.IsActive())
            Log.Warning($"CollectGeneratedResource: {resourceType} is not active.");
        else if (config.generator == null)
            Log.Warning($"CollectGeneratedResource: ResourceGeneratorConfig not found for {resourceType}.");
        else if (GetResourceGenerator(resourceType, false) is not { } generator)
            Log.Warning($"CollectGeneratedResource: ResourceGeneratorModel not found for {resourceType}.");
        else
            Collect(resourceType, generator);
    }

    /// <summary>What it is good for, where it comes from and what it does now.</summary>
    public string DescribeResource(string resourceType)
    {
        var info = StringUtil.AppendWithNewLines(LocalizationManager.instance.GetResourceDescription(resourceType), LocalizeResourceGeneration(resourceType), 2);
        var effects = LocalizeAppliedResourceEffects(resourceType);
        if (effects != "")
            effects = LocalizationManager.instance.GetText("gacha_box_item_effects", new() { ["effects"] = effects });
        return StringUtil.AppendWithNewLines(info, effects, 2);
    }

    /// <summary>"Gold: 3 every 10m", or nothing for what doesn't fill up.</summary>
    public string LocalizeResourceGeneration(string resourceType)
    {
        if (GetResourceGeneratorConfig(resourceType) == null)
            return "";
        return LocalizationManager.instance.GetText("resource_generation_info", new()
        {
            ["resource"] = LocalizationManager.instance.GetResourceName(resourceType),
            ["amount"] = StringUtil.AddCommasAtThousands(GetResourceGeneratorBonus(resourceType)),
            ["duration"] = TimeUtil.FormatTime(GetResourceGeneratorInterval(resourceType), 2, true),
        });
    }

    protected override void Update()
    {
        if (!initialized || !GameManager.IsReady() || !m_updates.IsOver())
            return;
        foreach (var type in generatedResourceTypes)
            UpdateGeneratedResource(type);
    }

    void Collect(string type, ResourceGeneratorModel generator)
    {
        var amount = generator.generatedAmount;
        // Made first, as it compares the amounts before and after.
        var tracked = GameManager.instance.gameMode == GameMode.UserEvent && UserEventManager.instance.HasActivatedEvent()
            ? new EconomyAnalyticsEvent
            {
                type = "EventGeneratedResource",
                summary = $"+{amount} {type}",
                context = UserEventManager.instance.GetActivatedScheduleName() ?? "",
            }
            : null;
        ModifyResource(type, amount);
        generator.generatedAmount = 0;
        SessionManager.instance.SaveUser();
        if (tracked != null)
            AnalyticsHelper.TrackEvent(tracked);
        resourceCollectedCallbacks.Raise(type, amount);
    }

    static int ReadStat(string statName)
    {
        var value = GameplayStatManager.instance.GetGameplayStatValue(statName);
        return value > int.MaxValue ? int.MaxValue : value < int.MinValue ? int.MinValue : BigInteger.ToInt32(value);
    }
}
