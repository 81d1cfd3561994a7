namespace Quillfen;

/// <summary>Explains the time warps of an event when the player first sees them above its lobbies, with a hand on each. An event can do without them.</summary>
public sealed class EventTimeWarpPackTutorial : ScriptedTutorial
{
    const float POINTER_SCALE = 0.6f;

    /// <summary>Seconds between two looks at whether the page is still there.</summary>
    const int REFRESH_RATE = 2;

    static InvestmentSpeedBoostManager boost => InvestmentSpeedBoostManager.instance;

    static IEnumerable<SceneObject> packs =>
        InvestmentsDialog.instance.speedBoostPanel.TimeWarpPacksButtons.Select(button => button.Object).Where(button => button.IsActive);

    protected override Steps Play()
    {
        yield return Wait.Until(() => IsInView(InvestmentsDialog.instance) && packs.Any() && isCalm);
        foreach (var pack in packs)
            PointAt(pack);
        var isUsed = false;
        void Use() => isUsed = true;
        boost.OnTimeWarpClickedCallback.Add(Use);
        try
        {
            NarratePages("time_warp_step", Use);
            yield return Wait.Until(() => isUsed);
        }
        finally
        {
            boost.OnTimeWarpClickedCallback.Remove(Use);
        }
        OnFinished(true);
        SessionManager.instance.SaveUserImmediately(null, forceSave: false, forceUpdate: false);
    }

    /// <summary>It goes when the player turns the page.</summary>
    static void PointAt(SceneObject button)
    {
        if (TutorialPointer.PointAt(button) is not { } pointer)
            return;
        pointer.AddComponent<DestroyOnPanelChange>().Initialize(REFRESH_RATE);
        pointer.Scale = new(POINTER_SCALE);
    }
}
