using System.Numerics;
using Xunit;

namespace Bandwagon.Engine.Tests;

public sealed class PageTests : Stage
{
    private readonly Locker _pages;
    private readonly ScrollView _list;
    private readonly List<int> _shown = [];

    public PageTests()
    {
        var view = new SceneObject("pages");
        var row = new SceneObject("content", view);
        row.AddComponent<Grid>();
        _list = new SceneObject("page0", row).AddComponent<ScrollView>();
        _list.Content.Size = new Vector2(0, 3000);
        for (var i = 1; i < 4; i++)
            _ = new SceneObject($"page{i}", row);
        _pages = view.AddComponent<Locker>();
        _pages.OnIndexChanged.Add(_shown.Add);
        Frames();
    }

    private float Left => -_pages.Content.Position.X;

    [Theory]
    [InlineData(0, 400, 300, 1)]
    [InlineData(0, 400, 340, 0)]
    [InlineData(0, 100, 400, 0)]
    [InlineData(3, 400, 100, 3)]
    [InlineData(1, 400, 100, 1)] // The next one is locked.
    [InlineData(1, 100, 400, 0)]
    public void A_long_enough_swipe_turns_one_page(int from, float start, float end, int to)
    {
        _pages.Locked = 2;
        _pages.ShowPage(from, false);
        Frames();
        Drag(new Vector2(start, 500), new Vector2(end, 510));
        Assert.NotEqual(from * 540, Left);
        Up(end, 510);
        Seconds(1.5);
        Assert.Equal((to, to * 540), (_pages.Index, Left));
        Assert.Equal(0, _list.Content.Position.Y);
    }

    [Fact]
    public void The_first_movement_decides_who_scrolls()
    {
        Drag(new Vector2(400, 800), new Vector2(390, 700));
        Drag(new Vector2(390, 700), new Vector2(100, 600));
        Up(100, 600);
        Seconds(1);
        Assert.Equal(1, _pages.Index);

        _pages.ShowPage(0, false);
        Frames();
        Down(400, 800);
        Move(398, 780);
        Move(100, 700);
        Frames();
        Up(100, 700);
        Seconds(1);
        Assert.Equal(0, _pages.Index);
        Assert.True(_list.Content.Position.Y < -80);
    }

    [Fact]
    public void Pages_are_shown_by_number()
    {
        var done = new List<string>();
        _pages.ShowPage(99, true, () => done.Add("last"));
        Assert.Equal(3, _pages.Index);
        Frames(3);
        Assert.Empty(done);
        Assert.InRange(Left, 1, 1600);
        Seconds(2);
        Assert.Equal(["last"], done);
        Assert.Equal(1620, Left);

        _pages.ShowPage(3, true, () => done.Add("there already"));
        _pages.Locked = 1;
        _pages.ShowPage(1, false, () => done.Add("locked"));
        _pages.ShowPage(-3, false, () => done.Add("first"));
        Frames();
        Assert.Equal(["last", "there already", "first"], done);
        Assert.Equal([3, 0], _shown);
        Assert.Equal(0, Left);
    }

    [Fact]
    public void Each_press_of_an_arrow_key_turns_a_page_and_a_held_one_turns_them_one_by_one()
    {
        Press(Key.Right);
        Press(Key.Right);
        Press(Key.Right);
        Press(Key.Left);
        Seconds(1.5);
        Assert.Equal((2, 1080), (_pages.Index, Left));

        Input.Post(new InputEvent(InputKind.KeyDown, Key: Key.Left));
        Seconds(0.6);
        Assert.Equal(1, _pages.Index);
        Seconds(2);
        Assert.Equal(0, _pages.Index);
    }

    [Fact]
    public void The_page_stays_in_view_when_the_window_changes()
    {
        _pages.ShowPage(2, false);
        Frames();
        World.StageSize = new Vector2(800, 960);
        Frames(2);
        Assert.Equal(0, _pages.Content.Children[2].StageRect.Left);
        Assert.Equal(800, _pages.Content.Children[2].Width);
    }

    private sealed class Locker : PageView
    {
        public int Locked = -1;

        protected override bool MayShow(int index) => index != Locked;
    }
}
