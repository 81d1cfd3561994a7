using System.Globalization;

namespace Quillfen;

/// <summary>
/// A goal in tiers, as missions and trophies are. A tier is reached when its objective is met; its reward then waits until it is claimed, together with those of
/// other tiers. How far the player is lies in the profile, under the name of the goal.
/// </summary>
public abstract class GoalEntry
{
    /// <summary>By type: what analytics call a claim, and what a toast says. Badges come without either.</summary>
    static readonly Dictionary<string, (string? report, string context, string? toasterKey)> s_kinds = new()
    {
        [TrophyType.TROPHY] = ("Trophy", "TrophyDialog", "toaster_title_trophy_unlocked"),
        [TrophyType.SECRET_UPGRADE] = ("SecretUpgrade", "", "toaster_title_secret_upgrade_unlocked"),
        [TrophyType.USER_EVENT_ACHIEVEMENT] = ("EventAchievement", "", "toaster_title_user_event_achievement"),
        [TrophyType.EPIC_BADGE] = (null, "", null),
    };

    /// <summary>Goals of which was told that their prize is missing.</summary>
    static readonly HashSet<string> s_lostPrizes = [];

    protected GoalEntry(GoalItemConfig? config)
    {
        if (config == null)
        {
            Log.Error(GetType().Name + ": config is null or empty.");
            return;
        }
        (name, type, secret, objectives, rewards) = (config.name, config.type, config.secret, config.objectives, config.rewards);
        foreach (var trouble in FindTrouble())
            Log.Warning($"{GetType().Name}: {trouble}");
    }

    public string name { get; } = "";
    public string type { get; } = "";
    public bool secret { get; }
    public List<Parameters>? objectives { get; }
    public List<RewardConfig>? rewards { get; }

    /// <summary>What the player had at the last look, and needs, for the tier in progress.</summary>
    public BigInteger progress { get; private set; } = 0;
    public BigInteger required { get; private set; } = 1;

    /// <summary>The beginning of its text keys: "contract" or "trophy".</summary>
    protected abstract string textPrefix { get; }

    /// <summary>What the profile holds of it: how many tiers were reached, and how many of them were paid.</summary>
    protected abstract (int reached, int claimed) tiers { get; set; }

    // ---- Tiers ----

    /// <summary>How many have been reached. An older version may have had more of them.</summary>
    public int GetCurrentTier() => Math.Min(tiers.reached, GetMaxTier());

    public void SetCurrentTier(int tier) => tiers = (tier, tiers.claimed);

    /// <summary>How many have been paid.</summary>
    public int GetClaimedTier() => Math.Min(tiers.claimed, GetMaxTier());

    public void SetClaimedTier(int tier) => tiers = (tiers.reached, tier);

    public int GetMaxTier() => objectives?.Count ?? 0;

    public bool IsCompleted() => objectives != null && GetCurrentTier() >= objectives.Count;

    public bool HasUnclaimedRewards() => GetClaimedTier() < GetCurrentTier();

    public Parameters? GetObjective(int tier) => objectives?.ElementAtOrDefault(tier);

    public RewardConfig? GetReward(int tier) => rewards?.ElementAtOrDefault(tier);

    /// <summary>An amount of what it asks for: "1,200", or "4h" where it counts seconds.</summary>
    public string Write(BigInteger amount) => objectives?.Exists(objective => objective.Text("statName") == StatConstants.STAT_GAME_TIME) == true
        ? TimeUtil.FormatTime(amount > int.MaxValue ? int.MaxValue : BigInteger.ToInt32(amount), 2, true)
        : BigIntegerUtil.Abbreviate(amount);

    // ---- Progress ----

    /// <summary>Looks how far the player is, without reaching anything.</summary>
    public void Initialize() => Evaluate(Math.Min(GetCurrentTier(), GetMaxTier() - 1));

    /// <summary>Answers whether the player has reached another tier; the next one may be reached too.</summary>
    public bool UpdateProgress()
    {
        var reached = GetCurrentTier();
        if (IsCompleted() || Evaluate(reached)?.IsMet() != true)
            return false;
        Advance();
        return GetCurrentTier() > reached; // Without a profile nothing is.
    }

    protected virtual void Advance() => SetCurrentTier(GetCurrentTier() + 1);

    // ---- Rewards ----

    /// <summary>
    /// Claims all rewards that wait, and answers whether there were any. They are saved together with the note that they are paid, so nothing can come between.
    /// </summary>
    public bool Claim()
    {
        if (!HasUnclaimedRewards())
            return false;
        using var claim = Transaction.TryBegin("Claim " + name);
        if (claim == null)
            return false;
        var report = CreateReport();
        var isPaid = false;
        claim.Commit(() => isPaid = ClaimRewards(), () =>
        {
            if (isPaid && report != null)
                AnalyticsHelper.TrackEvent(report);
        });
        return isPaid;
    }

