using System.Runtime.CompilerServices;

namespace Quillfen;

/// <summary>
/// A condition of the content, ready to be tested. The dictionary that the content holds is read the first time it is asked for, as the same few thousand
/// conditions are tested over and over.
/// </summary>
sealed class Prerequisite
{
    static readonly ConditionalWeakTable<Parameters, Prerequisite> s_known = [];

    readonly string? m_type;
    readonly PrerequisiteKind? m_kind;
    readonly Terms m_terms;

    Prerequisite(Parameters source)
    {
        m_type = DictParserUtil.ParseType(source);
        m_kind = PrerequisiteKind.All.GetValueOrDefault(m_type ?? "");
        m_terms = new Terms(source, m_kind?.needed ?? "");
    }

    public static Prerequisite Of(Parameters source) =>
        s_known.TryGetValue(source, out var known) ? known : s_known.GetValue(source, static source => new(source));

    public bool IsMet()
    {
        if (m_kind != null)
            return m_terms.isComplete && m_kind.isMet(m_terms);
        Log.Warning("Unhandled prerequisite type " + m_type);
        return false;
    }

    /// <summary>What the player is told.</summary>
    public string Describe()
    {
        if (m_kind?.words == null)
            Log.Warning("Unhandled prerequisite type " + m_type);
        return LocalizationManager.instance.GetText("prereq_" + m_type + m_kind?.variant?.Invoke(m_terms), m_kind?.words?.Invoke(m_terms));
    }
}
