namespace Quillfen;

/// <summary>Server times at which an offer begins and ends, as its conditions say.</summary>
static class OfferDates
{
    /// <summary>0 for one without a date.</summary>
    public static int GetStart(List<Parameters>? prereqs) => GetDate(prereqs, PrerequisiteType.START);

    /// <summary>The date on which it ends, or the moment at which its timer runs out; 0 for neither.</summary>
    public static int GetEnd(List<Parameters>? prereqs)
    {
        if (GetDate(prereqs, PrerequisiteType.END) is not 0 and var date)
            return date;
        if (PrerequisiteHelper.GetPrerequisites(prereqs, PrerequisiteType.TIMER)?[0] is not { } timer)
            return 0;
        var startedAt = UserManager.instance.GetTimer(DictParserUtil.ParseString(timer) ?? "", 0, DictParserUtil.ParseGameMode(timer, true));
        return (int)Math.Clamp((long)startedAt + DictParserUtil.ParseInt(timer), 0, int.MaxValue);
    }

    public static List<Parameters>? Without(List<Parameters>? prereqs) =>
        prereqs?.FindAll(prereq => DictParserUtil.ParseType(prereq) is not (PrerequisiteType.START or PrerequisiteType.END));

    static int GetDate(List<Parameters>? prereqs, string type) =>
        PrerequisiteHelper.GetPrerequisites(prereqs, type)?[0] is { } dated ? DictParserUtil.ParseDate(dated) : 0;
}
