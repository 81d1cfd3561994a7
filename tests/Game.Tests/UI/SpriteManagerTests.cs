/*
 * Checks how a key becomes the name of a sprite: through a CSV table, by a sprite of that very
 * name, or by a default. The first tests load small tables into the manager of a started game and
 * compare both the sprite and the warnings logged. The later ones go over real data: the
 * resources, the rows of the sprite tables, and the names written in the code itself. Each test
 * has its own game, so a table replaced in one doesn't reach the next.
 */
using System.Text.RegularExpressions;
using Bandwagon.Engine;
using Xunit;

namespace Quillfen.Tests;

public sealed partial class SpriteManagerTests : IDisposable
{
    readonly HeadlessGame m_game = new HeadlessGame().Start();

    static SpriteManager Pictures => SpriteManager.instance;

    public void Dispose() => m_game.Dispose();

    [Theory]
    [InlineData("KEY,coin\nitem_icon_mug,gold", "KEY", "coin", "")] // no header: every row counts
    [InlineData("a,coin\na,gold", "a", "coin", "Duplicate key in sprites file: a - ignoring")]
    [InlineData("a,coin\nb,c,d\ne,gold", "e", "gold", "reading sprite config, incorrect row size: 3")]
    [InlineData("a,b,c\nresource_icon_Points,gold", "resource_icon_Points", "coin", "")] // no such table: the last one stays
    [InlineData("a,coin", "staffers", "staffers", "")] // a sprite of that very name needs no row
    [InlineData("a,coin", "nobody", "", "Sprite key not found nobody")]
    public void The_table_leads_from_a_key_to_a_sprite(string table, string key, string sprite, string warning)
    {
        // Opened after the game has started, so that warnings from the start don't count.
        using var log = new LogCapture();
        // A first row of the wrong size refuses the whole table without a word, so Points still
        // leads to coin. A wrong row further down is skipped with a warning and the rows after it
        // count. Of two rows with one key, the first wins.
        Pictures.UpdateCSV(table);
        Assert.Equal(sprite, Pictures.GetSpriteName(key));
        Assert.Equal(warning == "" ? [] : ["Warning: " + warning], log.Lines);
    }

    [Fact]
    public void What_has_no_picture_shows_the_default_or_nothing()
    {
        using var log = new LogCapture();
        // Both lookups fail and warn, but only the gear one falls back to a picture; the item one
        // gives an empty string, which callers have to expect.
        Assert.Equal("DefaultIcon", Pictures.GetGearItemSprite("left_shoe"));
        Assert.Equal("", Pictures.GetItemIcon("left_shoe"));
        Assert.Equal(["Warning: Sprite key not found gearItem_sprite_left_shoe", "Warning: Sprite key not found item_icon_left_shoe"], log.Lines);
    }

    [Fact]
    public void Every_resource_has_a_picture() =>
        Assert.DoesNotContain(ResourceManager.instance.resourceItemConfigs.Select(config => config.type), type => Pictures.GetResourceIcon(type) == "");

    [Fact]
    public void A_downloaded_table_leaves_live_events_theirs()
    {
        Pictures.UpdateCSV(SpriteManager.ReadTable("hat,coin"));
        // The new table has neither resource key. The one of the live event is still found, while
        // that of Points is gone with the old table.
        Assert.Equal(("coin", "pearl", ""),
            (Pictures.GetSpriteName("hat"), Pictures.GetSpriteName("resource_icon_Event_lower_house"), Pictures.GetSpriteName("resource_icon_Points")));
    }

    [Fact]
    public void Every_row_of_the_table_names_a_sprite()
    {
        var rows = AssetFiles.List("data", "Sprites*.csv")
            .SelectMany(table => AssetFiles.ReadText(table)!.Split('\n', StringSplitOptions.RemoveEmptyEntries)).Select(row => row.Split(','));
        // Collects the keys of bad rows instead of counting them, so that a failure names them.
        Assert.Empty(rows.Where(row => row.Length != 2 || !Sprites.Exists(row[1])).Select(row => row[0]));
        Assert.True(Sprites.Exists(Pictures.missingSprite));
    }

    /// <summary>No content names these, so nothing else would miss them before a player does. Those that are put together from pieces belong to content.</summary>
    [Fact]
    public void Every_picture_that_code_names_is_there()
    {
        // Works in two steps: the first pattern takes an assignment up to the end of its line, the
        // second picks the quoted names out of it. One line may thus give several names, as with a
        // conditional.
        var named = TextKeysTests.ReadCode().SelectMany(source => Assignments().Matches(source.Code)
            .SelectMany(line => WholeNames().Matches(line.Value).Select(name => (source.File, Name: name.Groups[1].Value)))).ToArray();
        // Without this, patterns that no longer match anything would leave an empty list, and the
        // next check would pass.
        Assert.True(named.Length > 30, "The code names pictures in another way now.");
        Assert.Empty(named.Where(sprite => !Sprites.Exists(sprite.Name) && Pictures.GetSpriteName(sprite.Name, true) == "").Distinct());
    }

    /// <summary>What a field or constant for a sprite's name gets.</summary>
    [GeneratedRegex(@"\b\w*(Sprite|SPRITE_NAME|_ICON) = .*")]
    private static partial Regex Assignments();

    /// <summary>
    /// Leaves out interpolated strings, those compared with == or !=, and those joined by +. So
    /// "coin" counts after an equals sign, but "item_" + id does not.
    /// </summary>
    [GeneratedRegex("(?<!\\$|[=!]= |\\+ )\"([\\w-]+)\"(?! \\+)")]
    private static partial Regex WholeNames();
}
