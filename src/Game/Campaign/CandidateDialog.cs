namespace Quillfen;

/// <summary>The candidate's page. Its doors are still closed.</summary>
public sealed class CandidateDialog : BaseDialog
{
    /// <summary>Equal to null while there is no page.</summary>
    public static CandidateDialog instance { get; private set; } = null!;

    /// <summary>The candidate's helpers are being chosen, over the page.</summary>
    public bool IsSelectPoliticianPanelOpen() => false;

    /// <summary>A tap by an unseen hand.</summary>
    public void SimulateCollectClick()
    {
    }

    /// <summary>The candidate stands at full height again after a tap.</summary>
    public void OnCandidateRelease()
    {
    }

    protected override void OnCreate() => instance = this;
}
