namespace Quillfen;

/// <summary>Beginning anew with a larger following. Nobody can retire yet.</summary>
public sealed partial class RetirementManager : ManagerSingleton<RetirementManager>
{
    /// <summary>The prestige that a retirement now would bring.</summary>
    public BigInteger prestigeInBank { get; private set; }

    public void ApplyBankedPrestige() => Log.Warning("There is no banked prestige to apply.");
}
