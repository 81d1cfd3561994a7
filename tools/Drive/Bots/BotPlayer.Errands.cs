using Quillfen;

namespace Bandwagon.Drive;

/// <summary>What people do now and then, between two purchases.</summary>
public sealed partial class BotPlayer
{
    /// <summary>What gold is spent on, once everybody who can be raised is.</summary>
    private const string Introduction = "PoliticianPull5";

    /// <summary>What favors are spent on.</summary>
    private const string Costumes = "HatBox_Contract";

    /// <summary>Old seats that the campaign manager wins in the seconds between two errands.</summary>
    private const int OldSeats = 8;

    private readonly Dictionary<string, int> _ranks = [];

    private static PoliticianManager Politicians => PoliticianManager.instance;

    /// <summary>Casts what is ready, takes what waits, learns, and looks for the best company.</summary>
    public void RunErrands()
    {
        if (IsLearning)
            return;
        new BotActionSelectCandidate().Execute();
        new BotActionSelectEndorsements().Execute();
        LetManagerWork();
        CastSpells();
        CountPromotions();
        ClaimGoals();
        if (IsAtEvent)
            VisitEvent();
        else
            Dress();
        if (MeetPoliticians())
            ChoosePolitician();
    }

    /// <summary>People see one seat after the other fall. Here the seconds pass at once, and only one would.</summary>
    private static void LetManagerWork()
    {
        if (!EffectManager.instance.HasEffectByType(nameof(CandidateAutoElectEffect)))
            return;
        var candidates = CandidateManager.instance;
        var best = candidates.GetLifetimeMaxCandidateLevel(GameMode.None);
        for (var seats = 0; seats < OldSeats && candidates.GetCandidateLevel() < best && candidates.candidateState == CandidateState.Active; seats++)
        {
            candidates.ModifyElectionProgress(IdleManager.instance.incomePerSecond);
            candidates.UpdateElectionProgress(true);
            new BotActionCollectElection().Execute();
        }
    }

    private static void CastSpells()
    {
        var spells = SpellManager.instance;
        foreach (var spell in spells.GetUnlockedSpellConfigsByType(SpellType.Default).Where(spell => spells.GetAvailableStacks(spell) > 0))
            spells.CastSpell(spell, 1, 0);
    }

    /// <summary>The page of the lobbies counts them while it celebrates, and nobody looks at it here.</summary>
    private void CountPromotions()
    {
        foreach (var lobby in Lobbies.GetUnlockedInvestmentConfigs())
        {
            var rank = Lobbies.GetCurrentRank(lobby);
            if (rank > _ranks.GetValueOrDefault(lobby.name))
                UserManager.instance.ModifySavedStat(StatConstants.STAT_RANK_UP_LOBBY, 1, GameMode.None);
            _ranks[lobby.name] = rank;
        }
    }

    private void ClaimGoals()
    {
        foreach (var type in new[] { ContractType.DAILY, ContractType.WEEKLY })
        {
            foreach (var mission in ContractsManager.instance.GetVisibleContracts(type).Where(mission => mission.HasUnclaimedRewards()))
            {
                ContractsManager.instance.ClaimContract(mission);
                Missions[mission.name] = Math.Max(Missions.GetValueOrDefault(mission.name), mission.GetClaimedTier());
            }
        }
        TrophyManager.instance.ClaimAllTrophies();
        var resources = ResourceManager.instance;
        foreach (var type in resources.generatedResourceTypes.FindAll(resources.IsResourceActive))
            resources.CollectGeneratedResource(type);
    }

    private static bool Buy(string name, string resource) =>
        (ShopManager.instance.GetShopItemConfigByName(name) ?? ShopManager.instance.gearConfig?.items.Find(item => item.name == name)) is { } offer
        && ResourceManager.instance.HasResourceAmount(resource, offer.GetCurrentResourceCost(null))
        && ShopManager.instance.PurchaseNoConfirmation(offer, nameof(BotPlayer));

    /// <summary>Opens the boxes that elections have brought, buys more of them, and raises whom it can. Answers whether anything has changed.</summary>
    private bool MeetPoliticians()
    {
        if (!Politicians.IsSystemActive())
            return false;
        var isChanged = Politicians.IsPullPending() || Politicians.GetSelectedPolitician() is null;
        if (Politicians.IsPullPending())
            Politicians.GetGachaPull();
        isChanged |= !_isSaving && Buy(Introduction, ResourceType.PREMIUM);
        foreach (var politician in Politicians.politicians.Where(politician => politician.CheckIfShouldBeEnable() && politician.CheckIfCanBuyUpgrade()))
            isChanged |= politician.Promote();
        return isChanged;
    }

    /// <summary>Tries everybody on, and keeps the one who brings most.</summary>
    private void ChoosePolitician()
    {
        var best = Politicians.politicians.Where(politician => politician.CheckIfShouldBeEnable()).MaxBy(politician =>
        {
            Politicians.SetSelectedPolitician(politician);
            Politicians.RefreshPoliticiansEffects();
            return Income();
        });
        Politicians.UsePolitician(best);
    }
}
