/*
 * Checks the help dialog and the manager that orders its pages. The first test feeds in different
 * page lists, including empty and missing ones, and compares the neighbours of a page and the
 * counter. The second walks through the real pages and looks at their picture, texts and
 * scrolling. Both go through Open, which fills the dialog and gives it a second to appear.
 */
using Bandwagon.Engine;
using Xunit;

namespace Quillfen.Tests;

public sealed class GameHelpTests : IDisposable
{
    readonly HeadlessGame m_game = new();

    static GameHelpManager help => GameHelpManager.instance;

    public void Dispose() => m_game.Dispose();

    [Theory]
    [InlineData("""{ "pages": ["retirement", "ascension", "upgrades"] }""", "upgrades", "ascension", "retirement", "3 / 3")]
    [InlineData("""{ "pages": ["retirement", "ascension", "upgrades"] }""", "retirement", "upgrades", "ascension", "1 / 3")]
    [InlineData("""{ "pages": ["retirement", "ascension", "upgrades"] }""", "elections", "upgrades", "ascension", "0 / 3")]
    [InlineData("""{ "pages": ["upgrades"] }""", "upgrades", "upgrades", "upgrades", "1 / 1")]
    [InlineData("""{ "pages": [] }""", "upgrades", "", "", "0 / 0")]
    [InlineData("""{ "pages": null }""", "upgrades", "", "", "0 / 0")]
    [InlineData(null, "upgrades", "", "", "0 / 0")]
    public void One_leafs_round_and_round(string? config, string page, string before, string after, string counter)
    {
        m_game.Configs["game_help"] = config;
        m_game.Start();
        Assert.Equal((before, after), (help.GetPrevPage(page), help.GetNextPage(page)));
        Open(page, false);
        Assert.Equal(counter, m_game.Read("pageLabel"));
        // Empty or null pages are accepted silently; an error is logged just when the whole config
        // is missing.
        Assert.Equal(config == null, m_game.LogEntries.Any(entry => entry is { Kind: LogKind.Error, Message: "unable to load config." }));
    }

    [Fact]
    public void Every_page_has_a_picture_and_words()
    {
        m_game.Start();
        var dialog = Open(null, false);
        for (var i = 0; i < help.GetMaxPages(); i++)
        {
            Assert.Equal($"{i + 1} / {help.GetMaxPages()}", m_game.Read("pageLabel"));
            Assert.DoesNotContain('<', dialog.frame!.titleText!.Words + dialog.hintLabel.Words + dialog.descLabel.Words);
            Assert.DoesNotContain("{{", dialog.hintLabel.Words);
            Assert.NotEqual("", dialog.helpImage.Sprite);
            m_game.Tap("nextButton");
        }
        // One tap per page has led round to the first page again.
        Assert.Equal("HOW IT WORKS", dialog.frame!.titleText!.Words);
        // Ninety lines don't fit, so there is something to scroll. The bar stands at 1 at the top
        // and sinks as one scrolls down, and turning the page must bring it back to 1.
        dialog.descLabel.Value = string.Join('\n', Enumerable.Repeat("Vote!", 90));
        m_game.Wheel(-5, "descLabel");
        m_game.Wait(1);
        Assert.InRange(dialog.descScrollBar.Value, 0, 0.9f);
        m_game.Tap("nextButton");
        m_game.Wait(1);
        Assert.Equal(1, dialog.descScrollBar.Value);
        m_game.CloseDialogs();
        // When a page is opened for the first time, the controls for leafing are hidden.
        Assert.False(Open("ascension", true).pagePanel.ActiveSelf);
        Assert.Empty(m_game.Errors);
    }

    GameHelpDialog Open(string? page, bool isFirstTime)
    {
        var dialog = DialogHelper.Open<GameHelpDialog>(dialog => dialog.Populate(page, isFirstTime))!;
        m_game.Wait(1);
        return dialog;
    }
}
