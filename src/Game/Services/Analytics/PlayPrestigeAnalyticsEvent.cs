namespace Quillfen;

/// <summary>A step of the long game: a retirement, an ascension, a new highest office.</summary>
public sealed class PlayPrestigeAnalyticsEvent() : AnalyticsEvent("play_prestige")
{
    public string type = "";
    public int prestigeCurrencyChange;

    public override void PackData()
    {
        data["type"] = type;
        data["soft_currency_2_change"] = prestigeCurrencyChange;
        data["max_level"] = CandidateManager.instance.GetCandidateLevel();
        data["alignment_names"] = CandidateManager.instance.GetAlignment();
    }
}
