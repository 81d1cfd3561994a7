using System.Numerics;
using Xunit;

namespace Bandwagon.Engine.Tests;

public sealed class CellListTests : Stage
{
    private readonly CellList _list;
    private readonly ScrollView _view;
    private int _made;

    public CellListTests()
    {
        var list = Template.Of("list ScrollView CellList at=top-left size=200,300\n  content Stack\n    heading size=200,10\n  emptyNote").Build();
        _list = list.GetComponent<CellList>()!;
        _view = list.GetComponent<ScrollView>()!;
        _list.Cell = Template.Of("cell Card size=200,50");
    }

    /// <summary>A cell shows its record and, as a number, which cell it is.</summary>
    [Theory]
    [InlineData("a b c", "a1 b2 c3")]
    [InlineData("c b a", "c3 b2 a1")]
    [InlineData("b", "b2")]
    [InlineData("x c a y", "x4 c3 a1 y5")]
    [InlineData("a a b a", "a1 a4 b2 a5")]
    [InlineData("", "")]
    public void Filled_again_a_record_keeps_its_cell(string records, string cells)
    {
        Fill("a b c");
        Fill(records);
        Assert.Equal(cells, string.Join(' ', _view.Content!.Children.Skip(1).Select(c => c.GetComponent<Card>()!.Shown)));
        Assert.Equal("heading", _view.Content.Children[0].Name);
        Assert.Equal(records == "", _list.EmptyNote!.IsActive);
    }

    [Fact]
    public void A_cell_is_made_when_it_comes_near_the_view_or_is_asked_for()
    {
        var records = Enumerable.Range(0, 1000).Select(i => i.ToString()).ToList();
        Fill(records);
        Assert.InRange(_made, 6, 10);
        Assert.Equal(50_010, _view.Content!.Height);

        _view.NormalizedPosition = 0.5f;
        Frames(3);
        Assert.InRange(_made, 18, 26);
        Assert.Equal("900", _list.CellOf<Card>("900")!.Record);
        Assert.Null(_list.CellOf<Card>("1000"));

        var (made, top) = (_made, _view.Content.Position);
        var middle = _list.CellOf<Card>("500");
        records.RemoveRange(501, 300);
        Fill(records);
        Assert.Equal((top, middle), (_view.Content.Position, _list.CellOf<Card>("500")));
        Assert.InRange(_made, made, made + 14);
    }

    [Fact]
    public void What_has_another_place_now_glides_there_from_the_old_one()
    {
        Fill("a b c");
        _list.Fill(["c", "a", "b"], (Card card, string record) => card.Record = record);
        var moved = _list.CellOf<Card>("c")!.Object;
        Assert.Equal(110, moved.Box.Top);
        Seconds(0.1);
        Assert.InRange(moved.Box.Top, 10.5f, 60);
        Seconds(0.3);
        Assert.Equal(10, moved.Box.Top);
    }

    [Fact]
    public void A_record_that_cannot_be_shown_leaves_the_others_alone()
    {
        _list.Fill(["a", "!", "b"], (Card card, string record) => card.Record = record == "!" ? throw new InvalidDataException() : record);
        Frames(3);
        Assert.Equal(["a", "", "b"], _list.Cells<Card>().Select(card => card.Record));
    }

    private void Fill(string records) => Fill(records.Split(' ', StringSplitOptions.RemoveEmptyEntries));

    private void Fill(IEnumerable<string> records)
    {
        _list.Fill(records, (Card card, string record) =>
        {
            if (card.Number == 0)
                card.Number = ++_made;
            card.Record = record;
        });
        Seconds(0.5);
    }

    public sealed class Card : Component
    {
        public string Record = "";
        public int Number;

        public string Shown => Record + Number;
    }
}
