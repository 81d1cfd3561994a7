using Quillfen;

namespace Bandwagon.Drive;

/// <summary>A person with a habit of buying. Some think longer than others, and some tap more.</summary>
public sealed partial class BotPlayer
{
    /// <summary>Taps a second of somebody whom the tutorial asks for them, and how many it wants.</summary>
    private const int EagerTaps = 3;
    private const int TutorialTaps = 16;

    /// <summary>How many of the upgrades that are still too dear somebody thinks about.</summary>
    private const int Ambition = 6;

    /// <summary>Who reads from the top sees that a new lobby has a red dot, but only at one press in ten.</summary>
    private const double Glance = 0.1;

    /// <summary>Units that the tutorial asks for, one after the other.</summary>
    private static readonly (string Lobby, int Amount)[] s_lessons = [("investment_default_1", 10), ("investment_default_2", 5), ("investment_default_1", 25)];

    private readonly Random _random;

    /// <summary>Share of the seconds in which nothing is bought.</summary>
    private readonly double _hesitation;

    /// <summary>A second.</summary>
    private readonly double _taps;

    private double _tapsDue;

    public BotPlayer(int seed)
    {
        _random = new Random(seed);
        _hesitation = 0.1 + (0.39 * _random.NextDouble());
        _taps = 2 * _random.NextDouble();
    }

    /// <summary>Money from all taps.</summary>
    public double TapIncome { get; private set; }

    /// <summary>Seconds of play, without absences.</summary>
    public double Played { get; set; }

    private static InvestmentManager Lobbies => InvestmentManager.instance;

    private static double Money => GetBotPurchaseOptions.GetMoney();

    /// <summary>The tutorial holds everybody until its purchases are made, a candidate is chosen and tapped, and the first upgrade is bought.</summary>
    private static bool IsLearning => !IsAtEvent && !UpgradeManager.instance.HasCompletedUpgrade("click_bonus_tutorial")
        && UserManager.instance.GetSavedStatAllValue(StatConstants.STAT_RETIRE, GameMode.Default).IsZero;

    public void FollowTutorial()
    {
        if (!IsLearning)
            return;
        var lesson = Array.Find(s_lessons, lesson => Lobbies.GetInvestmentAmount(lesson.Lobby) < lesson.Amount);
        if (lesson.Lobby is not null)
        {
            if (!Hesitates() && Lobbies.CanPurchaseInvestment(lesson.Lobby, 1))
                Lobbies.PurchaseInvestment(lesson.Lobby, 1);
            return;
        }
        new BotActionSelectCandidate().Execute();
        if (UserManager.instance.GetSavedStatAllValue(StatConstants.STAT_CLICKS, GameMode.Default) < TutorialTaps)
            Tap(EagerTaps);
        else
            Upgrades().FirstOrDefault(offer => offer.IsGreen)?.Buy(); // It is the cheapest.
    }

    /// <summary>A second's worth of taps.</summary>
    public void Tap()
    {
        for (_tapsDue += _taps; _tapsDue >= 1; _tapsDue--)
            Tap(1);
    }

    /// <summary>One press in a second, if that. Upgrades are seldom, so nobody leaves one that can be had, but for those who think about what pays.</summary>
    public void Buy(string habit)
    {
        if (IsLearning || Hesitates())
            return;
        var offers = Upgrades().Concat(Lobbies.GetUnlockedInvestmentConfigs().Select(OfferOf)).ToList();
        var choice = habit switch
        {
            "payback" => offers.MinBy(offer => offer.Payback + Wait(offer)),
            "green" => offers.Where(offer => offer.IsGreen).MinBy(offer => offer.Payback),
            "newest" => offers.Find(offer => offer is { IsGreen: true, IsUpgrade: true }) ?? offers.FindLast(offer => offer.IsGreen),
            "topdown" => (_random.NextDouble() < Glance ? offers.Find(offer => offer.HasDot) : null) ?? offers.Find(offer => offer.IsGreen),
            _ => throw new ArgumentException($"Nobody buys by the habit \"{habit}\"."),
        };
        if (choice is { IsGreen: true })
            choice.Buy();
    }

    /// <summary>Calls the chief of staff as soon as that is possible, and taps to keep him running.</summary>
    public void UseSpeedBoost()
    {
        var boost = InvestmentSpeedBoostManager.instance;
        if (boost.state == InvestmentSpeedBoostState.Waiting)
            boost.ActivateBoost();
        for (var i = 0; i < EagerTaps && boost.state == InvestmentSpeedBoostState.Active && boost.boostTimeLeft < boost.GetMaxDuration() - 1; i++)
            boost.ApplyInteractBonus();
    }

