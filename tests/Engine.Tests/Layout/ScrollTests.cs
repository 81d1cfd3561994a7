/*
 * Checks a scrolling list by hand, wheel, keys and code, and what its bar and the renderer make of
 * it. The constructor builds 20 rows of 100 in a view 960 high, so there are 2000 - 960 = 1040 to
 * scroll. Tests post input through the helpers of Stage, let frames pass and read Top, the
 * distance scrolled down. NormalizedPosition runs the other way: 1 is the top, where Top is 0, and
 * 0 is the end, where Top is 1040.
 */
using System.Numerics;
using SkiaSharp;
using Xunit;

namespace Bandwagon.Engine.Tests;

public sealed class ScrollTests : Stage
{
    private readonly ScrollView _list;

    /// <summary>
    /// xUnit makes a new instance for each test case, so no test sees a list that another has
    /// scrolled.
    /// </summary>
    public ScrollTests() => _list = List(null, 20);

    /// <summary>
    /// Content moves up as the list scrolls down, hence the sign. A negative Top means that the
    /// list is pulled beyond its beginning.
    /// </summary>
    private float Top => -_list.Content.Position.Y;

    [Fact]
    public void It_follows_the_hand_flies_on_and_comes_to_rest()
    {
        Frames();
        Drag(new Vector2(200, 600), new Vector2(200, 300), 10);
        // The hand went 300, and 13 of that were used up before the drag began.
        Assert.Equal(287, Top, 0.5f); // All but the way that settled the direction.

        Up(200, 300);
        Frames(3);
        var flown = Top;
        // More than 40 beyond the 287 at which the hand let go, so the list went on by itself.
        Assert.True(flown > 330);
        Seconds(3);
        var rest = Top;
        Assert.True(rest > flown);
        Frames(10);
        // Compared without a tolerance: at rest it may not creep on by fractions.
        Assert.Equal(rest, Top);
    }

    /// <summary>Only a press of it has to wait.</summary>
    [Fact]
    public void It_is_dragged_also_by_what_has_just_come_and_cannot_be_undone()
    {
        // The rows have only just appeared when the drag begins, and a deliberate button makes a
        // press wait for that. The drag must get as far as without buttons.
        foreach (var row in _list.Content.Children)
            row.AddComponent<Button>().Deliberate = true;
        Frames();
        Drag(new Vector2(200, 600), new Vector2(200, 300), 10);
        Assert.Equal(287, Top, 0.5f);
    }

    [Fact]
    public void Its_bar_shows_while_it_moves_and_only_where_there_is_more_than_in_view()
    {
        float Shown() => _list.Scrollbar!.GetComponent<Group>()!.Alpha;
        Frames(2);
        _list.NormalizedPosition = 0.5f;
        Frames(2);
        Assert.Equal(1, Shown());
        // Five rows are left, 500 high in a view of 960, so nothing remains to scroll and the bar
        // has to vanish.
        foreach (var row in _list.Content.Children.Skip(5))
            row.SetActive(false);
        Frames(2);
        Assert.Equal(0, Shown());
    }

    [Fact]
    public void A_bar_beside_the_list_covers_no_row_and_is_dragged_like_any_other()
    {
        _list.ScrollbarBeside = true;
        // The list fills the stage without a size of its own, so -40 makes it that much narrower
        // and leaves room at the side.
        _list.Object.Size = new Vector2(-40, 0);
        Frames(2);
        _list.NormalizedPosition = 0.9f;
        Frames(2);
        var (handle, top) = (_list.Scrollbar!.Handle!.StageRect, Top);
        Assert.True(handle.Left > _list.Content.Children[0].StageRect.Right);
        Drag(new Vector2(handle.MidX, handle.MidY), new Vector2(handle.MidX, handle.MidY + 200));
        // Pulling rows down would make Top smaller. The handle goes the other way, and further
        // than the hand, because its track stands for a content more than twice as high.
        Assert.True(Top > top + 200, "It went the way of a hand that pulls the rows.");
    }

    [Theory]
    [InlineData(300, 900, 0)]
    [InlineData(900, 100, 1040)]
    public void Beyond_the_ends_it_stretches_and_springs_back(float from, float to, float end)
    {
        // Starts at the end that is to be overstretched, so that the whole drag goes beyond it.
        _list.NormalizedPosition = end == 0 ? 1 : 0;
        Frames();
        Drag(new Vector2(200, from), new Vector2(200, to));
        var beyond = MathF.Abs(Top - end);
        // It gives way, but lags behind the hand: of a drag of 600 at most 360 may show.
        Assert.InRange(beyond, 50, MathF.Abs(to - from) * 0.6f);
        Up(200, to);
        Seconds(1.5);
        Assert.Equal(end, Top);
    }

    [Fact]
    public void A_press_that_catches_the_flying_list_clicks_nothing()
    {
        var clicks = 0;
        foreach (var row in _list.Content.Children)
            row.AddComponent<Button>().OnClick.Add(() => clicks++);
        Frames();
        Drag(new Vector2(200, 800), new Vector2(200, 300));
        Up(200, 300);
        Frames(4);
        // The list still flies here, so this press only stops it. The second tap meets a resting
        // list and has to click.
        Tap(200, 500);
        Seconds(0.2);
        var caught = Top;
        Seconds(1);
        Assert.Equal((0, caught), (clicks, Top));

        Tap(200, 500);
        Assert.Equal(1, clicks);
    }

