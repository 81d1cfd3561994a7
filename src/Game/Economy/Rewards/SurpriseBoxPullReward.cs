namespace Quillfen;

/// <summary>
/// Draws from a surprise box. The player gets what was drawn when the reveal closes, or with the next save if that comes first: a draw that is saved without
/// its prizes would be lost by whoever leaves now.
/// </summary>
sealed class SurpriseBoxPullReward : RewardKind
{
    /// <summary>The first draw of every player comes from this box.</summary>
    const string FIRST_BOX = "free_daily_box_ftue";
    const string FIRST_PULL_FLAG = "FreeDailyTutorial_FirstPull";

    static readonly List<Prize> s_pending = [];

    sealed record Prize(UserModel? owner, List<SurpriseItem> items, int depth);

    public override bool isBox => true;

    public override string? drawsKey => "pullAmount";

    public override bool Apply(RewardConfig reward, RewardCall call)
    {
        var box = RewardHelper.GetSurpriseBoxName(reward);
        if (string.IsNullOrEmpty(box))
        {
            Log.Warning("Invalid surprise box name " + box);
            return false;
        }
        if (!UserManager.instance.GetFlag(FIRST_PULL_FLAG, GameMode.Default))
        {
            UserManager.instance.SetFlag(FIRST_PULL_FLAG, true, GameMode.Default);
            box = FIRST_BOX;
        }
        var items = new List<SurpriseItem>();
        for (var pulls = LimitDraws(RewardHelper.GetSurpriseBoxPullAmount(reward)); pulls > 0; pulls--)
        {
            if (SurpriseBoxesManager.instance.TryToPull(box, out var item) && item != null)
                items.Add(item);
            else
                Log.Error("Can't pull");
        }
        if (items.Count > 0)
            Reveal(new Prize(UserManager.instance.GetUser(GameMode.None), items, RewardHelper.depth));
        return items.Count > 0;
    }

    public override string Summary(RewardConfig reward) => $"{Digits(RewardHelper.GetSurpriseBoxPullAmount(reward))} {RewardHelper.GetSurpriseBoxName(reward)}";

    static void Reveal(Prize prize)
    {
        s_pending.Add(prize);
        SessionManager.Events.OnSaveUser.Add(PayAll);
        SurpriseBoxesManager.instance.RevealGrantedSurpriseItems(prize.items, () => Pay(prize));
    }

    static void PayAll()
    {
        foreach (var prize in s_pending.ToArray())
            Pay(prize);
    }

    static void Pay(Prize prize)
    {
        if (!s_pending.Remove(prize))
            return;
        if (s_pending.Count == 0)
            SessionManager.Events.OnSaveUser.Remove(PayAll);
        // A profile that was loaded anew since then has not drawn it.
        if (prize.owner != UserManager.instance.GetUser(GameMode.None))
            return;
        var depth = RewardHelper.depth;
        RewardHelper.depth = prize.depth;
        foreach (var item in prize.items)
        {
            if (item.rewards == null)
                Log.Error("Null item rewards");
            RewardHelper.ApplyRewards(item.rewards, 1, 0, true, null);
        }
        RewardHelper.depth = depth;
    }
}
