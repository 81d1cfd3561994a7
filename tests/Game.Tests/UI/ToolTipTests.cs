/*
 * Checks where a tooltip stands and when it comes and goes. The first test places a source of its
 * own on the stage and measures the box; the others open the campaign page and reach tooltips with
 * a resting mouse or a tap. They read the result through ShownWords, which finds the active
 * tooltip window in the current world.
 */
using System.Numerics;
using Bandwagon.Engine;
using Xunit;

namespace Quillfen.Tests;

public sealed class ToolTipTests : IDisposable
{
    const string Long = "All the people in the office, what they do there from nine to five, and why they need so many sandwiches for it.";

    readonly HeadlessGame m_game = new HeadlessGame().Start();

    public void Dispose() => m_game.Dispose();

    /// <summary>The source is 100 units wide and high; the stage has 540 x 960.</summary>
    [Theory]
    [InlineData("Short.", ToolTipAlignment.Bottom, 270, 300, false)]
    [InlineData("Short.", ToolTipAlignment.Top, 270, 300, true)]
    [InlineData("Short.", ToolTipAlignment.Top, 60, 40, false)]
    [InlineData(Long, ToolTipAlignment.Bottom, 490, 910, true)]
    [InlineData(Long, ToolTipAlignment.Right, 50, 300, false)]
    public void It_stands_beside_its_source_and_never_leaves_the_stage(string text, ToolTipAlignment alignment, float x, float y, bool above)
    {
        // Half the size is taken off, so that x and y are the centre of the source.
        var source = new SceneObject("source").Place(new(0), new(100), new(x - 50, y - 50));
        m_game.Wait(0.1);
        ToolTipManager.instance.ShowToolTip(source, text, alignment);
        m_game.Wait(0.5);
        var window = Assert.Single(World.Current.FindAll<ToolTipWindow>());
        var box = window.box.StageRect;
        // A margin of 25 units is kept on each side, with 0.1 to spare: 24.9 + 490.2 = 515.1
        // across and 24.9 + 910.2 = 935.1 down.
        Assert.True(SkiaSharp.SKRect.Create(24.9f, 24.9f, 490.2f, 910.2f).Contains(box), $"{box}");
        // Y grows downwards. The wished side gives way where there is no room: Top at y = 40 goes
        // below, and Bottom at y = 910 goes above.
        Assert.Equal(above, box.MidY < y);
        Assert.True(window.toolTipText.Object.StageRect.Width < box.Width);
        Assert.Equal(1, window.GetComponent<Group>()!.Alpha);

        m_game.Tap(new Vector2(270, 600));
        m_game.Wait(0.5);
        // The window is still there after the tap, but faded out completely.
        Assert.Equal(0, window.GetComponent<Group>()!.Alpha);
    }

    /// <summary>A mouse asks by resting on it, and has its answer until it moves on.</summary>
    [Fact]
    public void A_spell_tells_a_resting_mouse_what_it_does()
    {
        m_game.SetAlignment("liberal");
        m_game.SetLevel(1);
        // The game is started again once side and level are set, and only then is the page opened.
        m_game.Quit().Start().ShowPage("Campaign");
        m_game.Wait(1).Hover("SpellGridItem");
        // At 0.3 seconds it is too early for an answer; after a full second it must be there.
        m_game.Wait(0.3);
        Assert.Null(ShownWords());
        m_game.Wait(0.7);
        Assert.Contains("Tireless Volunteer", ShownWords());
        m_game.Hover("candidateNav");
        m_game.Wait(0.5);
        Assert.Null(ShownWords());
    }

    [Theory]
    [InlineData("LIBERALS BRING", "oat milk")]
    [InlineData("CONSERVATIVES BRING", "grills")]
    public void The_lobbies_of_a_side_tell_what_they_are(string side, string words)
    {
        m_game.ShowPage("Campaign");
        m_game.Wait(1).Tap(side);
        m_game.Wait(0.5);
        Assert.Contains(words, ShownWords());
        // The tap opens a tooltip only, not a dialog.
        Assert.Empty(m_game.Dialogs);
    }

    /// <summary>
    /// Null means that no tooltip is active, which the tests can tell from one with empty text.
    /// </summary>
    static string? ShownWords() => World.Current.FindAll<ToolTipWindow>().FirstOrDefault(window => window.IsActive)?.toolTipText.Value;
}