    [Fact]
    public void Code_that_moves_it_wins_over_its_momentum_and_stays_in_range()
    {
        Frames();
        Drag(new Vector2(200, 800), new Vector2(200, 300));
        Up(200, 300);
        Frames(2);
        Tween.Value(_list, 0.5f, 0.25f, 0.2f, v => _list.NormalizedPosition = v);
        Seconds(1);
        Assert.Equal(0.25f, _list.NormalizedPosition, 0.001f);
        // A quarter from the end is three quarters from the top: 0.75 * 1040 = 780.
        Assert.Equal(780, Top, 0.1f);

        // A content position of 120 would be a Top of -120, which is out of range, so the motion
        // has to end at 0.
        _list.Content.MoveTo(new Vector2(0, 120), 0.4f);
        Seconds(0.3);
        Assert.InRange(Top, 0, 300);
        Seconds(0.2);
        Assert.Equal(0, Top);
    }

    [Fact]
    public void A_position_set_before_the_first_layout_holds_in_the_first_picture()
    {
        var hidden = new SceneObject("dialog", active: false);
        var list = List(hidden, 30);
        list.NormalizedPosition = 0;
        hidden.SetActive(true);
        Frames();
        // Thirty rows are 3000 high, less 960 of view. The position was set while the dialog was
        // hidden and nothing had a size yet, so it must be kept until the first layout.
        Assert.Equal(-2040, list.Content.Position.Y);
    }

    [Fact]
    public void Wheel_and_keys_move_it_smoothly_to_its_ends()
    {
        Frames();
        Input.Post(new InputEvent(InputKind.Wheel, new Vector2(200, 300), Scroll: new Vector2(0, -2)));
        Frames(2);
        // Two frames after the wheel it is on its way but has not arrived, which tells a smooth
        // move from a jump.
        Assert.InRange(Top, 1, 120);
        Seconds(1);
        Assert.Equal(192, Top);

        Press(Key.PageDown);
        Seconds(1);
        // A page is 85 percent of the view, 816 here, and is added to the 192 of the wheel.
        Assert.Equal(192 + (960 * 0.85f), Top, 0.01f);
        Press(Key.End);
        Seconds(1);
        Assert.Equal(1040, Top);

        Input.Post(new InputEvent(InputKind.KeyDown, Key: Key.Up));
        Seconds(2);
        Input.Post(new InputEvent(InputKind.KeyUp, Key: Key.Up));
        Assert.Equal(0, Top);
    }

    [Fact]
    public void A_locked_list_stands_still_and_goes_on_from_there()
    {
        Frames();
        _list.NormalizedPosition = 0.5f;
        Frames();
        _list.Vertical = false;
        Drag(new Vector2(200, 800), new Vector2(200, 300));
        Up(200, 300);
        Seconds(0.5);
        Assert.Equal(520, Top);
        _list.Vertical = true;
        Seconds(0.5);
        // The throw made while the list was locked must not be stored up and let loose once it is
        // unlocked.
        Assert.Equal(520, Top);
    }

    [Fact]
    public void Rows_out_of_view_are_not_painted()
    {
        var painted = new HashSet<string>();
        foreach (var row in _list.Content.Children)
            row.AddComponent<Painter>().Painted = painted;
        _list.ShowsScrollbar = false;
        Frames();
        using var surface = SKSurface.Create(new SKImageInfo(540, 960));
        var renderer = new StageRenderer();
        renderer.Draw(World, surface.Canvas, 540, 960);
        // The view ends at 960, so row9, from 900 to 1000, is cut but still painted. Order() sorts
        // as text, which agrees with the numbers because the names in each half are equally long.
        Assert.Equal(Enumerable.Range(0, 10).Select(i => $"row{i}"), painted.Order());

        painted.Clear();
        _list.NormalizedPosition = 0;
        Frames();
        renderer.Draw(World, surface.Canvas, 540, 960);
        // At the end the view begins at 1040, within row10, which spans 1000 to 1100.
        Assert.Equal(Enumerable.Range(10, 10).Select(i => $"row{i}"), painted.Order());
    }

    private static ScrollView List(SceneObject? parent, int rows)
    {
        var view = new SceneObject("list", parent);
        var content = new SceneObject("content", view);
        content.AddComponent<Stack>();
        for (var i = 0; i < rows; i++)
            _ = new SceneObject($"row{i}", content) { Size = new Vector2(0, 100) };
        // Nobody tells the view what to scroll: it finds the content object built above by itself.
        return view.AddComponent<ScrollView>();
    }

    private sealed class Painter : Graphic
    {
        /// <summary>
        /// The test puts one shared set in place of this one, so that the names from all rows come
        /// together.
        /// </summary>
        public HashSet<string> Painted = [];

        public override void Draw(SKCanvas canvas, Vector2 size) => Painted.Add(Object.Name);
    }
}
