/*
 * Drives the inventory dialog in a headless game with a small item list of its own and reads back
 * what the player would see. xUnit builds the class anew for each test, so the constructor starts
 * a fresh game and Dispose ends it. Open shows the dialog and turns its cells into text;
 * Description refills the last of those cells, so it needs a dialog that Open has shown before.
 */
using Bandwagon.Engine;
using Xunit;

namespace Quillfen.Tests;

public sealed class InventoryTests : IDisposable
{
    readonly HeadlessGame m_game = new();

    public InventoryTests()
    {
        m_game.Configs["items"] = """
            {
              "items": [
                { "name": "Spreadsheet", "type": "EventBadge" },
                { "name": "CoffeeMachine", "type": "Simple", "limit": 5 },
                { "name": "Desk", "type": "Simple", "limit": 1 },
                { "name": "CampaignButton", "type": "Simple" },
                { "name": "GoldenNameTag", "type": "Simple", "limit": 1, "alwaysVisible": true },
                { "name": "ChiefOfStaff", "type": "None" }
              ]
            }
            """;
        m_game.Configs["gearsystem"] = "{}";
        m_game.Start();
    }

    public void Dispose() => m_game.Dispose();

    [Fact]
    public void Things_come_first_then_badges_and_what_is_new_is_marked_once()
    {
        foreach (var common in new[] { "CoffeeMachine", "CampaignButton" }) // Newcomers aren't told of these.
            m_game.SetCounter(ItemManager.SEEN_COUNTER_PREFIX + common, 0);
        m_game.Give("CoffeeMachine", 2);
        m_game.Give("CampaignButton", 7);
        m_game.Give("Spreadsheet", 1);
        m_game.Give("ChiefOfStaff", 1);
        // The badge is first in the config but last here. The Golden Name Tag shows at 0 because
        // it is alwaysVisible, while the Desk, also at 0, stays away, as does the Chief of Staff,
        // who is held but has type None.
        Assert.Equal(["Coffee Machine: 2 / 5 new", "Campaign Button: 7 new", "Golden Name Tag: 0 / 1", "The Spreadsheet: 1 new"], Open());
        Assert.Equal(["Coffee Machine: 2 / 5", "Campaign Button: 7", "Golden Name Tag: 0 / 1", "The Spreadsheet: 1"], Open());
        m_game.Give("CoffeeMachine", 1);
        Assert.Equal("Coffee Machine: 3 / 5 new", Open()[0]);

        // Index 2 counts from zero, so this is the Golden Name Tag.
        m_game.Tap("InventoryGridItem[2]/infoButton");
        Assert.Equal(["AlertDialog", "InventoryDialog"], m_game.Dialogs);
    }

    [Fact]
    public void After_an_ascension_event_badges_tell_the_same_story_here_alone()
    {
        m_game.Give("Spreadsheet", 1);
        Open();
        var own = LocalizationManager.instance.GetItemDescription("Spreadsheet");
        Assert.Equal(own, Description(true));
        UserManager.instance.ModifySavedStat(StatConstants.STAT_ASCEND, 1, GameMode.Default);
        Assert.Equal(LocalizationManager.instance.GetItemDescription("GenericEventBadge"), Description(true));
        Assert.Equal(own, Description(false));
    }

    static string Description(bool isGeneric)
    {
        // The last cell is the Spreadsheet's, as badges come after things.
        var cell = World.Current.FindAll<InventoryGridItem>().Last();
        cell.Populate(ItemManager.instance.GetItemConfig("Spreadsheet"), false, isGeneric);
        return cell.descriptionText.Value;
    }

    string[] Open()
    {
        // FindAll searches the whole world, so cells of a dialog still open would be listed twice.
        m_game.CloseDialogs();
        m_game.Wait(1);
        DialogHelper.Open<InventoryDialog>(dialog => dialog.Populate());
        m_game.Wait(1);
        return [.. World.Current.FindAll<InventoryGridItem>().Select(cell =>
            $"{cell.nameText.Words}: {cell.countText.Words}{(UIUtil.HasVisibleNotificationDot(cell.Object) ? " new" : "")}")];
    }
}
