using Bandwagon.Engine;
using SkiaSharp;
using Xunit;

namespace Quillfen.Tests;

public sealed class DeveloperKeyTests : IDisposable
{
    readonly HeadlessGame m_game = new HeadlessGame().Start();

    public void Dispose() => m_game.Dispose();

    [Fact]
    public void The_frame_counter_stays_on_until_it_is_switched_off()
    {
        m_game.Press(Key.F);
        Assert.Null(m_game.Find("fps")); // Players have no use for it.
        var keys = World.Current.FindAll<KeyboardShortcuts>().Single();
        keys.ToggleFPSCounter();
        for (var i = 0; i < 20; i++)
            m_game.RunFrame(0.04);
        Assert.Equal("40.0 ms (25 fps)", m_game.Read("fps"));
        Assert.Equal(new SKColor(128, 0, 0), Label.Color);
        for (var i = 0; i < 20; i++)
            m_game.RunFrame(0.02);
        Assert.Equal("20.0 ms (50 fps)", m_game.Read("fps"));
        Assert.Equal(new SKColor(0, 0, 128), Label.Color);

        m_game.Quit().Start().Wait(1);
        Assert.NotNull(m_game.Find("fps"));
        World.Current.FindAll<KeyboardShortcuts>().Single().ToggleFPSCounter();
        m_game.RunFrame(0.01);
        Assert.Null(m_game.Find("fps"));
        m_game.Quit().Start().Wait(1);
        Assert.Null(m_game.Find("fps"));
    }

    [Fact]
    public void V_saves_a_picture_of_the_stage()
    {
        var maker = new SceneObject("camera").AddComponent<ScreenshotMaker>();
        maker.Multiplier = 2;
        m_game.RunFrame(0.01);
        m_game.Press(Key.V);
        using var picture = SKBitmap.Decode(Assert.Single(Directory.GetFiles(DataFolder.Root, "*.png")));
        Assert.Equal((1080, 1920), (picture.Width, picture.Height));
    }

    Text Label => m_game.Find("fps")!.GetComponent<Text>()!;
}
