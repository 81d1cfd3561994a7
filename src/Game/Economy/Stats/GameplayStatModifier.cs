namespace Quillfen;

/// <summary>
/// A change to the value of a stat. Effects add it, and take it away by its id. One may stand on many stats: it is worked out once a frame for all.
/// </summary>
public class GameplayStatModifier
{
    public const string DEFAULT_ID = "default_Id";

    protected BigInteger m_modValue;
    int m_lastFrameCalculation = -1;
    int m_lastFrameUpdate = -1;
    int m_lastFrameLateUpdate = -1;

    public GameplayStatModifier(string? inID, BigInteger value = default)
    {
        id = string.IsNullOrEmpty(inID) ? DEFAULT_ID : inID;
        m_modValue = value;
    }

    public string id { get; set; }

    public BigInteger modValue
    {
        get
        {
            if (m_lastFrameCalculation != GameTime.Frame)
            {
                CalculateModValue();
                m_lastFrameCalculation = GameTime.Frame;
            }
            return m_modValue;
        }
        set => m_modValue = value;
    }

    public void Tick()
    {
        if (GameplayStat.IsFirstInFrame(ref m_lastFrameUpdate))
            DoUpdate();
    }

    public void LateTick()
    {
        if (GameplayStat.IsFirstInFrame(ref m_lastFrameLateUpdate))
            DoLateUpdate();
    }

    public virtual void DoUpdate()
    {
    }

    public virtual void DoLateUpdate()
    {
    }

    /// <summary>For modifiers that follow the state of the game: sets the value anew.</summary>
    public virtual void CalculateModValue()
    {
    }
}
