namespace Quillfen;

/// <summary>Achievements on the platform's own board. A desktop has none to report to.</summary>
public sealed partial class AchievementManager : ManagerSingleton<AchievementManager>
{
    public void NotifyInvestmentPurchased(int investmentsAmount)
    {
    }
}
