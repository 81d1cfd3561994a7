/*
 * Reads the loosely typed options of an effect as numbers, texts and lists, and resolves them to
 * camps and investments. The named getters go through one generic reader, which turns a missing
 * option into the default of its type; text getters then replace null with "". Numeric getters
 * that take a flag can multiply by the stack. Nothing is cached, so each call sees the options and
 * the count as they are then.
 */
namespace Quillfen;

/// <summary>The options of an effect by their names in content. A missing one reads as 0, empty or no list.</summary>
public partial class BaseEffect
{
    public T? GetOption<T>(string optionName)
    {
        // An option that is null reads as an empty text, but as no number.
        if (options == null || !options.TryGetValue(optionName, out var value) || (value == null && !typeof(T).IsValueType))
            return default;
        if (!ParameterReads.TryRead<T>(value, out var option))
            Log.Error("Exception getting option " + optionName + ".");
        // A value that can't be read is logged and doesn't throw, so one bad option doesn't stop
        // the effect here.
        return option;
    }

    /// <summary>With the count, a stack of 2 or more multiplies the value.</summary>
    public float GetOptionFloatValue(string optionName, bool includeCount) => GetOption<float>(optionName) * GetStack(includeCount);

    /// <summary>
    /// Multiplies as long, then clamps, so that a large stack can't wrap around: 2,000,000,000 at a
    /// count of 2 gives 2,147,483,647.
    /// </summary>
    public int GetOptionIntValue(string optionName, bool includeCount) =>
        (int)Math.Clamp((long)GetOption<int>(optionName) * GetStack(includeCount), int.MinValue, int.MaxValue);

    /// <summary>
    /// Stays on the scale of content, where 20 means 20 percent. Pass the same flag for the
    /// modifier and for its text, or players read another number than the one applied.
    /// </summary>
    public float GetOptionPercent(bool includeCount) => GetOptionFloatValue("percent", includeCount);

    public float GetOptionBonusPercent(bool includeCount) => GetOptionFloatValue("bonusPercent", includeCount);

    public float GetOptionCostPercent(bool includeCount) => GetOptionFloatValue("costPercent", includeCount);

    public float GetOptionMultiplier(bool includeCount) => GetOptionFloatValue("multiplier", includeCount);

    public float GetOptionBonus(bool includeCount) => GetOptionFloatValue("bonus", includeCount);

    public float GetOptionDuration(bool includeCount) => GetOptionFloatValue("duration", includeCount);

    public int GetOptionAmount(bool includeCount) => GetOptionIntValue("amount", includeCount);

    /// <summary>
    /// Takes no flag: a caller that wants the stack has to multiply by the count itself.
    /// </summary>
    public int GetOptionPerSecond() => GetOption<int>("perSecond");

    /// <summary>The option of that name, not the stack.</summary>
    public int GetOptionCount() => GetOption<int>("count");

    public string GetOptionResource() => GetOption<string>("resource") ?? "";

    public string GetLocalizedResourceName() => LocalizationManager.instance.GetResourceName(GetOptionResource());

    public string GetOptionSource() => GetOption<string>("source") ?? "";

    public string GetOptionStat() => GetOption<string>("stat") ?? "";

    public string GetShopItemName() => GetOption<string>("shopItem") ?? "";

    public BigInteger GetOptionBigDelta() => GetOption<BigInteger>("bigDelta");

    public string GetOptionAlignment() => GetOption<string>("alignment") ?? "";

    public bool TargetsAllAlignments() => GetOptionAlignment() == AlignmentUtil.ALL_ALIGNMENTS;

    public string GetLocalizedAlignmentName() => AlignmentUtil.GetLocalizedAlignmentName(GetOptionAlignment());

    public List<string> GetOptionAlignments()
    {
        // Two reserved words stand for groups of camps; other text is taken as the name of a
        // single camp.
        switch (GetOptionAlignment())
        {
            case "":
                Log.Warning("alignment is null or empty, defaulting to all alignments.");
                return AlignmentUtil.GetAllAlignmentNames();
            case AlignmentUtil.ALL_ALIGNMENTS:
                return AlignmentUtil.GetAllAlignmentNames();
            case AlignmentUtil.IDEOLOGY_SPECIFIC_ALIGNMENTS:
                return AlignmentUtil.GetIdeologySpecificAlignmentNames();
            case var alignment:
                return [alignment];
        }
    }

    /// <summary>Several in "investments" or one in "investment"; null when the effect isn't about single investments.</summary>
    public List<string>? GetOptionInvestments()
    {
        var investments = GetOption<List<string>>("investments");
        // A filled list wins over the single name. With neither, the result is whatever the list
        // read as, null or empty, so callers have to handle both.
        return investments is not { Count: > 0 } && GetOption<string>("investment") is { Length: > 0 } investment ? [investment] : investments;
    }

    /// <summary>Of what helps lobbies of both sides, players read about those of their own.</summary>
    public string GetLocalizedInvestmentNames()
    {
        var investments = GetOptionInvestments() ?? [];
        var own = investments.FindAll(investment => !IsOfOtherSide(investment));
        // With lobbies A of the player's camp, B neutral and C of the other side, naming A and B
        // is enough for "all lobbies". A single own lobby is still called by its name.
        if (own.Count > 1 && InvestmentManager.instance.investmentConfigs.All(lobby => own.Contains(lobby.name) || IsOfOtherSide(lobby.name)))
            return LocalizationManager.instance.GetText("effect_desc_all_lobbies");
        // If all named lobbies are of the other side, they are listed after all, so that the
        // sentence isn't left without a name.
        return (own.Count > 0 ? own : investments)
            .Select(InvestmentManager.instance.GetLocalizedName)
            .Aggregate("", (names, name) => StringUtil.AppendWithCommas(names, name));
    }

    /// <summary>
    /// Until the player has an alignment no lobby counts as the other side's, and neither do
    /// neutral or unknown ones later.
    /// </summary>
    static bool IsOfOtherSide(string investment) => CandidateManager.instance.HasAnyAlignment()
        && InvestmentManager.instance.investmentConfigsByName.TryGetValue(investment, out var config)
        && config.alignment != AlignmentUtil.NEUTRAL_ALIGNMENT && !CandidateManager.instance.HasAlignment(config.alignment);

    /// <summary>
    /// A count of 0 reads as 1, so an effect without a stack keeps its plain value instead of
    /// dropping to nothing.
    /// </summary>
    int GetStack(bool includeCount) => includeCount && count >= 2 ? count : 1;
}
