namespace Quillfen;

/// <summary>
/// A change of the rules that a feature switches on and off again. Content names the class of an effect and hands it options; how it reads them is in
/// BaseEffect.Options.cs, what most effects do, raising stats, in BaseEffect.Stats.cs. This class itself changes nothing.
/// </summary>
public partial class BaseEffect
{
    static readonly Dictionary<string, Type> s_classes = typeof(BaseEffect).Assembly.GetTypes()
        .Where(type => type.IsAssignableTo(typeof(BaseEffect)) && !type.IsAbstract)
        .ToDictionary(type => type.Name);

    /// <summary>The modifiers that it puts on stats carry the same, so that removal finds them.</summary>
    public string id { get; set; } = "";
    public Parameters? options { get; set; }

    /// <summary>How many times it counts: the number of an item that the player holds, or the level of a politician.</summary>
    public int count { get; set; }
    public bool applied { get; set; }

    /// <summary>It was applied before, as after a restart, so what it gives only once isn't given again.</summary>
    public bool restored { get; set; }

    /// <summary>The names of all effects.</summary>
    public static IReadOnlyCollection<string> effectTypes => s_classes.Keys;

    /// <summary>An effect of the class of that name, not yet applied; null, with the reason logged, if there is no such class.</summary>
    public static BaseEffect? CreateEffect(string? effectType, Parameters? effectOptions, string effectId, int effectCount)
    {
        var effect = Create<BaseEffect>(effectType);
        effect?.Populate(effectId, effectOptions, effectCount);
        return effect;
    }

    public void Populate(string id, Parameters? options, int count)
    {
        this.id = id;
        this.options = options;
        this.count = count;
    }

    public void Apply()
    {
        if (applied)
        {
            Log.Error("effect is already applied.");
            return;
        }
        OnApply();
        applied = true;
    }

    public void Remove()
    {
        if (!applied)
        {
            Log.Error("effect hasn't been applied yet.");
            return;
        }
        OnRemove();
        applied = false;
    }

    /// <summary>What players read about it.</summary>
    public virtual string GetLocalizedDescription() => Describe(GetType().Name);

    /// <summary>Whether it concerns that investment.</summary>
    public virtual bool TargetsInvestment(string targetInvestment, string targetAlignment) =>
        GetOptionInvestments() is { } investments ? investments.Contains(targetInvestment) : GetOptionAlignments().Contains(targetAlignment);

    protected static T? Create<T>(string? effectType) where T : BaseEffect
    {
        if (s_classes.TryGetValue(effectType ?? "", out var type) && type.IsAssignableTo(typeof(T)))
            return (T)Activator.CreateInstance(type)!;
        Log.Error("unknown effect type: " + effectType);
        return null;
    }
}

/// <summary>An effect of a skill that supporters learn level by level.</summary>
public class EndorsementEffect : BaseEffect
{
    /// <summary>The level that is learned.</summary>
    public int currLevel { get; set; }
    public int maxLevel { get; set; }

    public static EndorsementEffect? CreateEffect(string? effectType, Parameters? effectOptions, string effectId, int currentLevel, int maximumLevel)
    {
        var effect = Create<EndorsementEffect>(effectType);
        if (effect == null)
            return null;
        effect.Populate(effectId, effectOptions, 0);
        effect.currLevel = currentLevel;
        effect.maxLevel = maximumLevel;
        return effect;
    }

    /// <summary>
    /// The text of the key, then those with "_now" (what it brings now, once it is learned) and "_next" (what the next level brings, if there is one).
    /// </summary>
    protected override string Describe(string key, params (string name, string value)[] replacements)
    {
        var text = base.Describe(key, replacements);
        foreach (var more in new[] { (name: "_now", isTold: currLevel > 0), (name: "_next", isTold: currLevel > 0 && currLevel < maxLevel) })
        {
            if (more.isTold && LocalizationManager.instance.HasText($"effect_desc_{key}{more.name}"))
                text += " " + base.Describe(key + more.name, replacements);
        }
        return text;
    }

    /// <summary>The values of a number that grows evenly: per level, for the learned levels, the same but for one level at least, and with the next level.</summary>
    protected (string name, string value)[] Growing(string number, float perLevel) =>
    [
        ("perLevel" + number, Format(perLevel)), ("total" + number, Format(perLevel * currLevel)),
        ("given" + number, Format(perLevel * Math.Max(1, currLevel))), ("next" + number, Format(perLevel * (currLevel + 1))),
    ];
}
