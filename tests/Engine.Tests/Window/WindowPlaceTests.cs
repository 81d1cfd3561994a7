using SkiaSharp;
using Xunit;

namespace Bandwagon.Engine.Tests;

public class WindowPlaceTests
{
    private static readonly SKRectI s_laptop = SKRectI.Create(0, 30, 1366, 738);
    private static readonly SKRectI s_large = SKRectI.Create(1366, 0, 3840, 2160);

    /// <summary>Left, top, width and height. The title bar takes 40 above the window.</summary>
    [Theory]
    [InlineData("100 100 360 640", "100 100 360 640")] // seen whole
    [InlineData("2000 300 1080 1920", "2000 240 1080 1920")] // a little too low
    [InlineData("0 0 360 640", "0 70 360 640")] // its title bar would be above the screen
    [InlineData("-500 900 360 640", "0 128 360 640")] // beside everything
    [InlineData("5000 200 540 960", "4666 200 540 960")] // half outside
    [InlineData("900000 5 2000000 1000000", "0 70 1366 683")] // nonsense
    public void A_window_returns_where_it_can_be_seen_whole(string place, string expected) =>
        Assert.Equal(Box(expected), WindowPlace.Fit(Box(place), 40, [s_laptop, s_large]));

    [Fact]
    public void One_from_a_larger_display_that_is_gone_keeps_its_shape()
    {
        var place = WindowPlace.Fit(SKRectI.Create(2000, 200, 1080, 1920), 40, [s_laptop]);
        Assert.Equal(SKRectI.Create(974, 70, 392, 698), place);
    }

    private static SKRectI Box(string text)
    {
        var numbers = text.Split(' ').Select(int.Parse).ToArray();
        return SKRectI.Create(numbers[0], numbers[1], numbers[2], numbers[3]);
    }
}
