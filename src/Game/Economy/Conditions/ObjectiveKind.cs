/*
 * Maps each objective type to the functions that measure it. ObjectiveHelper looks the kind up in
 * All, checks that the needed keys are there and calls evaluate, which returns what the player has
 * beside what is required; the comparison is left to ObjectiveResult.IsMet. Complex objectives go
 * back through ObjectiveHelper for each child, so they can be nested.
 */
namespace Quillfen;

/// <summary>One kind of objective: the keys it needs, its evaluation, and the wanted amount as a text where a screen shows one.</summary>
sealed record ObjectiveKind(string needed, Func<Terms, ObjectiveResult> evaluate, Func<Terms, string>? amountText = null)
{
    /// <summary>
    /// An empty needed string leaves the checking to evaluate: a prereq without entries gives an
    /// empty result, which counts as unmet. Only the first entry of a prereq is tested. For a kind
    /// without amountText, LocalizeObjectiveAmount logs an error and returns null.
    /// </summary>
    public static readonly Dictionary<string, ObjectiveKind> All = new()
    {
        [ObjectiveType.COMPLEX] = new("", EvaluateComplexObjective),
        [ObjectiveType.PREREQ] = new("", t => t.Children(DictParserKey.DICTIONARY) is { Count: > 0 } prereqs
            ? new() { haveAmount = PrerequisiteHelper.CheckPrerequisite(prereqs[0]) ? 1 : 0, requiredAmount = 1 }
            : new()),
        [ObjectiveType.STAT_VALUE] = new("bigInt statType statName",
            t => new() { haveAmount = PrerequisiteKind.Stat(t, t.gameMode), requiredAmount = t.amount, comparisonType = t.comparison }, Abbreviated),
        [ObjectiveType.ALL_INVESTMENT_AMOUNT] = new("int", t => new() { haveAmount = SmallestInvestmentAmount(), requiredAmount = t.number },
            t => StringUtil.AddCommasAtThousands(t.number)),
        [ObjectiveType.TROPHIES_CLAIMED] = new("trophyType bigInt",
            t => new() { haveAmount = TrophyManager.instance.GetClaimedTrophyCount(t.trophyType), requiredAmount = t.amount }, Abbreviated),
        [ObjectiveType.CURRENT_EVENT_MAX_LEVEL] = new("int", t => new() { haveAmount = MaxLevelInEvent(), requiredAmount = t.number }),
    };

    static string Abbreviated(Terms t) => BigIntegerUtil.Abbreviate(t.amount);

    static ObjectiveResult EvaluateComplexObjective(Terms t)
    {
        var connector = t.Word(DictParserKey.OPERATOR_TYPE);
        if (t.Children(DictParserKey.LIST) is not { } children)
            return new();
        switch (connector)
        {
            case OperatorType.AND:
                // Two met children of three show as 2 of 3. An empty list gives 0 of 0, which is
                // met, while under "or" it gives 0 of 1 and is not.
                return new() { haveAmount = children.Count(IsMet), requiredAmount = children.Count };
            case OperatorType.OR:
                return new() { haveAmount = children.Exists(IsMet) ? 1 : 0, requiredAmount = 1 };
            default:
                Log.Warning("Unsupported operatorType " + connector);
                return new() { haveAmount = 0, requiredAmount = 0 };
        }
    }

    /// <summary>
    /// A child of an unknown type evaluates to null and counts as unmet.
    /// </summary>
    static bool IsMet(Parameters objective) => ObjectiveHelper.EvaluateObjective(objective)?.IsMet() == true;

    /// <summary>How many the candidate has of every investment that either has no side or is on the candidate's.</summary>
    static int SmallestInvestmentAmount()
    {
        var alignment = CandidateManager.instance.GetAlignment();
        if (alignment == "")
            return 0;
        // The smallest amount is the progress: with 10, 25 and 7 it is 7. DefaultIfEmpty puts in a
        // 0, as Min throws on an empty sequence of numbers.
        return InvestmentManager.instance.GetInvestmentConfigsByAlignment([AlignmentUtil.NEUTRAL_ALIGNMENT, alignment])
            .Select(investment => InvestmentManager.instance.GetInvestmentAmount(investment.name))
            .DefaultIfEmpty()
            .Min();
    }

    /// <summary>In the event that is played or open, else in the last one, until that has been wound up.</summary>
    static int MaxLevelInEvent()
    {
        var events = UserEventManager.instance;
        var user = UserManager.instance.GetUser(GameMode.UserEvent);
        // The expired event matters only while there is no event user; if there is no expired one
        // either, null is passed on below.
        if (user == null && events.GetLastExpiredScheduleConfig() is { } expired)
        {
            if (UserManager.instance.GetTag("LastExpiredEvent", null, GameMode.Default) == expired.name)
                return 0;
            user = events.GetLastEligibleEventUserModel();
        }
        return CandidateManager.instance.GetAlltimeMaxCandidateLevel(user);
    }
}
