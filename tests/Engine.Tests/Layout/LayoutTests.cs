using System.Numerics;
using SkiaSharp;
using Xunit;

namespace Bandwagon.Engine.Tests;

public sealed class LayoutTests : Stage
{
    /// <summary>Children as "width,height,grow", and the boxes that they get as "left,top,width,height" in a parent of 200 x 100.</summary>
    public static TheoryData<Action<Stack>, string, string> Stacks => new()
    {
        { s => s.Spacing = 5, "50,20 0,30", "75,0,50,20 0,25,200,30" },
        { s => (s.Align, s.Justify) = (Align.End, Align.End), "50,20 60,30", "150,50,50,20 140,70,60,30" },
        { s => (s.Align, s.Padding) = (Align.Stretch, new Vector4(1, 2, 3, 4)), "50,20", "1,2,196,20" },
        { s => s.Direction = Direction.Right, "50,20 30,0", "0,40,50,20 50,0,30,100" },
        { s => (s.Direction, s.Justify, s.Spacing) = (Direction.Right, Align.Centre, 10), "50,20 40,20", "50,40,50,20 110,40,40,20" },
        { s => (s.Direction, s.Spacing) = (Direction.Right, 10), "50,20 0,20,1 20,20,3", "0,40,50,20 60,40,27.5,20 97.5,40,102.5,20" },
        { s => s.Spacing = 10, "10,80,1 10,80,1", "95,0,10,80 95,90,10,80" },
        { s => (s.Columns, s.Spacing, s.Align) = (2, 10, Align.Stretch), "0,20 0,30 0,40", "0,0,95,30 105,0,95,30 52.5,40,95,40" },
        { s => (s.Columns, s.Padding) = (3, new Vector4(10, 5, 40, 0)), "0,20 0,30 0,10 0,40 0,40",
            "10,10,50,20 60,5,50,30 110,15,50,10 35,35,50,40 85,35,50,40" },
        { s => (s.Columns, s.Align) = (2, Align.Start), "0,20 0,50 0,10 0,20 0,30", "0,0,100,20 100,0,100,50 0,20,100,10 0,30,100,20 50,50,100,30" },
    };

    public static TheoryData<Action<Grid>, int, string> Grids => new()
    {
        { g => g.Spacing = new Vector2(10, 5), 4, "0,0,60,30 70,0,60,30 140,0,60,30 0,35,60,30" },
        { g => (g.Columns, g.Align) = (2, Align.Centre), 3, "40,0,60,30 100,0,60,30 40,30,60,30" },
        { g => (g.Columns, g.Align, g.CentresLastRow) = (2, Align.Centre, true), 3, "40,0,60,30 100,0,60,30 70,30,60,30" },
        { g => (g.Columns, g.Align, g.Spacing) = (2, Align.Stretch, new Vector2(10)), 2, "0,0,95,30 105,0,95,30" },
        { g => (g.Rows, g.Padding) = (1, new Vector4(5)), 4, "5,5,60,30 65,5,60,30 125,5,60,30 185,5,60,30" },
    };

    [Theory]
    [MemberData(nameof(Stacks))]
    public void A_stack_places_its_children(Action<Stack> set, string children, string boxes)
    {
        var parent = Box("parent", null, 0, 0, 200, 100);
        set(parent.AddComponent<Stack>());
        foreach (var child in children.Split(' '))
        {
            var n = child.Split(',').Select(float.Parse).ToArray();
            _ = new SceneObject("child", parent) { Size = new Vector2(n[0], n[1]), Grow = n.ElementAtOrDefault(2) };
        }
        Frames();
        Assert.Equal(boxes, BoxesIn(parent));
    }

    [Theory]
    [MemberData(nameof(Grids))]
    public void A_grid_places_its_children(Action<Grid> set, int children, string boxes)
    {
        var parent = Box("parent", null, 0, 0, 200, 100);
        var grid = parent.AddComponent<Grid>();
        grid.Align = Align.Start;
        grid.CellSize = new Vector2(60, 30);
        set(grid);
        for (var i = 0; i < children; i++)
            _ = new SceneObject("child", parent);
        Frames();
        Assert.Equal(boxes, BoxesIn(parent));
    }

