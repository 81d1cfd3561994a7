namespace Quillfen;

/// <summary>Won elections owe the player draws from the politicians' boxes. They add up until the player comes for them.</summary>
public sealed partial class PoliticianManager
{
    public int CalculatePendingPulls() => UserManager.instance.GetAllPendingPulls(GameMode.None)?.Values.Sum() ?? 0;

    public bool IsPullPending() => CalculatePendingPulls() > 0;

    /// <summary>Owes the draws of a milestone, once for each level and box.</summary>
    public void GrantPoliticianBoxReward(RewardConfig reward, int candidateLevel)
    {
        if (!IsSystemActive() || reward.parameters.Text("name") is not { Length: > 0 } box)
            return;
        var user = UserManager.instance;
        if (user.GetMilestoneRewardApplied(candidateLevel, box, GameMode.None))
            return;
        user.SetMilestoneRewardApplied(candidateLevel, box, true, GameMode.None);
        user.SetPendingPull(box, user.GetPendingPull(box, GameMode.None) + (reward.parameters.Whole("count") ?? 0), GameMode.None);
    }

    public void OnClickPoliticianButton()
    {
        if (IsPullPending())
            GetGachaPull();
    }

    /// <summary>Draws all that is owed. What a box refuses for its price stays owed; a box that has nothing left owes nothing.</summary>
    public void GetGachaPull()
    {
        var (user, boxes) = (UserManager.instance, GachaBoxManager.instance);
        foreach (var (box, owed) in user.GetPendingPulls(GameMode.None)?.ToArray() ?? [])
        {
            if (FindBox(box) is not { } config)
            {
                Log.Warning("Box Null: " + box);
                continue;
            }
            // Taken off first, so that the save of what comes out doesn't owe it any more.
            user.SetPendingPull(box, 0, GameMode.None);
            if (owed > 0 && !boxes.PullGachaBox(config, owed, isFree: false, nonCommonPull: false) && boxes.GetPullsLeft(config.name) > 0)
                user.SetPendingPull(box, owed, GameMode.None);
        }
        RefreshPoliticiansEffects();
    }

    /// <summary>There may be one for each side: "first_friend_liberal" holds those who can run for liberals at once.</summary>
    static GachaBoxConfig? FindBox(string name) =>
        GachaBoxManager.instance.GetGachaBoxConfig($"{name}_{CandidateManager.instance.GetAlignment()}") ?? GachaBoxManager.instance.GetGachaBoxConfig(name);

    public void OnCandidateElected()
    {
        if (!IsSystemActive())
            return;
        // It may have become active since the last refresh.
        if (m_appliedEffects.Count == 0)
            RefreshPoliticiansEffects();
    }

    /// <summary>The celebration is over, so there is time to speak of those who wait.</summary>
    void OnNextElectionStarted()
    {
        if (IsSystemActive() && !EnchantmentManager.instance.IsEnabled())
            CalculatePulls();
    }

    public void CalculatePulls()
    {
        if (CalculatePendingPulls() >= m_config?.PendingPullAlert)
            ShowDialogForPendingPulls();
    }

    /// <summary>Once, however many elections are won while nobody looks.</summary>
    public void ShowDialogForPendingPulls()
    {
        if (!DialogManager.instance.TryGetQueuedDialog<AnnouncementDialog>(out _))
            DialogHelper.Open<AnnouncementDialog>(dialog => dialog.Populate(
                ZararOdaState.Aggressive_Idle, LocalizationManager.instance.GetText("politician_pending_pulls_alert"), pauseGame: false, dismissDelay: true, null));
    }

    /// <summary>Tells of the politicians among what a box gave.</summary>
    public void OnGachaBoxItemAwarded(string gachaBoxName, List<RewardConfig> rewardConfigs, int amount)
    {
        foreach (var reward in rewardConfigs.Where(reward => reward.type == RewardType.Item))
        {
            if (GetPoliticianByName(reward.parameters.Text("name")) is not { } politician)
                continue;
            var name = politician.ItemConfig.name;
            PoliticianAnalyticsEvent.Track("Pulled Politician", $"+{amount} pulled {name}", $"Pulled from '{gachaBoxName}' Gacha Box");
            PlayFabManager.instance.WritePlayerEvent("PulledPolitician", new() { ["PoliticianName"] = name, ["Amount"] = amount }, GameTime.UtcNow);
        }
    }
}