    private void Tap(int times)
    {
        for (; times > 0 && CandidateManager.instance.candidateState == CandidateState.Active && CandidateDialog.instance != null; times--)
        {
            TapIncome += BigIntegerUtil.SlowConvertToDouble(GameplayStatManager.instance.GetClickBonus());
            CandidateDialog.instance.SimulateCollectClick();
        }
    }

    private bool Hesitates() => _random.NextDouble() < _hesitation;

    private double Wait(Offer offer) => offer.IsGreen ? 0 : (offer.Price - Money) / Math.Max(1, Income());

    /// <summary>What comes in each second, taps included.</summary>
    private double Income() => Lobbies.GetUnlockedInvestmentConfigs().Sum(lobby => GetBotPurchaseOptions.GetIncome(lobby, Lobbies.GetInvestmentAmount(lobby.name)))
        + (_taps * BigIntegerUtil.SlowConvertToDouble(GameplayStatManager.instance.GetClickBonus()));

    /// <summary>The upgrades that aren't out of the world, the cheapest first.</summary>
    private IEnumerable<Offer> Upgrades() => (UpgradeManager.instance.GetPurchasableUpgradeItemConfigs() ?? []).Where(upgrade => !IsTreasure(upgrade))
        .Select(OfferOf).OrderBy(offer => offer.Price).TakeWhile((offer, i) => offer.IsGreen || i < Ambition);

    private Offer OfferOf(UpgradeItemConfig upgrade) => new(BigIntegerUtil.SlowConvertToDouble(upgrade.GetMainCost().amount), () => GainOf(upgrade),
        () => BuyUpgrades(upgrade)) { IsUpgrade = true };

    /// <summary>One press buys them all, as soon as the page has the button for it.</summary>
    private static void BuyUpgrades(UpgradeItemConfig first)
    {
        UpgradeManager.instance.PurchaseUpgrade(first.name);
        if (!UpgradeManager.instance.AllowBuyAllUpgrades())
            return;
        foreach (var upgrade in (UpgradeManager.instance.GetPurchasableUpgradeItemConfigs() ?? []).OrderBy(upgrade => upgrade.GetMainCost().amount))
        {
            if (ResourceManager.instance.HasResourceAmounts(upgrade.adjustedCost))
                UpgradeManager.instance.PurchaseUpgrade(upgrade.name);
        }
    }

    private static Offer OfferOf(InvestmentItemConfig lobby) => new(GetBotPurchaseOptions.GetPrice(lobby),
        () => GetBotPurchaseOptions.GetLobbyPurchaseEfficiency(lobby) * GetBotPurchaseOptions.GetPrice(lobby),
        () => Lobbies.PurchaseInvestment(lobby.name, AmountOf(lobby))) { IsNewLobby = Lobbies.GetInvestmentAmount(lobby.name) < 1 };

    /// <summary>Who has money for ten units and more sets the button to them instead of pressing it ten times.</summary>
    private static int AmountOf(InvestmentItemConfig lobby) => Lobbies.GetMaxPurchasableInvestmentAmount(lobby.name) switch
    {
        >= 100 => 100,
        >= 10 => 10,
        _ => 1,
    };

    /// <summary>Tries the upgrade on, and looks at what it does to the income. A lower price is worth what it saves.</summary>
    private double GainOf(UpgradeItemConfig upgrade)
    {
        var before = Income();
        if (upgrade.effectType == nameof(MultiplyAlignmentInvestmentCost))
            return before / 10;
        if (BaseEffect.CreateEffect(upgrade.effectType, upgrade.effectOptions, "trial", 0) is not { } effect)
            return 0;
        effect.Apply();
        var gain = Income() - before;
        effect.Remove();
        return gain;
    }

    /// <param name="Gain">How much more comes in each second.</param>
    private sealed record Offer(double Price, Func<double> Gain, Action Buy)
    {
        public bool IsUpgrade { get; init; }

        /// <summary>The first unit of a lobby.</summary>
        public bool IsNewLobby { get; init; }

        /// <summary>The player has the money.</summary>
        public bool IsGreen => Price <= Money;

        public bool HasDot => IsGreen && IsNewLobby;

        /// <summary>Seconds until it has paid for itself.</summary>
        public double Payback => Gain() is > 0 and var gain ? Price / gain : double.MaxValue;
    }
}
