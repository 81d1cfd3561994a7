using Quillfen;

namespace Bandwagon.Drive;

/// <summary>One campaign of the automated player, from one reset to the next, in seconds of play: absences don't count.</summary>
public sealed class BotCampaign
{
    /// <summary>What can be had by then is there from the beginning.</summary>
    private const int Beginning = 60;

    private readonly double _begin;
    private readonly BotCampaign? _before;
    private readonly double _tapsBefore;
    private double _regained = double.NaN;
    private double _worthwhile = double.NaN;
    private double _tapShare;
    private int _upgradesAtOnce;
    private int _upgrades;

    /// <param name="before">The campaign to compare with, if it had the same means.</param>
    public BotCampaign(BotPlayer player, BotCampaign? before)
    {
        (_begin, _tapsBefore, _before) = (player.Played, player.TapIncome, before);
    }

    public double Played { get; private set; }

    /// <summary>The highest office.</summary>
    public int Height { get; private set; }

    /// <summary>When it was back at the height of the one before, as a share of what that took.</summary>
    public double RegainShare => _before is null ? double.NaN : _regained / _before.Played;

    /// <summary>Minutes of play after which a retirement was worth it, by the game's own word.</summary>
    public double WorthwhileMinutes => _worthwhile / 60;

    /// <summary>What the lobbies have earned of all the money, the pay for elections aside.</summary>
    public double LobbyShare => 1 - _tapShare;

    /// <summary>Share of its upgrades that were bought in the first minute.</summary>
    public double UpgradesAtOnce => _upgrades == 0 ? 0 : (double)_upgradesAtOnce / _upgrades;

    public void Look(BotPlayer player)
    {
        Played = player.Played - _begin;
        Height = Math.Max(Height, CandidateManager.instance.GetCandidateLevel());
        if (_before is not null && double.IsNaN(_regained) && Height >= _before.Height)
            _regained = Played;
        if (double.IsNaN(_worthwhile) && RetirementManager.instance.ShowRetireRedDot())
            _worthwhile = Played;
        _upgrades = Math.Max(_upgrades, UpgradeManager.instance.GetCurrentUpgradesCount());
        if (Played <= Beginning)
            _upgradesAtOnce = _upgrades;
        var earned = BigIntegerUtil.SlowConvertToDouble(UserManager.instance.GetSavedStatGameValue(RetirementManager.STAT_POINTS_GAINED, GameMode.None));
        // Won elections pay as much as they took, which is half of all.
        _tapShare = earned > 0 ? Math.Clamp((player.TapIncome - _tapsBefore) / earned * 2, 0, 1) : 0;
    }
}
