/*
 * Builds the texts for lobbies and their ranks from localization keys. The methods that describe a
 * rank choose a key prefix and a rank, then go through DescribeRank, which adds the figures for
 * bonus and speed and completes the key.
 */
using System.Globalization;

namespace Quillfen;

/// <summary>What a lobby and its ranks are called.</summary>
public sealed partial class InvestmentManager
{
    public string GetLocalizedName(string investmentName) => LocalizationManager.instance.GetText(investmentName + "_name");

    public string GetLocalizedRankUpTitle(InvestmentItemConfig investmentConfig) => LocalizationManager.instance.GetText("toaster_title_lobby_rank_up");

    public string GetLocalizedRankUpDescription(InvestmentItemConfig investmentConfig)
    {
        var texts = new Dictionary<string, string> { ["investmentName"] = GetLocalizedName(investmentConfig.name) };
        return DescribeRank("investment_rank_up_", investmentConfig, GetCurrentRank(investmentConfig), texts);
    }

    public string GetLocalizedRankDescription(InvestmentItemConfig investmentConfig, int rank) =>
        DescribeRank("investment_rank_", investmentConfig, rank, []);

    public string GetLocalizedNextRankDescription(InvestmentItemConfig investmentConfig)
    {
        var next = GetCurrentRank(investmentConfig) + 1;
        // Has to come before the lookup: a rank past the last is read as the last one, whose text
        // would then be shown as the next.
        if (next > GetMaxRank(investmentConfig))
            return LocalizationManager.instance.GetText("investment_next_rank_maxed");
        var required = StringUtil.AddCommasAtThousands(GetRequiredAmountForRank(investmentConfig, next));
        return DescribeRank("investment_next_rank_", investmentConfig, next, new() { ["requiredAmount"] = required });
    }

    /// <summary>A rank raises the income by a percentage, or else makes the lobby work so many times as fast.</summary>
    string DescribeRank(string key, InvestmentItemConfig investmentConfig, int rank, Dictionary<string, string> texts)
    {
        var bonus = GetBonusPercentForRank(investmentConfig, rank);
        // A time change of -50 percent gives 100 / 50 = 2, hence a speedPercent of 100. A change
        // of 0 gives 1 and 0.
        var speed = 100 / (GetTimePercentForRank(investmentConfig, rank) + 100);
        (texts["bonusPercent"], texts["speed"], texts["speedPercent"]) = (Format(bonus), Format(speed), Format((speed - 1) * 100));
        // A bonus above 0 decides the key, even if the rank changes the time too.
        return LocalizationManager.instance.GetText(key + (bonus > 0 ? "bonus_percent" : "speed"), texts);
    }

    static string Format(float value) => value.ToString("#,##0.##", CultureInfo.InvariantCulture);
}
