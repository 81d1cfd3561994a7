namespace Quillfen;

/// <summary>A light crosses its button now and then. For the few that the player shouldn't overlook; low-end devices do without.</summary>
public sealed class ButtonShimmer : Component
{
    const string TEMPLATE = "Shimmer";

    /// <summary>How far the light goes, in widths of the button.</summary>
    public float shimmerLength = 4;

    /// <summary>Seconds from one time to the next.</summary>
    public float shimmerInterval = 8;

    /// <summary>Seconds of a pass; it comes twice in a row.</summary>
    public float shimmerTweenTime = 1;

    /// <summary>What the light crosses; else the button's own picture.</summary>
    public Image? picture;

    SceneObject? shimmerGO;
    SceneObject? shimmerContainer;

    public void Shimmer()
    {
        if (shimmerGO == null || shimmerContainer == null)
            return;
        shimmerGO.SetActive(true);
        shimmerContainer.Position = Vector2.Zero;
        shimmerContainer.MoveTo(new(shimmerGO.Width * shimmerLength, 0), shimmerTweenTime).GameClock().Loop(2).OnDone(() => shimmerGO.SetActive(false));
    }

    protected override void OnEnable()
    {
        if (QualitySettingsHelper.IsLowEndDevice())
            World.Current.Destroy(this);
        else
            StartStep(ShimmerForEver());
    }

    Steps ShimmerForEver()
    {
        if (shimmerGO == null)
        {
            yield return Wait.Seconds(1); // The screen comes first.
            SetUp();
        }
        while (true)
        {
            yield return Wait.RealSeconds(shimmerInterval);
            Shimmer();
        }
    }

    /// <summary>The light shows only where the button's picture is.</summary>
    void SetUp()
    {
        var image = picture != null ? picture
            : GetComponent<Button>() is { } button && button.Target != null ? button.Target
            : Object.GetComponentInChildren<Image>();
        if (image == null)
            return;
        shimmerGO = Template.Build(TEMPLATE, image.Object, active: false);
        shimmerGO.GetComponent<Clip>()!.Shape = image.Sprite;
        shimmerContainer = shimmerGO.Find("ShContainer");
    }
}
