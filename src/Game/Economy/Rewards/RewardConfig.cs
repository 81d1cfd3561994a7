namespace Quillfen;

public enum RewardType
{
    None = 0,
    BankedPrestige = 1,
    Item = 2,
    Resource = 3,
    TimeWarp = 4,
    TimeWarpPack = 5,
    BankAccountDeposit = 6,
    BankAccountWithdrawal = 7,
    Spell = 8,
    ResourceGambling = 9,
    PoliticianGachaBoxPull = 10,
    GearBox = 11,
    TargetGearBox = 12,
    SurpriseBoxPull = 13,
    ItemFromGachaBoxByRarity = 14,
}

/// <summary>Something the game gives the player.</summary>
public sealed class RewardConfig
{
    public RewardType type;
    public Parameters? parameters;
}
