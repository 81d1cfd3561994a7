namespace Quillfen;

/// <summary>Makes the lobbies run faster for a while. Only its packs of time warps are known yet.</summary>
public sealed class InvestmentSpeedBoostManager : ManagerSingleton<InvestmentSpeedBoostManager>
{
    public bool IsEnabledAndUnlocked() => false;

    /// <summary>Shortens a running cooldown.</summary>
    public void ApplyTimeWarp(int seconds)
    {
    }

    public TimeWarpPack? GetTimeWarpPack(string name) =>
        ConfigManager.instance.GetConfig<InvestmentSpeedBoostConfig>("config", "investment_speed_boost", suppressError: true)?.timeWarpPacks?.Find(pack => pack.name == name);
}
