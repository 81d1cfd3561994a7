using System.Globalization;

namespace Quillfen;

public enum InvestmentSpeedBoostState
{
    /// <summary>There is no config.</summary>
    NotReady = 0,
    /// <summary>Nobody does the work yet, and a tutorial offers somebody.</summary>
    ShowTutorial = 1,
    Hidden = 2,
    /// <summary>Ready to be started.</summary>
    Waiting = 3,
    Active = 4,
    CoolingDown = 5,
}

/// <summary>
/// The chief of staff, who makes all lobbies run faster for a while. Taps stretch the boost, then it cools down. When it began and how long it lasts is in the
/// profile, so it also runs and ends while the game is closed. What it does are the effects of certain items.
/// </summary>
public sealed partial class InvestmentSpeedBoostManager : ManagerSingleton<InvestmentSpeedBoostManager>
{
    public const string BOOST_START_TIMER_KEY = "investmentSpeedBoostStartedAt";
    public const string BOOST_DURATION_TIMER_KEY = "investmentSpeedBoostDuration";

    /// <summary>Raised when the player taps a pack of time warps.</summary>
    public readonly Callbacks OnTimeWarpClickedCallback = new();

    /// <summary>What taps have added and the saved duration, which has whole seconds, doesn't hold yet.</summary>
    float m_durationCache;

    /// <summary>The player owns one of the items, or did when the game was last set up.</summary>
    bool m_hasSpeedBonus;

    public InvestmentSpeedBoostConfig? config { get; private set; }
    public InvestmentSpeedBoostState state { get; private set; }

    /// <summary>For display: how many times faster the lobbies run.</summary>
    public float speedMultiplier { get; private set; }

    /// <summary>In seconds.</summary>
    public float boostTimeLeft { get; private set; }

    /// <summary>Seconds that effects add to the longest boost.</summary>
    public float maxDurationExtension { get; private set; }

    // ---- Questions ----

    public bool IsEnabled() => initialized && config != null && PrerequisiteHelper.CheckPrerequisites(config.prereqs);

    public bool IsUnlocked() => m_hasSpeedBonus || UserManager.instance.IsStarterPackBannerUnlocked();

    public bool IsEnabledAndUnlocked() => IsEnabled() && IsUnlocked();

    public bool HasAnySpeedBoostItem() => config?.speedBoostItems?.Exists(ItemManager.instance.HasItem) == true;

    public int GetBoostStartTime() => UserManager.instance.GetTimer(BOOST_START_TIMER_KEY, 0, GameMode.None);

    public void SetBoostStartTime(int value) => UserManager.instance.SetTimer(BOOST_START_TIMER_KEY, value, GameMode.None);

    public int GetBoostDuration() => UserManager.instance.GetTimer(BOOST_DURATION_TIMER_KEY, 0, GameMode.None);

    public void SetBoostDuration(int value) => UserManager.instance.SetTimer(BOOST_DURATION_TIMER_KEY, value, GameMode.None);

    /// <summary>Server time at which the last boost ends or has ended.</summary>
    public int GetBoostEndTime() => GetBoostStartTime() + GetBoostDuration();

    /// <summary>The most seconds left that taps can build up.</summary>
    public float GetMaxDuration() => config == null ? 0 : config.maxBoostDuration + maxDurationExtension;

    public void ExtendMaxDuration(float delta) => maxDurationExtension = Math.Max(0, maxDurationExtension + delta);

    /// <summary>Below zero once it is over.</summary>
    public int GetCooldownTimeLeft() => config == null ? 0 : GetBoostEndTime() + config.cooldownDuration - TimeManager.instance.serverTime;

    // ---- The boost ----

    public void ActivateBoost()
    {
        if (state != InvestmentSpeedBoostState.Waiting)
        {
            Log.Warning(nameof(InvestmentSpeedBoostManager) + ": Unable to activate speed boost, state is not in waiting.");
            return;
        }
        if (config == null)
        {
            Log.Warning(nameof(InvestmentSpeedBoostManager) + ": Unable to activate speed boost, config is null.");
            return;
        }
        ApplyItemEffects();
        SetBoostStartTime(TimeManager.instance.serverTime);
        SetBoostDuration(config.defaultBoostDuration);
        boostTimeLeft = config.defaultBoostDuration;
        RefreshState();
        Track("start");
        SessionManager.instance.SaveUser();
    }

    /// <summary>A tap while it runs.</summary>
    public void ApplyInteractBonus()
    {
        if (state != InvestmentSpeedBoostState.Active || config == null)
            return;
        var before = boostTimeLeft;
        boostTimeLeft = Math.Max(before, Math.Min(before + config.interactBoostDuration, GetMaxDuration()));
        m_durationCache += boostTimeLeft - before;
        var whole = (int)m_durationCache;
        if (whole < 1)
            return;
        SetBoostDuration(GetBoostDuration() + whole);
        m_durationCache -= whole;
    }

    /// <summary>Shortens a running cooldown.</summary>
    public void ApplyTimeWarp(int duration)
    {
        if (state == InvestmentSpeedBoostState.CoolingDown)
            SetBoostStartTime(Math.Max(0, GetBoostStartTime() - duration));
    }

    public void ApplyItemEffects()
    {
        foreach (var item in config?.speedBoostItems ?? [])
            ItemManager.instance.ApplyItemEffects(item, forceApply: true);
    }

    public void RemoveItemEffects()
    {
        foreach (var item in config?.speedBoostItems ?? [])
            ItemManager.instance.RemoveItemEffects(item);
    }

