/*
 * Checks how a list spreads over several columns when the window is wide enough and its cells
 * would otherwise have to scroll. Open stacks one of the two dialogs defined at the end, fills it
 * with numbered cells and waits for the layout; Cells and ColumnsOf then read the result from the
 * positions on the stage. Most tests set the size of the window first. The templates exist only
 * for the life of a test and are removed after the game has been disposed.
 */
using System.Numerics;
using Bandwagon.Engine;
using Xunit;

namespace Quillfen.Tests;

/// <summary>A window with a list in it, each cell 100 units high, and the same list on a page of its own.</summary>
public sealed class WideListTests : IDisposable
{
    const float CELL_WIDTH = 462;

    readonly HeadlessGame m_game = new HeadlessGame().Start();
    /// <summary>
    /// Window and page share one cell, and the names are those of the classes at the end.
    /// </summary>
    readonly TestTemplates m_templates = new(
        "ListWindow ListWindow .window\n  list @CellList cell=@ListCell",
        "ListPage ListPage\n  - at=top size=462,*\n    list @CellList cell=@ListCell fill=0,100,0,0",
        "ListCell ListCell Button size=*,100");

    public void Dispose()
    {
        m_game.Dispose();
        m_templates.Dispose();
    }

    [Theory]
    [InlineData(540, 960, 20, 1)]
    [InlineData(1024, 768, 20, 2)]
    [InlineData(1600, 900, 5, 1)]
    [InlineData(1600, 900, 11, 2)]
    [InlineData(1600, 900, 20, 3)]
    [InlineData(2560, 1080, 100, 3)]
    public void A_list_that_would_have_to_scroll_gets_another_column_instead(int width, int height, int count, int columns)
    {
        m_game.Window = (width, height);
        // Both kinds of dialog have to meet the same numbers.
        foreach (var open in new Func<int, ListDialog>[] { Open<ListWindow>, Open<ListPage> })
        {
            var dialog = open(count);
            var cells = Cells(dialog);
            Assert.Equal(columns, ColumnsOf(dialog));
            Assert.Equal(cells, cells.OrderBy(cell => cell.StageRect.Top).ThenBy(cell => cell.StageRect.Left)); // It is read row by row.
            Assert.All(cells, cell => Assert.Equal(CELL_WIDTH, cell.Width, 0.1f));
            // The last row has (count - 1) % columns + 1 cells: 20 in three columns leave 19 % 3 +
            // 1 = 2. Their average centre must be the middle of the stage, so a short row is
            // centred and not set to the left.
            Assert.Equal(m_game.World.StageSize.X / 2, cells[^(((count - 1) % columns) + 1)..].Average(cell => cell.StageRect.MidX), 0.1f); // Also of a last row that isn't full.
            // Closed before the next kind is opened, so that each is measured alone.
            m_game.CloseDialogs();
        }
    }

    [Fact]
    public void It_follows_the_window_there_and_back_and_shows_the_same_part_of_the_list()
    {
        var window = Open<ListWindow>(100);
        // Kept from the first layout, to compare with after the window has gone wide and come
        // back.
        var narrow = Cells(window)[0].StageRect;
        var view = window.list.GetComponent<ScrollView>()!;
        view.NormalizedPosition = 0.5f;
        foreach (var (width, height, columns) in new[] { (1600, 900, 3), (1024, 768, 2), (540, 960, 1) })
        {
            m_game.Window = (width, height);
            m_game.Wait(1);
            Assert.Equal(columns, ColumnsOf(window));
            // Some play is allowed, since the number of rows changes with the columns.
            Assert.Equal(0.5f, view.NormalizedPosition, 0.02f);
        }
        // 1 is the top of the list, where it stood when the first cell was measured.
        view.NormalizedPosition = 1;
        m_game.Wait(0.1);
        Assert.Equal(narrow.Left, Cells(window)[0].StageRect.Left, 0.1f);
        Assert.Equal(narrow.Top, Cells(window)[0].StageRect.Top, 0.1f);
    }

    [Fact]
    public void What_is_taken_off_takes_no_column_away_and_another_list_begins_anew()
    {
        m_game.Window = (1600, 900);
        var window = Open<ListWindow>(20);
        // These four were all in the list before, so it counts as the same list made shorter and
        // keeps three columns, although four cells would fit in one.
        window.Fill(Enumerable.Range(0, 4));
        m_game.Wait(1);
        Assert.Equal(3, ColumnsOf(window));
        // None of these numbers was there before, so the columns are worked out afresh.
        window.Fill(Enumerable.Range(100, 4));
        m_game.Wait(1);
        Assert.Equal(1, ColumnsOf(window));
    }

