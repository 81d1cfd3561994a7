namespace Quillfen;

/// <summary>The sign of the candidate's party, large behind the lobbies.</summary>
public sealed class PartyBackgroundPanel : Component
{
    public Image backgroundPartyIcon = null!;

    protected override void OnCreate() => CandidateManager.instance.onAlignmentUpdatedCallbacks.Add(Refresh);

    protected override void OnStart()
    {
        backgroundPartyIcon.Enabled = false;
        StartStep(RefreshWhenReady());
    }

    Steps RefreshWhenReady()
    {
        while (!GameManager.instance.initialized)
            yield return Wait.Frame;
        Refresh();
    }

    void Refresh()
    {
        var alignment = CandidateManager.instance.GetAlignment();
        backgroundPartyIcon.Sprite = alignment == "" ? "" : SpriteManager.instance.GetAlignmentIcon();
        backgroundPartyIcon.Enabled = alignment != "";
    }
}
