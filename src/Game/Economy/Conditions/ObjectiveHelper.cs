using System.Runtime.CompilerServices;

namespace Quillfen;

/// <summary>Goals with a measurable progress, as contracts and trophies have them.</summary>
public static class ObjectiveHelper
{
    static readonly ConditionalWeakTable<Parameters, Objective> s_known = [];

    /// <summary>Null for no objective and for one of an unknown type.</summary>
    public static ObjectiveResult? EvaluateObjective(Parameters? objective) =>
        Find(objective) is not { kind: { } kind } known ? null : known.terms.isComplete ? kind.evaluate(known.terms) : new ObjectiveResult();

    /// <summary>The amount that the player has to reach, or null where there is none to show.</summary>
    public static string? LocalizeObjectiveAmount(Parameters? objective)
    {
        if (Find(objective) is not { kind: { } kind } known)
            return null;
        if (kind.amountText != null)
            return kind.amountText(known.terms);
        Log.Error("Unknown objective type " + DictParserUtil.ParseType(objective));
        return null;
    }

    static Objective? Find(Parameters? source)
    {
        if (source == null)
            return null;
        var objective = s_known.GetValue(source, static source =>
        {
            var kind = ObjectiveKind.All.GetValueOrDefault(DictParserUtil.ParseType(source) ?? "");
            return new(kind, new Terms(source, kind?.needed ?? ""));
        });
        if (objective.kind == null)
            Log.Error("Unknown objective type " + source.GetValueOrDefault(DictParserKey.TYPE));
        return objective;
    }

    sealed record Objective(ObjectiveKind? kind, Terms terms);
}