    [Theory]
    [InlineData(5, 1)]
    [InlineData(11, 3)]
    public void Where_it_takes_all_room_a_second_column_brings_the_third(int count, int columns)
    {
        m_game.Window = (1600, 900);
        var window = Open<ListWindow>(0);
        // Set while the list is still empty, so that the filling below is laid out with it. Eleven
        // cells then get three columns instead of the two they have otherwise, while five still
        // need only one.
        window.list.Content!.GetComponent<WideList>()!.takesAll = true;
        window.Fill(Enumerable.Range(0, count));
        m_game.Wait(1);
        Assert.Equal(columns, ColumnsOf(window));
    }

    [Fact]
    public void A_window_whose_list_arrives_late_glides_to_its_new_size()
    {
        m_game.Window = (1600, 900);
        var window = Open<ListWindow>(0);
        // Filled after the window has already settled empty, and with no wait, so that the loop
        // sees the change from its beginning.
        window.Fill(Enumerable.Range(0, 20));
        var widths = new List<float>();
        for (var i = 0; i < 20; i++)
        {
            m_game.Wait(0.02);
            widths.Add(window.Object.StageRect.Width);
        }
        // Equal to its sorted self means that the width never shrinks on the way.
        Assert.Equal(widths.Order(), widths);
        // A jump would give only one or two different widths; at least five in these 0.4 seconds
        // show a movement.
        Assert.InRange(widths.Distinct().Count(), 5, 20);
        Assert.Equal(3, ColumnsOf(window));
    }

    [Fact]
    public void Keys_go_along_the_rows()
    {
        m_game.Window = (1600, 900);
        var cells = Cells(Open<ListWindow>(20));
        var marked = new List<SceneObject>();
        // Other controls may get the focus before the cells do, so more presses are allowed than
        // there are cells to find. The limit ends the loop if the focus never reaches them.
        for (var i = 0; i < 40 && marked.Count < 4; i++)
        {
            m_game.Press(Key.Tab);
            marked.AddRange(cells.Where(cell => cell.Components.Any(component => component.GetType().Name == "FocusMark")));
        }
        // There are three columns here, so the fourth cell marked is the first of the second row.
        Assert.Equal(cells[..4], marked);
    }

    [Fact]
    public void A_tooltip_stands_above_the_column_of_its_source()
    {
        m_game.Window = (1600, 900);
        var cells = Cells(Open<ListWindow>(20));
        // The second row, with one cell from each column.
        foreach (var cell in cells[3..6])
        {
            ToolTipManager.instance.ShowToolTip(cell, "Here.", ToolTipAlignment.Top);
            m_game.Wait(0.5);
            Assert.Equal(cell.StageRect.MidX, World.Current.FindAll<ToolTipWindow>().Single().box.StageRect.MidX, 0.1f);
        }
    }

    /// <summary>
    /// A count of 0 opens an empty dialog, which some tests fill later themselves.
    /// </summary>
    T Open<T>(int count) where T : ListDialog
    {
        var dialog = DialogManager.instance.StackDialog<T>()!;
        dialog.Fill(Enumerable.Range(0, count));
        m_game.Wait(1);
        return dialog;
    }

    static SceneObject[] Cells(ListDialog dialog) => [.. dialog.list.Content!.Children];

    /// <summary>
    /// Cells with the same top make a row. The longest row counts, as the last may be short. The
    /// list must not be empty, since Max fails without rows.
    /// </summary>
    static int ColumnsOf(ListDialog dialog) => Cells(dialog).GroupBy(cell => cell.StageRect.Top).Max(row => row.Count());
}

public abstract class ListDialog : BaseDialog
{
    /// <summary>
    /// No code here sets it; both templates call their list element by this name.
    /// </summary>
    public CellList list = null!;

    /// <summary>
    /// Names each cell's object after its number, so that a failed comparison can be read.
    /// </summary>
    public void Fill(IEnumerable<int> numbers) => list.Fill(numbers, (ListCell cell, int number) => cell.Object.Name = $"{number}");
}

public sealed class ListWindow : ListDialog;

public sealed class ListPage : ListDialog;

public sealed class ListCell : Component;
