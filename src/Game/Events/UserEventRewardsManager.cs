namespace Quillfen;

/// <summary>Pays the rewards of live events that are over. There has been none yet.</summary>
public sealed partial class UserEventRewardsManager : ManagerSingleton<UserEventRewardsManager>
{
    public void TryApplyRewardForExpiredEvent()
    {
    }
}