    /// <summary>A dialog in a room of 300: 20 for its title, 30 for its button, and a list between them.</summary>
    [Theory]
    [InlineData(100, 150, 100, 0)]
    [InlineData(900, 300, 250, 650)]
    public void What_scrolls_is_as_high_as_its_content_and_gives_way_where_there_is_no_room(float content, float dialog, float list, float hidden)
    {
        var room = Box("room", null, 0, 0, 200, 300);
        var root = Template.Of($"""
            dialog Stack at=top size=200,fit
              title size=*,20
              - Stack
                list ScrollView
                  content Stack
                    row size=*,{content}
                    inner ScrollView
                      - size=*,0
              button size=*,30
            """).Build(room);
        Frames(3);
        var view = root.Find("list")!;
        Assert.Equal((dialog, list), (root.Height, view.Height));
        view.GetComponent<ScrollView>()!.NormalizedPosition = 0;
        Frames(2);
        Assert.Equal(-hidden, view.Find("content")!.Position.Y);
    }

    [Fact]
    public void A_text_in_a_row_shrinks_before_it_leaves_it()
    {
        var row = Template.Of("""
            row Stack direction=right size=100,30 at=top-left
              icon size=30
              words Text shrink=5 text="A very long price"
            """).Build();
        Frames();
        Assert.Equal((30, 70), (row.Find("words")!.Box.Left, row.Find("words")!.Width));
    }

    [Fact]
    public void A_row_is_as_high_as_what_grows_in_it_needs_in_the_width_that_it_gets()
    {
        var room = Box("room", null, 0, 0, 200, 300);
        var row = Template.Of("""
            row Stack direction=Right at=top size=200,fit
              - size=150,20
              - Stack grow=1
                text Text wrap=on text="one two three"
            """).Build(room);
        Frames();
        Assert.Equal(row.GetComponentInChildren<Text>()!.Measure(new Vector2(50, 0)).Y, row.Height);
        Assert.True(row.Height > 40);
    }

    [Fact]
    public void Rows_that_die_hide_or_ignore_the_layout_leave_no_gap()
    {
        var parent = Box("parent", null, 0, 0, 200, 0);
        parent.FitHeight = true;
        parent.AddComponent<Stack>();
        SceneObject Row(string name) => new(name, parent) { Size = new Vector2(0, 20) };
        var old = new[] { Row("a"), Row("b") };
        Frames();

        foreach (var row in old)
            row.Destroy();
        Row("hidden").SetActive(false);
        var pointer = Row("pointer").Place(Vector2.One, new Vector2(8, 8));
        pointer.IgnoresLayout = true;
        var fresh = Row("fresh");
        parent.LayoutNow();

        Assert.Equal(0, fresh.Box.Top);
        Assert.Equal(20, parent.Height);
        Assert.Equal(SKRect.Create(192, 12, 8, 8), pointer.Box);
    }

    [Fact]
    public void Switched_off_it_leaves_everything_where_it_is()
    {
        var parent = Box("parent", null, 0, 0, 200, 0);
        parent.FitHeight = true;
        var stack = parent.AddComponent<Stack>();
        var first = new SceneObject("first", parent) { Size = new Vector2(0, 20) };
        var second = new SceneObject("second", parent) { Size = new Vector2(0, 30) };
        Frames();

        stack.Enabled = false;
        first.SiblingIndex = 1;
        Frames();
        Assert.Equal((0, 20, 50), (first.Box.Top, second.Box.Top, parent.Height));

        stack.Enabled = true;
        Frames();
        Assert.Equal((30, 0, 50), (first.Box.Top, second.Box.Top, parent.Height));
    }

    /// <summary>A card in a column, with a picture behind it and an icon and words on it, none of which says a size.</summary>
    [Fact]
    public void What_says_no_size_is_as_large_as_its_content_and_follows_it()
    {
        var column = Box("column", null, 0, 0, 200, 300);
        column.AddComponent<Stack>();
        var card = new SceneObject("card", column);
        card.AddComponent<Content>().Size = new Vector2(150, 90);
        card.AddComponent<Stack>(s => (s.Direction, s.Padding) = (Direction.Right, new Vector4(5)));
        new SceneObject("icon", card).AddComponent<Content>().Size = new Vector2(30, 20);
        var words = new SceneObject("words", card).AddComponent<Content>();
        words.Size = new Vector2(60, 12);
        var below = new SceneObject("below", column) { Size = new Vector2(0, 10) };
        Frames();
        Assert.Equal("0,0,200,30 0,30,200,10", BoxesIn(column));
        Assert.Equal("5,5,30,20 35,5,60,20", BoxesIn(card));

        words.Size = new Vector2(60, 40);
        words.Object.ContentChanged();
        Frames();
        Assert.Equal(50, below.Box.Top);
    }

    private static string BoxesIn(SceneObject parent) =>
        string.Join(' ', parent.Children.Select(c => FormattableString.Invariant($"{c.Box.Left},{c.Box.Top},{c.Box.Width},{c.Box.Height}")));

    private sealed class Content : Component, IMeasured
    {
        public Vector2 Size;

        public Vector2 Measure(Vector2 room) => Size;
    }
}
