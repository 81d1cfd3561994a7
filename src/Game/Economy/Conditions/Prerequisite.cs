using System.Runtime.CompilerServices;

namespace Quillfen;

/// <summary>
/// A condition of the content, ready to be tested. The dictionary that the content holds is read the first time it is asked for, as the same few thousand
/// conditions are tested over and over.
/// </summary>
sealed class Prerequisite
{
    static readonly ConditionalWeakTable<Parameters, Prerequisite> s_known = [];

    readonly string? type;
    readonly PrerequisiteKind? kind;
    readonly Terms terms;

    Prerequisite(Parameters source)
    {
        type = DictParserUtil.ParseType(source);
        kind = PrerequisiteKind.All.GetValueOrDefault(type ?? "");
        terms = new Terms(source, kind?.needed ?? "");
    }

    public static Prerequisite Of(Parameters source) =>
        s_known.TryGetValue(source, out var known) ? known : s_known.GetValue(source, static source => new(source));

    public bool IsMet()
    {
        if (kind != null)
            return terms.isComplete && kind.isMet(terms);
        Log.Warning("Unhandled prerequisite type " + type);
        return false;
    }

    /// <summary>What the player is told.</summary>
    public string Describe()
    {
        if (kind?.words == null)
            Log.Warning("Unhandled prerequisite type " + type);
        return LocalizationManager.instance.GetText("prereq_" + type + kind?.variant?.Invoke(terms), kind?.words?.Invoke(terms));
    }
}
