namespace Quillfen;

/// <summary>Most of the game is switched on by conditions that the content writes down. Here they are tested, searched and described.</summary>
public static class PrerequisiteHelper
{
    /// <summary>True when all pass, and when there are none. With a list of types only those count.</summary>
    public static bool CheckPrerequisites(List<Parameters>? prereqs, List<string>? optionalTypes = null)
    {
        if (prereqs == null)
            return true;
        foreach (var prereq in prereqs)
        {
            if (prereq == null || optionalTypes?.Contains(TypeOf(prereq) ?? "") == false)
                continue;
            if (!CheckPrerequisite(prereq))
                return false;
        }
        return true;
    }

    public static bool CheckPrerequisite(Parameters? prereq) => prereq != null && Prerequisite.Of(prereq).IsMet();

    /// <summary>Those of one type, or null when there are none.</summary>
    public static List<Parameters>? GetPrerequisites(List<Parameters>? prereqs, string type) =>
        prereqs?.FindAll(prereq => prereq != null && TypeOf(prereq) == type) is { Count: > 0 } found ? found : null;

    public static bool HasPrerequisite(List<Parameters>? prereqs, string type) => GetPrerequisites(prereqs, type) != null;

    /// <summary>The timer that ends what the list allows, or null.</summary>
    public static Parameters? GetExpirationTimerPrerequisite(List<Parameters>? prereqs) =>
        GetPrerequisites(prereqs, PrerequisiteType.TIMER)?.Find(timer => !DictParserUtil.ParseBool(timer));

    public static bool TryGetGenderFromPrereq(List<Parameters>? prereqs, out string gender) =>
        TryGetText(prereqs, PrerequisiteType.CANDIDATE_GENDER, out gender);

    public static bool TryGetAlignmentFromPrereq(List<Parameters>? prereqs, out string alignment) =>
        TryGetText(prereqs, PrerequisiteType.HAS_ALIGNMENT, out alignment);

    /// <summary>UTC; 1970 for what has no start.</summary>
    public static DateTime GetStartTimeFromPrereqs(List<Parameters>? prereqs)
    {
        if (prereqs is not { Count: > 0 })
            Log.Warning("Null prereqs");
        var start = GetPrerequisites(prereqs, PrerequisiteType.START)?[0];
        return DateTime.UnixEpoch.AddSeconds(start == null ? 0 : DictParserUtil.ParseDate(start));
    }

    public static string LocalizePrerequisite(Parameters? prereq) => prereq == null ? "" : Prerequisite.Of(prereq).Describe();

    static string? TypeOf(Parameters prereq) => prereq.Text(DictParserKey.TYPE);

    static bool TryGetText(List<Parameters>? prereqs, string type, out string text)
    {
        var found = GetPrerequisites(prereqs, type)?[0];
        text = found == null ? "" : DictParserUtil.ParseString(found) ?? "";
        return found != null;
    }
}
