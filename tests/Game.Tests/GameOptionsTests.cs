using Xunit;

namespace Quillfen.Tests;

public class GameOptionsTests
{
    [Fact]
    public void Reads_what_was_asked_for()
    {
        var options = GameOptions.Parse(["--scene", "gallery", "--size", "1600x900", "--seconds", "2.5", "--shot", "a b.png", "--data", "saves", "--mute", "--fps"]);
        Assert.Equal(("gallery", (1600, 900), 2.5, "a b.png", "saves"), (options.Scene, options.Size!.Value, options.Seconds, options.Shot, options.Data));
        Assert.Equal((true, true, false, false), (options.Mute, options.Fps, options.FullScreen, options.Help));

        var plain = GameOptions.Parse([]);
        Assert.Equal((Scenes.Main, null, double.PositiveInfinity), (plain.Scene, plain.Size, plain.Seconds));
    }

    [Theory]
    [InlineData("--dance", "--dance")]
    [InlineData("gallery", "gallery")]
    [InlineData("--scene", "--scene")]
    [InlineData("--shot --fps", "--shot")]
    [InlineData("--size 540", "540")]
    [InlineData("--size 0x960", "0x960")]
    [InlineData("--size 999999999x3", "999999999x3")]
    [InlineData("--seconds soon", "soon")]
    [InlineData("--seconds NaN", "NaN")]
    public void Tells_what_it_does_not_understand(string line, string culprit) =>
        Assert.Contains(culprit, Assert.Throws<ArgumentException>(() => GameOptions.Parse(line.Split(' '))).Message);
}
