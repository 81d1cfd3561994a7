using System.Text;
using Bandwagon.Engine;
using Xunit;

namespace Quillfen.Tests;

public class LocalizationTests
{
    /// <summary>Amounts and factors are "x5", changes {{+name}} and {{-name}}, and nothing is "100% more" or "twice as fast".</summary>
    [Fact]
    public void All_texts_write_amounts_and_changes_in_one_way()
    {
        var lines = AssetFiles.List("texts", "*.csv").SelectMany(file => AssetFiles.ReadText(file)!.Split('\n'));
        // A share of something is a plain percentage, and so is what followers add.
        Assert.DoesNotMatch(@"×|times (as|the)|(?<!\+\{\{bonus)\}\}%(?! off?\b|\))", string.Join('\n', lines));
    }

    /// <summary>Without quotes it would end at its first comma.</summary>
    [Fact]
    public void No_text_is_cut_off()
    {
        foreach (var file in AssetFiles.List("texts", "*.csv"))
        {
            var reader = new ByteReader(Encoding.UTF8.GetBytes(AssetFiles.ReadText(file)!));
            while (reader.ReadCSV() is { } row)
                Assert.True(row.Count == 2, $"{file}: {string.Join(',', row)}");
        }
    }

    [Theory]
    [InlineData("a,b c ,d\r\n\n\te,f", "a|b c |d/e|f")]
    [InlineData("k,\"one, \"\"two\"\"\",three", "k|one, \"two\"|three")]
    [InlineData("k,one\\ntwo,\"three\\nfour\"", "k|one\ntwo|three\nfour")]
    [InlineData("k,\"one\ntwo\",three\nl,m", "k|one\ntwo|three/l|m")]
    [InlineData("k,\"one\r\ntwo\"", "k|one\n\ntwo")]
    [InlineData("k,v,\nl,\"\",w", "k|v/l||w")]
    [InlineData("k,v\nl,\"never closed\nm,w", "k|v")]
    public void A_table_is_read_cell_by_cell(string table, string expected)
    {
        var reader = new ByteReader(Encoding.UTF8.GetBytes(table));
        var rows = new List<string>();
        while (reader.ReadCSV() is { } row)
            rows.Add(string.Join('|', row));
        Assert.Equal(expected, string.Join('/', rows));
    }

    [Fact]
    public void Texts_come_in_the_players_language_or_the_first_and_a_missing_key_shows()
    {
        using var game = new HeadlessGame();
        game.Start();
        var texts = LocalizationManager.instance;
        texts.LoadCSV("""
            KEY,French,English
            k,Bonjour,Hello
            only,Oui
            phone,x,here
            phone__Android,x,there
            name,,{{a}} and {{a}} {{A}}
            change,,{{+a}} and {{-a}}
            word,,two {{~a}}s
            """);
        Assert.Equal(
            ["Hello", "Oui", "there", "<lost>", "<>", "x and x {{A}}", "+5% and -5%", "two wax seals"],
            new[] { texts.GetText("k"), texts.GetText("only"), texts.GetText("phone"), texts.GetText("lost"), texts.GetText(""),
                texts.GetText("name", new() { ["a"] = "{{b}}", ["b"] = "x" }), texts.GetText("change", new() { ["a"] = "5" }),
                texts.GetText("word", new() { ["a"] = "Wax Seal" }) });
        Assert.Equal("", texts.GetResourceDescription("Points"));

        texts.LoadCSV("KEY");
        Assert.Equal("Hello", texts.GetText("k"));
        texts.LoadCSV("KEY,Klingon\nk,nuqneH\nk,again");
        Assert.Equal("again", texts.GetText("k"));
        Assert.Contains(Log.Entries, e => e.Message == "Language not found: English");
        Assert.Contains(Log.Entries, e => e.Message == "Localization key 'k' is already present");
    }
}
