using Bandwagon.Engine;
using Xunit;

namespace Quillfen.Tests;

public sealed class NarratorTests : IDisposable
{
    readonly HeadlessGame m_game = new HeadlessGame().Start();
    readonly SceneObject m_screen = new("screen");

    public void Dispose() => m_game.Dispose();

    [Fact]
    public void Each_pose_looks_different_and_one_figure_serves_all_places()
    {
        var place = AddPlace();
        var poses = Enum.GetValues<ZararOdaState>().Select(state =>
        {
            place.ShowZararOda(state);
            return FigureIn(place).Playing;
        }).ToList();
        Assert.Equal(poses.Count, poses.Distinct().Count());

        place.ShowZararOda(ZararOdaState.CTA_Idle);
        var figure = FigureIn(place);
        place.Object.SetActive(false);
        var other = AddPlace();
        other.ShowZararOda(ZararOdaState.CTA_Idle);
        Assert.Same(figure, FigureIn(other));
        place.ShowZararOda(ZararOdaState.Neutral_Idle); // while hidden, as it is before a dialog shows
        place.Object.Destroy();
        m_game.Wait(0.1);
        Assert.True(FigureIn(other).IsActive);
    }

    [Fact]
    public void An_event_dresses_him()
    {
        using var costume = new TestTemplates("zararoda_neutral_fair Figure rig=narrator skin=summer");
        UserEventManager.instance.Activate(new(), new() { zararOdaSuffix = "_fair" });
        var place = AddPlace();
        place.ShowZararOda(ZararOdaState.Neutral_Idle);
        Assert.Equal("zararoda_neutral", FigureIn(place).Object.Name);
        GameManager.instance.gameMode = GameMode.UserEvent;
        place.ShowZararOda(ZararOdaState.Neutral_Idle);
        Assert.Equal("summer", FigureIn(place).Skin);
    }

    [Fact]
    public void A_pointer_goes_when_the_player_turns_the_page()
    {
        var pointer = new SceneObject("pointer", m_screen);
        pointer.AddComponent<DestroyOnPanelChange>().Initialize(2);
        m_game.Wait(5);
        Assert.True(pointer != null);
        DialogGrid.instance.ShowIndex(4, false, null);
        m_game.Wait(3);
        Assert.True(pointer == null);
    }

    static Figure FigureIn(ZararOdaPanel place) => Assert.Single(place.Object.GetComponentsInChildren<Figure>(includeInactive: true));

    ZararOdaPanel AddPlace() => new SceneObject("place", m_screen).AddComponent<ZararOdaPanel>();
}
