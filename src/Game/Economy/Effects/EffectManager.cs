namespace Quillfen;

/// <summary>
/// Every effect that is applied. It saves nothing: each feature keeps the effects that it applied, removes exactly those, and applies them anew from
/// its own state after a restart.
/// </summary>
public sealed partial class EffectManager : ManagerSingleton<EffectManager>
{
    public static class Events
    {
        public static readonly Callbacks OnEffectsUpdate = new();

        public static void EffectsUpdate() => OnEffectsUpdate.Raise();
    }

    /// <summary>In the order in which they were applied.</summary>
    public List<BaseEffect> appliedEffects { get; } = [];

    /// <summary>The first effect of each id.</summary>
    public Dictionary<string, BaseEffect> appliedEffectsById { get; } = [];
    public Dictionary<string, List<BaseEffect>> appliedEffectsByType { get; } = [];

    /// <summary>
    /// Applies the effects of a source, as "Item-Megaphone", and gives those that could be made. Who applies them again after a restart,
    /// or for a time that has passed, says that they are restored: levels are granted once.
    /// </summary>
    public List<BaseEffect> ApplyEffects(IEnumerable<EffectConfig?>? effectConfigs, string? source, int count, bool restored = false)
    {
        var effects = new List<BaseEffect>();
        foreach (var config in effectConfigs ?? [])
        {
            FormatEffectId(config, source, out var id);
            if (config == null || BaseEffect.CreateEffect(config.effectType, config.effectOptions, id, count) is not { } effect)
                continue;
            effect.restored = restored;
            ApplyEffect(effect);
            effects.Add(effect);
        }
        return effects;
    }

    public BaseEffect? ApplyEffect(EffectConfig? effectConfig, string id, int count) =>
        effectConfig == null ? null : ApplyEffect(effectConfig.effectType, effectConfig.effectOptions, id, count);

    public BaseEffect? ApplyEffect(string? effectType, Parameters? effectOptions, string id, int count)
    {
        var effect = BaseEffect.CreateEffect(effectType, effectOptions, id, count);
        ApplyEffect(effect);
        return effect;
    }

    public void ApplyEffect(BaseEffect? effect)
    {
        if (effect == null)
            return;
        // Listed first, so that it finds itself among its kind when it is applied.
        appliedEffects.Add(effect);
        if (!string.IsNullOrEmpty(effect.id) && !appliedEffectsById.TryAdd(effect.id, effect))
            Log.Warning("An effect with the id already exists. " + effect.id);
        var type = effect.GetType().Name;
        if (!appliedEffectsByType.TryGetValue(type, out var ofType))
            appliedEffectsByType[type] = ofType = [];
        ofType.Add(effect);
        effect.Apply();
        Events.EffectsUpdate();
    }

    public void FormatEffectId(EffectConfig? config, string? source, out string id)
    {
        id = "";
        if (!string.IsNullOrEmpty(config?.effectType) && source != null)
            id = source + "-" + config.effectType;
        else
            Log.Warning("Unable to get effect id. Null effect config of effect type");
    }

    public BaseEffect? GetEffectById(string id) => appliedEffectsById.GetValueOrDefault(id);

    /// <summary>The live list, or null if there never was an effect of that class.</summary>
    public List<BaseEffect>? GetEffectsByType(string effectType) => appliedEffectsByType.GetValueOrDefault(effectType);

    public bool HasEffectByType(string effectType) => GetEffectsByType(effectType) is { Count: > 0 };

    public void RemoveEffect(BaseEffect? effect)
    {
        if (effect != null)
        {
            appliedEffects.Remove(effect);
            if (!string.IsNullOrEmpty(effect.id))
                appliedEffectsById.Remove(effect.id);
            GetEffectsByType(effect.GetType().Name)?.Remove(effect);
            effect.Remove();
        }
        Events.EffectsUpdate();
    }

    public void RemoveEffectById(string id) => RemoveEffect(GetEffectById(id));

    public void RemoveEffects(IEnumerable<BaseEffect>? effects)
    {
        // The list may be one of those above.
        foreach (var effect in effects?.ToArray() ?? [])
            RemoveEffect(effect);
    }

    public void RemoveEffectsByType(string effectType) => RemoveEffects(GetEffectsByType(effectType));

    public void Clear()
    {
        foreach (var effect in appliedEffects.ToArray())
            effect.Remove();
        appliedEffects.Clear();
        appliedEffectsById.Clear();
        appliedEffectsByType.Clear();
        Events.EffectsUpdate();
    }
}
