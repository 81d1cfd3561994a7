/*
 * Builds one-line uses of small templates and checks where the values given at the use end up in
 * the finished objects. The constructor writes the templates Cell and Inner into an asset folder,
 * and the tests reach them by name through Template.Of(...).Build(), one of them after adding a
 * table and a further template. The log is emptied first, so that a test can demand no entry or
 * exactly one.
 */
using Xunit;

namespace Bandwagon.Engine.Tests;

public sealed class TemplateValuesTests : IDisposable
{
    private readonly World _world = new();
    private readonly AssetFolder _assets = new();

    public TemplateValuesTests()
    {
        Log.Clear();
        _assets.Write("templates/Cell.ui", """
            Cell
              icon Image sprite={icon|star} size=40
              title Text text="{title}, {title}!" style={style}
              - @Inner text="({title})"
            """);
        _assets.Write("templates/Inner.ui", "Inner Text text={text|nothing}");
    }

    public void Dispose()
    {
        _assets.Dispose();
        _world.Dispose();
    }

    /// <summary>
    /// The second row shows that \n in quotes becomes a line break and that a brace inside a value
    /// isn't read as another placeholder. The third gives nothing: {title} turns empty, while
    /// {icon|star} falls back to star.
    /// </summary>
    [Theory]
    [InlineData("- @Cell title=Ann icon=coin style=loud", "Ann, Ann!", "coin", "loud", "(Ann)")]
    [InlineData("- @Cell title=\"Ann\\nand {me\"", "Ann\nand {me, Ann\nand {me!", "star", "", "(Ann\nand {me)")]
    [InlineData("- @Cell", ", !", "star", "", "()")]
    public void A_template_says_what_it_is_told_where_it_is_used(string use, string title, string icon, string style, string inner)
    {
        var cell = Template.Of(use).Build();

        var text = cell.Find("title")!.GetComponent<Text>()!;
        Assert.Equal((title, style), (text.Value, text.Style));
        Assert.Equal(icon, cell.Find("icon")!.GetComponent<Image>()!.Sprite);
        // Found by position, as the third line of Cell gives its object no name.
        Assert.Equal(inner, cell.Children[2].GetComponent<Text>()!.Value);
        Assert.Empty(Log.Entries);
    }

    [Fact]
    public void Each_row_of_a_table_makes_one_with_its_values()
    {
        _assets.Write("templates/people.rows", """
            # Who runs
            - title=Ann icon=coin age=40
            - title=Bo
            """);
        // person*people makes one object per row, numbered from 0. The age line is added below
        // each Cell and reads the same row, so Bo, who has no age, gets "no years".
        _assets.Write("templates/List.ui", """
            List
              heading Text text={heading}
              person*people @Cell style=loud
                age Text text="{age|no} years"
            """);

        var list = Template.Of("- @List heading=Hello").Build();

        Assert.Equal(["heading", "person0", "person1"], list.Children.Select(c => c.Name));
        string Say(string path) => list.Find(path)!.GetComponent<Text>()!.Value;
        Assert.Equal(["Hello", "Ann, Ann!", "40 years", "Bo, Bo!", "no years"], new[] { "heading", "person0/title", "person0/age", "person1/title", "person1/age" }.Select(Say));
        Assert.Equal("loud", list.Find("person1/title")!.GetComponent<Text>()!.Style);
        Assert.Empty(Log.Entries);
    }

    [Theory]
    [InlineData("- @Cell tilte=Ann", "has a \"tilte\"")]
    [InlineData("-\n  cell*poeple @Cell", "\"cell*poeple\" should end in a number or the name of a table")]
    public void What_leads_nowhere_is_told(string use, string problem)
    {
        // A mistake doesn't throw: Build goes on and leaves one entry in the log.
        Template.Of(use).Build();
        Assert.Contains(problem, Assert.Single(Log.Entries).Message);
    }
}
