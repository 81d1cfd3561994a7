namespace Quillfen;

/// <summary>Gives its image the colour of the candidate's side, or that of a live event.</summary>
public sealed class UITheme : Component
{
    public SKColor defaultColor;
    public SKColor conservative;
    public SKColor liberal;

    /// <summary>Counts for all of the colours, in place of their own.</summary>
    public float alpha = 1;
    public bool useUserEventColor;
    public SKColor userEvent;

    public Image? image { get; private set; }

    public void UpdateTheme()
    {
        if (image != null && IsActive)
            image.Color = FindColor().WithAlpha((byte)(alpha * 255));
    }

    protected override void OnCreate()
    {
        image = GetComponent<Image>();
        CandidateManager.instance.onAlignmentUpdatedCallbacks.Add(UpdateTheme);
    }

    protected override void OnEnable() => StartStep(UpdateNowAndWhenReady());

    /// <summary>Before the game has started, nobody knows the candidate or the mode.</summary>
    Steps UpdateNowAndWhenReady()
    {
        UpdateTheme();
        if (GameManager.instance.initialized)
            yield break;
        yield return Wait.Until(() => GameManager.instance.initialized);
        UpdateTheme();
    }

    SKColor FindColor()
    {
        if (useUserEventColor && GameManager.instance.gameMode == GameMode.UserEvent)
            return Theme.IsDressed ? SKColors.White : userEvent; // The event's own colours are in the picture.
        var candidate = CandidateManager.instance;
        if (!candidate.initialized)
            return defaultColor;
        return candidate.HasAlignment(AlignmentUtil.CONSERVATIVE_ALIGNMENT) ? conservative
            : candidate.HasAlignment(AlignmentUtil.LIBERAL_ALIGNMENT) ? liberal
            : defaultColor;
    }
}
