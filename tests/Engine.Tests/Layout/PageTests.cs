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

    /// <summary>Five pages, and room for three: the row rests with the first, the second or the third of them on the left.</summary>
    [Theory]
    [InlineData("2", 2, 1)]
    [InlineData("1", 1, 1)]
    [InlineData("0", 0, 0)]
    [InlineData("4", 4, 2)]
    [InlineData("2 touch-left", 1, 1)]
    [InlineData("2 touch-right", 3, 1)]
    [InlineData("0 touch-right", 0, 0)] // The row would move away under the finger.
    [InlineData("4 touch-left", 4, 2)]
    [InlineData("1 Right", 4, 2)]
    [InlineData("3 Left", 0, 0)]
    [InlineData("0 Right", 1, 1)]
    [InlineData("4 Left", 3, 1)]
    [InlineData("4 Right", 4, 2)]
    [InlineData("lock4 2 Right", 2, 1)]
    [InlineData("3 swipe", 0, 0)]
    [InlineData("0 swipe", 0, 0)]
    public void Where_several_pages_have_room_the_row_moves_only_for_what_is_out_of_view(string script, int chosen, int leftmost)
    {
        _ = new SceneObject("page4", _pages.Content);
        _pages.PageWidth = 540;
        World.StageSize = new Vector2(1620, 960);
        Frames(2);
        foreach (var word in script.Split(' '))
        {
            if (int.TryParse(word, out var page))
                _pages.ShowPage(page, false);
            else if (word == "lock4")
                _pages.Locked = 4;
            else if (word.StartsWith("touch"))
                Tap(word == "touch-left" ? 100 : 1500, 500);
            else if (word == "swipe")
                Drag(new Vector2(400, 500), new Vector2(700, 500));
            else
                Press(Enum.Parse<Key>(word));
            Up(700, 500);
            Seconds(1.5);
        }
        Assert.Equal((chosen, leftmost * 540), (_pages.Index, Left));
        Assert.Equal(Enumerable.Range(leftmost, 3), Enumerable.Range(0, 5).Where(_pages.IsInView));
    }

    [Fact]
    public void Without_a_pointer_the_keys_scroll_the_chosen_page()
    {
        _pages.PageWidth = 540;
        World.StageSize = new Vector2(1620, 960);
        _pages.ShowPage(0, false);
        Frames(2);
        Press(Key.Down);
        Seconds(1);
        Assert.True(_list.Content.Position.Y < 0);
    }

    private sealed class Locker : PageView
    {
        public int Locked = -1;

        protected override bool MayShow(int index) => index != Locked;
    }
}
