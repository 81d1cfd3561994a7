using System.Numerics;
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

    [Theory]
    [InlineData(1, 1920, 1040, 1627, 915)]
    [InlineData(2, 3840, 2088, 3266, 1837)]
    [InlineData(1, 3840, 2088, 1706, 960)]
    [InlineData(1, 1366, 738, 1154, 649)]
    [InlineData(1, 1280, 984, 487, 865)] // Three pages would be much smaller than one.
    [InlineData(1, 1080, 1880, 540, 960)]
    public void A_new_window_is_wide_where_the_screen_has_room(float scale, int roomWidth, int roomHeight, int width, int height) =>
        Assert.Equal((width, height), WindowPlace.FirstSize(scale, new SKSizeI(roomWidth, roomHeight)));

    [Theory]
    [InlineData(540, 960, 540, 960)]
    [InlineData(1080, 1920, 540, 960)]
    [InlineData(600, 1300, 540, 1170)]
    [InlineData(1280, 960, 1280, 960)]
    [InlineData(1440, 900, 1620, 1012.5f)] // A screen of 16:10 draws all a little smaller, for three pages.
    [InlineData(1600, 900, 1706.7f, 960)]
    [InlineData(2560, 1080, 2275.6f, 960)]
    public void A_window_shows_as_much_of_the_stage_as_it_has_room_for(float width, float height, float stageWidth, float stageHeight)
    {
        var stage = StageFit.Of(new Vector2(width, height));
        Assert.Equal(stageWidth, stage.X, 0.1f);
        Assert.Equal(stageHeight, stage.Y, 0.1f);
    }

    private static SKRectI Box(string text)
    {
        var numbers = text.Split(' ').Select(int.Parse).ToArray();
        return SKRectI.Create(numbers[0], numbers[1], numbers[2], numbers[3]);
    }
}
