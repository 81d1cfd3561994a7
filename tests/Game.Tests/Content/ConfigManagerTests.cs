/*
 * Tests how ConfigManager turns config text into records: what it forgives, what it logs, what it
 * drops and what it keeps for later calls. The constructor swaps the static text lookup for one
 * that hands out the text field, so a test sets text and then calls GetConfig. Dispose puts the
 * lookup back, as the static outlives the test.
 */
using Xunit;

namespace Quillfen.Tests;

public sealed class ConfigManagerTests : IDisposable
{
    readonly ConfigManager configs = new();
    /// <summary>
    /// Field initialisers run before the constructor body, so this still catches the lookup that
    /// was there before.
    /// </summary>
    readonly Func<string, string, string?> findText = ConfigManager.findText;
    readonly LogCapture log = new();
    string? text;

    public ConfigManagerTests() =>
        ConfigManager.findText = (directory, key) => (directory, key) == ("config", "items") ? text : null;

    public void Dispose()
    {
        ConfigManager.findText = findText;
        log.Dispose();
    }

    /// <summary>
    /// A missing field keeps its default, an unknown key such as colour is passed over with all
    /// that is in it, and an enum may be a name in another case or a number: 4 is read as GachaBox.
    /// </summary>
    [Theory]
    [InlineData("""{"items":[{"name":"hat"}]}""", ItemType.None, 0, GameMode.Default)]
    [InlineData("""{"items":[{"NAME":"hat","Type":"eventbadge","colour":{"red":[1]},"limit":3}]}""", ItemType.EventBadge, 3, GameMode.Default)]
    [InlineData("""{"items":[{"type":4,"gameMode":2,"name":"hat"}]}""", ItemType.GachaBox, 0, GameMode.UserEvent)]
    public void Records_forgive_letter_case_and_keep_what_the_text_leaves_out(string json, ItemType type, int limit, GameMode mode)
    {
        text = json;

        var item = configs.GetConfig<ItemsConfig>("config", "items")!.items.Single();

        Assert.Equal(("hat", type, limit, mode), (item.name, item.type, item.limit, item.gameMode));
    }

    /// <summary>
    /// Suppressing errors silences only a text that isn't there; a broken text is complained about
    /// all the same.
    /// </summary>
    [Theory]
    [InlineData(null, false, "Error: Failed to load config items")]
    [InlineData(null, true, null)]
    [InlineData("""{"items":""", true, "Error: Failed to deserialize config items: ")]
    [InlineData("""{"items":{}}""", true, "Error: Failed to deserialize config items: ")]
    [InlineData("""{"items":[]} and more""", true, "Error: Failed to deserialize config items: ")]
    public void A_config_that_cannot_be_had_is_tried_again(string? json, bool suppressError, string? complaint)
    {
        text = json;
        Assert.Null(configs.GetConfig<ItemsConfig>("config", "items", suppressError));
        // A null complaint becomes an empty start, which any line has, so the count below is what
        // proves the silence.
        Assert.StartsWith(complaint ?? "", log.Lines.SingleOrDefault() ?? "");
        Assert.Equal(complaint == null, log.Lines.Count == 0);

        // The same manager finds a text now, so the failure must not have been kept.
        text = "{}";
        Assert.NotNull(configs.GetConfig<ItemsConfig>("config", "items", suppressError));
    }

    /// <summary>One slip doesn't take the others with it, but what it belongs to goes as a whole: a thing without its limit would be another thing.</summary>
    [Theory]
    [InlineData("""{"items":[{"type":"Sandwich"},{"name":"hat"}]}""", "0: type: ")]
    [InlineData("""{"items":[{"limit":null},{"name":"hat"}]}""", "0: limit: ")]
    [InlineData("""{"items":[null,{"name":"hat"}]}""", "0: A value is missing.")]
    [InlineData("""{"items":[{"name":"hat"},{"name":"mug","effects":[{"effectType":[1]}]}]}""", "1: effects: 0: effectType: ")]
    public void An_entry_that_cannot_be_read_is_left_out(string json, string complaint)
    {
        text = json;
        Assert.Equal("hat", configs.GetConfig<ItemsConfig>("config", "items")!.items.Single().name);
        Assert.StartsWith("Error: Left out of config items: " + complaint, Assert.Single(log.Lines));
    }

    [Fact]
    public void Everybody_gets_the_same_record()
    {
        text = "{}";
        var first = configs.GetConfig<ItemsConfig>("config", "items");
        // With the text gone, only a kept record can answer.
        text = null;

        Assert.Same(first, configs.GetConfig<ItemsConfig>("config", "items"));
        Assert.Null(configs.GetConfig<ItemsConfig>("elsewhere", "items"));
    }
}
