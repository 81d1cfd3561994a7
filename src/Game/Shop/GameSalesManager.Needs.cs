namespace Quillfen;

public sealed partial class GameSalesManager
{
    public bool HasClaimableRewards() => false;
}
