/*
 * Answers null for the reward name, whatever list and index come in.
 */
namespace Quillfen;

public static partial class RewardHelper
{
    public static string? GetItemRewardNameOnIndex(List<RewardConfig> rewards, int index) => null;
}
