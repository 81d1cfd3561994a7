namespace Quillfen;

/// <summary>Makes the lobbies run faster for a while. Only its packs of time warps are known yet.</summary>
public sealed partial class InvestmentSpeedBoostManager : ManagerSingleton<InvestmentSpeedBoostManager>
{
    public bool IsEnabledAndUnlocked() => false;

    /// <summary>Shortens a running cooldown.</summary>
    public void ApplyTimeWarp(int seconds)
    {
    }

    public TimeWarpPack? GetTimeWarpPack(string name) =>
        ConfigManager.instance.GetConfig<InvestmentSpeedBoostConfig>("config", "investment_speed_boost", suppressError: true)?.timeWarpPacks?.Find(pack => pack.name == name);

    /// <summary>Seconds that effects add to the longest boost.</summary>
    public float maxDurationExtension { get; private set; }

    public void ExtendMaxDuration(float delta) => maxDurationExtension = Math.Max(0, maxDurationExtension + delta);
}
