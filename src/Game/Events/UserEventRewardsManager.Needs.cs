namespace Quillfen;

public sealed partial class UserEventRewardsManager
{
    /// <summary>The run has been paid, or there was nothing to pay.</summary>
    public bool AreEventRewardsAlreadyApplied(string scheduleName, bool isV2) => false;
}
