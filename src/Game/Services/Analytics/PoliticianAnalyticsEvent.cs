/*
 * Carries one row for the table "politicians". Track fills the fields and hands the event to
 * AnalyticsHelper.TrackEvent, which calls PackData to copy them into data before the listeners get
 * it.
 */
namespace Quillfen;

/// <summary>Something that a politician was pulled, chosen or raised for.</summary>
public sealed class PoliticianAnalyticsEvent() : AnalyticsEvent("politicians")
{
    public string type = "";
    public string summary = "";
    public string context = "";

    public static void Track(string type, string summary, string context) =>
        AnalyticsHelper.TrackEvent(new PoliticianAnalyticsEvent { type = type, summary = summary, context = context });

    public override void PackData()
    {
        data["type"] = type;
        data["summary"] = summary;
        data["context"] = context;
    }
}
