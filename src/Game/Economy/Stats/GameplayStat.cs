namespace Quillfen;

/// <summary>
/// A named number of the economy: a base that multipliers raise one after the other and additives add to in the end. The value is worked out when
/// it is read, once a frame, and again when the base or a list of any stat has changed.
/// </summary>
public class GameplayStat
{
    /// <summary>Values below this keep six decimals until all multipliers are applied. Otherwise +4 % on a tap that pays 10 would be rounded away.</summary>
    const int PARTS = 1_000_000;

    /// <summary>One percent must be at least 1 on the scale of the multipliers.</summary>
    const int REQUIRED_MAGNITUDE = 100;

    /// <summary>Counts the changes of all stats. They build on each other, so each change makes all values stale.</summary>
    static int s_changes;

    static int m_cachedMultiplierFactor = -1;
    static BigInteger m_cachedDenominator;

    protected BigInteger m_statValue;
    (int Frame, int Changes) m_lastCalculation = (-1, 0);
    int m_lastFrameUpdate = -1;
    int m_lastFrameLateUpdate = -1;

    public GameplayStat(string statName, BigInteger baseValue)
    {
        this.statName = statName;
        this.baseValue = baseValue;
    }

    public string statName { get; set; }

    /// <summary>Setting it directly leaves the value of this frame as it is; <see cref="ModifyBase"/> doesn't.</summary>
    public BigInteger baseValue { get; set; }
    public List<GameplayStatModifier> multipliers { get; set; } = [];
    public List<GameplayStatModifier> additives { get; set; } = [];

    public BigInteger statValue
    {
        get
        {
            if (m_lastCalculation != (GameTime.Frame, s_changes))
            {
                CalculateStatValue();
                m_lastCalculation = (GameTime.Frame, s_changes);
            }
            return m_statValue;
        }
    }

    /// <summary>What one percent is as a multiplier.</summary>
    public static int GetMultiplierFactorForPercent()
    {
        var denominator = GameManager.GetDefaultGameStatDenominator();
        if (m_cachedMultiplierFactor > 0 && denominator == m_cachedDenominator)
            return m_cachedMultiplierFactor;
        m_cachedDenominator = denominator;
        if (denominator >= REQUIRED_MAGNITUDE)
            return m_cachedMultiplierFactor = BigInteger.ToInt32(denominator / 100);
        Log.Error($"game stat denominator is smaller than required magnitude of {REQUIRED_MAGNITUDE} , defaulting to 1.");
        return m_cachedMultiplierFactor = 1;
    }

    /// <summary>The value with a multiplier on top; one as large as the game's stat denominator doubles it.</summary>
    public static BigInteger Raise(BigInteger value, BigInteger multiplier) =>
        value + value * multiplier / GameManager.GetDefaultGameStatDenominator();

    public void Tick()
    {
        if (IsFirstInFrame(ref m_lastFrameUpdate))
            DoUpdate();
    }

    public void LateTick()
    {
        if (IsFirstInFrame(ref m_lastFrameLateUpdate))
            DoLateUpdate();
    }

    public virtual void DoUpdate()
    {
        foreach (var multiplier in multipliers)
            multiplier.Tick();
        foreach (var additive in additives)
            additive.Tick();
    }

    public virtual void DoLateUpdate()
    {
        foreach (var multiplier in multipliers)
            multiplier.LateTick();
        foreach (var additive in additives)
            additive.LateTick();
    }

    public virtual void CalculateStatValue()
    {
        ApplyBase();
        ApplyMultipliers();
        ApplyAdditives();
    }

    public virtual void ApplyBase() => m_statValue = baseValue;

    public virtual void ModifyBase(BigInteger delta)
    {
        baseValue += delta;
        MarkStale();
    }

    public void ResetBase()
    {
        baseValue = 0;
        MarkStale();
    }

    /// <summary>Keeps them in the order of their ids. Each step is rounded, so in another order the value could differ after a restart.</summary>
    public virtual void AddMultiplier(GameplayStatModifier mod)
    {
        var place = multipliers.FindIndex(other => string.CompareOrdinal(other.id, mod.id) > 0);
        multipliers.Insert(place < 0 ? multipliers.Count : place, mod);
        MarkStale();
    }

    public virtual void RemoveMultipliersWithId(string id)
    {
        multipliers.RemoveAll(mod => mod.id == id);
        MarkStale();
    }

    public virtual void AddAdditive(GameplayStatModifier mod)
    {
        additives.Add(mod);
        MarkStale();
    }

    public virtual void RemoveAdditivesWithId(string id)
    {
        additives.RemoveAll(mod => mod.id == id);
        MarkStale();
    }

    /// <summary>True for the first call with this mark in a frame in which the game runs.</summary>
    internal static bool IsFirstInFrame(ref int lastFrame)
    {
        if (lastFrame == GameTime.Frame || !GameManager.IsReady())
            return false;
        lastFrame = GameTime.Frame;
        return true;
    }

    /// <summary>The next read works the value out again.</summary>
    protected static void MarkStale() => s_changes++;

    protected void ApplyMultipliers()
    {
        if (m_statValue.IsZero || multipliers.Count == 0)
            return;
        var parts = BigInteger.Abs(m_statValue) < PARTS ? PARTS : 1;
        var (start, value) = (m_statValue, m_statValue * parts);
        foreach (var multiplier in multipliers)
            value = Raise(value, multiplier.modValue);
        m_statValue = start + (value - start * parts) / parts; // Rounds the change and not the result, like a single multiplier.
    }

    protected void ApplyAdditives()
    {
        foreach (var additive in additives)
            m_statValue += additive.modValue;
    }
}
