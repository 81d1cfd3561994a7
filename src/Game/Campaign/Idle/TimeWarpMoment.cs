using System.Globalization;

namespace Quillfen;

/// <summary>A time warp pays what the lobbies earn in that second, so it pays most while they pull together.</summary>
static class TimeWarpMoment
{
    const string RALLY = "default_2";

    /// <summary>When it would pay more, or that now is the time; "" for those who can't call the lobbies together yet.</summary>
    public static string Describe()
    {
        var (texts, spells) = (LocalizationManager.instance, SpellManager.instance);
        if (!spells.GetUnlockedSpellConfigsByType(SpellType.Default).Exists(spell => spell.name == RALLY))
            return "";
        return texts.GetText(spells.IsSpellActive(RALLY) ? "time_warp_moment_now" : "time_warp_moment", new()
        {
            ["spell"] = texts.GetText("SpellName_" + RALLY),
            ["bonus"] = Math.Round(SpellDefault2Modifier.GetInvestmentBonusBoost()).ToString(CultureInfo.InvariantCulture),
        });
    }
}
