/*
 * Checks where the layout puts objects on the stage: by margins and anchors, by template keys that
 * hold only in a wide window, by content, and by a move to a stage position. The tests build a
 * small tree, mostly let Frames() lay it out, and then compare StageRect, which is in stage
 * coordinates whatever the parent. Where a test sets no size, the expected numbers rest on a stage
 * of 540 by 960.
 */
using System.Numerics;
using SkiaSharp;
using Xunit;

namespace Bandwagon.Engine.Tests;

public sealed class PlaceTests : Stage
{
    [Fact]
    public void Places_hold_when_the_window_changes()
    {
        var page = new SceneObject("page").Fill(10, 20, 30, 40);
        var corner = new SceneObject("corner", page).Place(Vector2.One, new Vector2(50, 60), new Vector2(-5, -6));
        Frames();
        // The margins are taken from the far edges: 540 - 30 = 510 and 960 - 40 = 920. The corner
        // hangs on the page, not on the stage: 510 - 5 = 505 and 920 - 6 = 914.
        Assert.Equal(new SKRect(10, 20, 510, 920), page.StageRect);
        Assert.Equal(new SKRect(455, 854, 505, 914), corner.StageRect);

        World.StageSize = new Vector2(1000, 960);
        Frames();
        Assert.Equal(new SKRect(915, 854, 965, 914), corner.StageRect);
    }

    /// <summary>What its line says of a wide window holds there, and everything else as always.</summary>
    [Theory]
    [InlineData("at=top size=100,50 pos=0,20 wide.pos=300,10", "220,20,100,50", "1060,10,100,50")]
    [InlineData("wide.pos=300,10 at=top size=100,50 pos=0,20", "220,20,100,50", "1060,10,100,50")]
    [InlineData("fill=10,20,30,40 wide.at=left wide.size=100,*", "10,20,500,900", "0,0,100,960")]
    [InlineData("at=top-left size=100 rotate=90 pos=110,5 wide.rotate=0 wide.fill=on", "10,5,100,100", "110,5,1620,960")]
    public void A_wide_window_may_have_another_place_for_something(string keys, string narrow, string wide)
    {
        var thing = Template.Of($"thing {keys}").Build();
        // Going to and fro twice shows that the wide values leave nothing behind in the narrow
        // window. At 540 the first box starts at (540 - 100) / 2 = 220, at 1620 at (1620 - 100) /
        // 2 + 300 = 1060.
        foreach (var (width, box) in new[] { (540, narrow), (1620, wide), (540, narrow), (1620, wide) })
        {
            World.StageSize = new Vector2(width, 960);
            Frames();
            var place = thing.StageRect;
            Assert.Equal(box, FormattableString.Invariant($"{place.Left:0},{place.Top:0},{place.Width:0},{place.Height:0}"));
        }
    }

    [Fact]
    public void A_box_follows_its_content_through_all_that_fit_it()
    {
        var card = new SceneObject("card").Place(new Vector2(0.5f, 0), new Vector2(300, 0));
        card.FitHeight = true;
        card.AddComponent<Stack>().Padding = new Vector4(10);
        var list = new SceneObject("list", card) { FitHeight = true };
        list.AddComponent<Stack>().Spacing = 4;
        var row = new SceneObject("row", list) { Size = new Vector2(0, 30) };
        Frames();
        // The left edge is (540 - 300) / 2 = 120, the height 30 for the row and 10 of padding
        // above and below. The list between them has to pass its height on.
        Assert.Equal(new SKRect(120, 0, 420, 50), card.StageRect);
        Assert.Equal(280, row.Width);

        var second = new SceneObject("second", list) { Size = new Vector2(0, 30) };
        row.Size = new Vector2(0, 50);
        Frames();
        // Rows of 50 and 30, one gap of 4 and 20 of padding.
        Assert.Equal(104, card.Height);
        Assert.Equal(64, second.StageRect.Top);

        row.SetActive(false);
        second.MinSize = new Vector2(0, 40);
        Frames();
        // A row that is off takes neither height nor gap, and MinSize lifts the other from 30 to
        // 40; with the padding that is 60.
        Assert.Equal(60, card.Height);
    }

    [Fact]
    public void Turned_and_scaled_objects_can_be_moved_to_a_place_on_the_stage()
    {
        var parent = Box("parent", null, 100, 100, 200, 100);
        parent.Scale = new Vector2(2, 2);
        parent.Rotation = 90;
        var child = Box("child", parent, 0, 0, 20, 20);
        child.MoveTo(SKRect.Create(300, 400, 10, 10));
        // The middle of the target, 300 + 10 / 2, has to come out although the parent turns and
        // doubles what is in it.
        Assert.Equal(305, child.StageRect.MidX, 0.01f);
        Assert.Equal(405, child.StageRect.MidY, 0.01f);

        child.SetParent(null, keepPlace: true);
        Assert.Equal(305, child.StageRect.MidX, 0.01f);
        Assert.Equal(405, child.StageRect.MidY, 0.01f);
    }
}