    /// <summary>Gives what <see cref="Claim"/> saves. Answers whether anything waited.</summary>
    public virtual bool ClaimRewards()
    {
        if (!HasUnclaimedRewards())
            return false;
        var claimed = GetClaimedTier();
        while (HasUnclaimedRewards())
        {
            // Noted first: whatever goes wrong, nothing is paid twice.
            var tier = GetClaimedTier();
            SetClaimedTier(tier + 1);
            if (GetReward(tier) is not { } reward)
                continue;
            if (!RewardHelper.IsKnown(reward))
            {
                if (s_lostPrizes.Add(name))
                    Log.Warning($"The prize of {name} can't be found. It waits.");
                SetClaimedTier(tier);
                return tier > claimed;
            }
            RewardHelper.ApplyReward(reward, 1, 0, true, null);
            OnTierClaimed(tier, reward);
        }
        return true;
    }

    protected abstract void OnTierClaimed(int tier, RewardConfig reward);

    /// <summary>It compares what the player has before and after, so it is made before the rewards are given.</summary>
    protected virtual EconomyAnalyticsEvent? CreateReport()
    {
        if (!s_kinds.TryGetValue(type, out var kind))
            Log.Warning($"Claiming {textPrefix} of unsupported type.");
        return kind.report == null ? null : new() { type = kind.report, summary = name, context = kind.context };
    }

    // ---- What the player sees ----

    /// <summary>A toast for the tier that was reached last.</summary>
    public void ShowToaster()
    {
        if (GetToasterKey() is { } key)
            ToasterManager.instance.ShowToaster(ToasterType.TrophyUnlocked, LocalizationManager.instance.GetText(key), GetLocalizedTitle(GetCurrentTier()));
    }

    /// <summary>What stands above its name on a toast; null for no toast.</summary>
    protected virtual string? GetToasterKey()
    {
        if (!s_kinds.TryGetValue(type, out var kind))
            Log.Warning($"Unsupported {textPrefix} type {type}");
        return kind.toasterKey;
    }

    /// <summary>What the goal needs that the player is told of: the one that was reached while its reward waits, else the one in progress.</summary>
    public BigInteger shownRequired =>
        HasUnclaimedRewards() ? ObjectiveHelper.EvaluateObjective(GetObjective(GetCurrentTier() - 1))?.requiredAmount ?? required : required;

    public BigInteger GetUnclaimedRewardAmount() => GetUnclaimedRewards().Aggregate((BigInteger)0, (sum, reward) => sum + (GetAmount(reward) ?? 0));

    /// <summary>Null when there is nothing more to reach, and for rewards that can't be counted.</summary>
    public BigInteger? GetCurrentTierRewardAmount() => GetAmount(GetReward(GetCurrentTier()));

    /// <summary>The icon of the resource that waits, or a placeholder where none does.</summary>
    public string GetUnclaimedRewardIcon() => GetIcon(GetUnclaimedRewards().FirstOrDefault());

    public string GetCurrentTierRewardIcon() => GetIcon(GetReward(GetCurrentTier()));

    /// <summary>Names the tier that the player is told of, or the last one.</summary>
    public string GetLocalizedTitle() => GetLocalizedTitle(GetCurrentTier() + (HasUnclaimedRewards() ? 0 : 1));

    /// <summary>The first tier is 1.</summary>
    public string GetLocalizedTitle(int tier) =>
        LocalizationManager.instance.GetText($"{textPrefix}_title_{name}_{Math.Min(tier, GetMaxTier()).ToString(CultureInfo.InvariantCulture)}");

    public string GetLocalizedDescription() =>
        LocalizationManager.instance.GetText($"{textPrefix}_desc_{name}", new() { ["count"] = Write(shownRequired) });

    IEnumerable<RewardConfig> GetUnclaimedRewards()
    {
        for (var tier = GetClaimedTier(); tier < GetCurrentTier(); tier++)
        {
            if (GetReward(tier) is { } reward)
                yield return reward;
        }
    }

    static BigInteger? GetAmount(RewardConfig? reward) => reward is { type: RewardType.Resource } ? RewardHelper.GetResourceRewardAmount(reward) : null;

    static string GetIcon(RewardConfig? reward) =>
        reward?.parameters.Text("resourceType") is { Length: > 0 } resource ? SpriteManager.instance.GetResourceIcon(resource) : SpriteManager.instance.missingSprite;

    ObjectiveResult? Evaluate(int tier)
    {
        if (ObjectiveHelper.EvaluateObjective(GetObjective(tier)) is not { } result)
            return null;
        progress = result.haveAmount ?? progress;
        required = result.requiredAmount ?? required;
        return result;
    }

    IEnumerable<string> FindTrouble()
    {
        if (objectives == null)
            yield return $"no objectives for {name}.";
        foreach (var _ in objectives?.Where(objective => objective == null) ?? [])
            yield return $"{name} has an empty objective.";
        if (rewards == null)
            yield return $"no rewards for {name}.";
        if (objectives != null && rewards != null && objectives.Count != rewards.Count)
            yield return $"objective and reward mismatch in {name}. {objectives.Count} objectives vs. {rewards.Count} rewards.";
    }
}