    // ---- Time warps ----

    public TimeWarpPack? GetTimeWarpPack(string name)
    {
        if (config == null)
            Log.Warning("Null InvestmentSpeedBoost config ");
        else if (config.timeWarpPacks == null)
            Log.Warning("Null TimeWarpPack config ");
        else if (config.timeWarpPacks.Find(pack => pack.name == name) is { } found)
            return found;
        else
            Log.Warning($"Cant find the TimeWarpPack with the name '{name}'.");
        return null;
    }

    public void TimeWarpPackClicked() => OnTimeWarpClickedCallback.Raise();

    /// <summary>Pays one time warp of the pack and tells the callback whether it did. Who asked for it takes it from the stock.</summary>
    public void ExecuteTimeWarp(TimeWarpPack? timeWarpPack, Action<bool>? callback)
    {
        var canPay = false;
        if (timeWarpPack == null)
            Log.Warning("Can NOT execute time warp. NULL TimeWarpPack");
        else if (UserManager.instance.GetTimeWarpPackModel(timeWarpPack, GameMode.None) is not { } stock)
            Log.Warning("Can NOT execute time warp. NULL TimeWarpPackModel");
        else if (!(canPay = stock.amount >= 1))
            Log.Warning("Can NOT execute time warp. Not enough amount");
        if (canPay)
            IdleManager.instance.ProcessTimeWarp(timeWarpPack!.period, displayDialog: true);
        callback?.Invoke(canPay);
    }

    // ---- Life ----

    public override Steps PreInitialize()
    {
        state = InvestmentSpeedBoostState.NotReady;
        speedMultiplier = boostTimeLeft = maxDurationExtension = m_durationCache = 0;
        config = LoadModeConfig("investment_speed_boost", template => template.GetInvestmentSpeedBoostConfig());
        yield return Wait.Frame;
    }

    protected override void SetUp()
    {
        ItemManager.instance.itemCountModifiedCallbacks.Add(OnItemCountModified);
        TryAutoGrantItems();
        speedMultiplier = ComputeSpeedMultiplier();
        m_hasSpeedBonus = HasAnySpeedBoostItem();
        RefreshState();
        if (state == InvestmentSpeedBoostState.Active)
        {
            ReadTimeLeft();
            ApplyItemEffects();
        }
    }

    protected override void TearDown()
    {
        ItemManager.instance.itemCountModifiedCallbacks.Remove(OnItemCountModified);
        if (state == InvestmentSpeedBoostState.Active)
            RemoveItemEffects();
    }

    protected override string alreadyInitialized => "already initialized";

    protected override void Update()
    {
        if (!GameManager.IsReady())
            return;
        var before = state;
        RefreshState();
        if (before != InvestmentSpeedBoostState.Active)
            return;
        if (state == InvestmentSpeedBoostState.Active)
        {
            boostTimeLeft -= GameTime.RealDelta;
            return;
        }
        m_durationCache = boostTimeLeft = 0;
        RemoveItemEffects();
        Track(GetBoostDuration().ToString(CultureInfo.InvariantCulture));
    }

    /// <summary>The boost has run on while the window was minimised.</summary>
    protected override void OnPause(bool paused)
    {
        if (!paused && state == InvestmentSpeedBoostState.Active)
            ReadTimeLeft();
    }

    void ReadTimeLeft() => boostTimeLeft = Math.Max(0, GetBoostEndTime() - TimeManager.instance.serverTime);

    void RefreshState()
    {
        if (config == null)
            return;
        if (!m_hasSpeedBonus)
        {
            state = TutorialManager.instance.IsTutorialFinished(TutorialName.INVESTMENT_SPEED_BOOST) ? InvestmentSpeedBoostState.Hidden : InvestmentSpeedBoostState.ShowTutorial;
            return;
        }
        var (now, end) = (TimeManager.instance.serverTime, GetBoostEndTime());
        state = GetBoostStartTime() <= now && now <= end ? InvestmentSpeedBoostState.Active
            : end < now && now < end + config.cooldownDuration ? InvestmentSpeedBoostState.CoolingDown
            : InvestmentSpeedBoostState.Waiting;
    }

    float ComputeSpeedMultiplier()
    {
        var sum = 0f;
        foreach (var name in config?.speedBoostItems ?? [])
        {
            if (ItemManager.instance.GetItemConfig(name) is not { effects: { } effects } item || ItemManager.instance.GetItemCount(item) is not (> 0 and var count))
                continue;
            sum += effects.Sum(effect => BaseEffect.CreateEffect(effect.effectType, effect.effectOptions, "", count)?.GetOptionMultiplier(true) ?? 0);
        }
        return sum;
    }

    void TryAutoGrantItems()
    {
        foreach (var (item, count) in config?.autoGrantItems ?? [])
        {
            if (item != "" && count >= 1 && count - ItemManager.instance.GetItemCount(item) is > 0 and var missing)
                ItemManager.instance.AddItem(item, missing, applyEffect: true);
        }
    }

    void OnItemCountModified(string itemName, int count)
    {
        if (config?.speedBoostItems?.Contains(itemName) != true)
            return;
        m_hasSpeedBonus = true;
        speedMultiplier = ComputeSpeedMultiplier();
    }

    void Track(string result) => AnalyticsHelper.TrackNavActionEvent(nameof(InvestmentSpeedBoostManager), "InvestmentSpeedBoost",
        GameManager.instance.GetGameModeCommonProps(), result, speedMultiplier.ToString(CultureInfo.InvariantCulture) + "x");
}
