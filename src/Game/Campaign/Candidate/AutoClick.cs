namespace Quillfen;

/// <summary>An unseen hand on the candidate's page that taps at a steady pace while an election runs.</summary>
public sealed class AutoClick : Component
{
    float m_intervalTimer;

    /// <summary>Seconds from tap to tap; with 0 there are none.</summary>
    public float interval { get; private set; }

    public void Populate(float interval)
    {
        this.interval = interval;
        m_intervalTimer = 0;
    }

    public void Kill() => World.Current.Destroy(this);

    protected override void Update()
    {
        if (interval <= 0)
            return;
        for (m_intervalTimer += GameTime.Delta; m_intervalTimer >= interval; m_intervalTimer -= interval)
        {
            if (GameManager.IsReady() && CandidateDialog.instance != null && CandidateManager.instance.candidateState == CandidateState.Active)
                CandidateDialog.instance.SimulateCollectClick();
        }
    }
}
