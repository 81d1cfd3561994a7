namespace Quillfen;

public enum SpellType
{
    None = 0,
    /// <summary>A button beside the candidate.</summary>
    Default = 1,
    Purchasable = 2,
    EventReward = 3,
}

/// <summary>A boost for a time, cast in stacks. Times are seconds.</summary>
public sealed class SpellConfig
{
    public string name = "";
    public SpellType type;
    /// <summary>Spells of a group are sold together.</summary>
    public string? group;
    /// <summary>Of each stack.</summary>
    public int duration;
    public int cooldown;
    public int maxStacks = 1;
    public List<Parameters>? prereqs;
    public List<EffectConfig>? effects;

    /// <summary>"+2h": how much longer so many stacks make it.</summary>
    public string DescribeAddedTime(int stacks) =>
        LocalizationManager.instance.GetText("SpellDurationAdd", new() { ["duration"] = TimeUtil.FormatTime(stacks * duration, 1, true) });

    public string GetLocalizedSpellDescription() =>
        LocalizationManager.instance.GetText("spell_desc_" + name, new() { ["duration"] = TimeUtil.FormatTime(duration, 0, true) });
}
