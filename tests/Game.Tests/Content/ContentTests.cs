using Bandwagon.Engine;
using Xunit;

namespace Quillfen.Tests;

public class ContentTests
{
    [Fact]
    public void All_config_files_are_sound()
    {
        using var game = new HeadlessGame();
        game.Start();
        var check = new ContentCheck();
        foreach (var file in AssetFiles.List("data", "*.json").Where(file => !ContentCheck.IsOfEvent(file)))
            check.CheckFile(file, AssetFiles.ReadText(file)!);
        Assert.True(check.Problems.Count == 0, string.Join('\n', check.Problems));
    }

    /// <summary>Each is a game of its own, and its things are there only while it is played.</summary>
    [Fact]
    public void So_are_those_of_every_live_event()
    {
        using var game = new HeadlessGame();
        game.Start();
        var check = new ContentCheck();
        foreach (var template in UserEventManager.instance.config!.templates)
        {
            LiveEvent.Enter(game, template);
            foreach (var file in AssetFiles.List("data/config", template.resources.Split('_')[0] + "_*.json"))
                check.CheckFile(file, AssetFiles.ReadText(file)!);
            foreach (var candidate in CandidateManager.instance.config!.candidates)
            {
                var figure = Template.Build("politician_" + candidate.name).GetComponent<Figure>()!;
                Assert.NotEqual("", SpriteManager.instance.GetCandidateIcon(candidate.gender));
                Assert.All(GachaBoxManager.instance.GetGachaBoxConfig(0)!.boxItems, item => Assert.Contains(item.name, FigureRig.Get(figure.Rig)!.SkinNames));
                figure.Object.DestroyNow();
            }
            LiveEvent.Leave(game);
        }
        Assert.True(check.Problems.Count == 0, string.Join('\n', check.Problems));
    }

    /// <summary>Of two the later one wins, and whoever wrote the other never learns why his doesn't show.</summary>
    [Fact]
    public void Each_text_is_written_once()
    {
        using var game = new HeadlessGame();
        game.Start();
        var twice = Log.Entries.Select(entry => entry.Message).Where(message => message.StartsWith("Localization key")).ToArray();
        Assert.True(twice.Length == 0, string.Join('\n', twice));
    }

    [Theory]
    [InlineData("items.json", """{ "items": [{ "name": "CampaignButton", "limt": 1 }] }""", "items.json.items[0].limt: ItemConfig has no such key")]
    [InlineData("items.json", """{ "items": [{ "name": "Nothing" }] }""", "items.json.items[0] lacks a text: <ItemName_Nothing>")]
    [InlineData("items.json", """{ "items": [{ "name": "CampaignButton", "prereqs": [{ "type": "flagg" }] }] }""",
        "items.json.items[0].prereqs[0]: Warning: Unhandled prerequisite type flagg")]
    [InlineData("items.json", """{ "items": [{ "name": "CampaignButton", "effects": [{ "effectType": "Levitate" }] }] }""",
        "items.json.items[0].effects[0]: Error: unknown effect type: Levitate")]
    [InlineData("grants.json", """{ "grants": [{ "name": "NewEra", "rewards": [{ "type": "Item", "parameters": { "name": "Nothing" } }] }] }""",
        "grants.json.grants[0].rewards[0]: Warning: Cannot find item config for Nothing.")]
    [InlineData("trophies.json", """{ "trophyItems": [{ "objectives": [{ "type": "complex", "operatorType": "and", "list": [{ "type": "fame" }] }] }] }""",
        "trophies.json.trophyItems[0].objectives[0][0] is no objective")]
    [InlineData("gearcontent.json", """{ "gearBoxes": [{ "name": "costumes", "items": { "big_tent_head": 2147483647 } }] }""",
        "gearcontent.json.gearBoxes[0] holds more than a box can")]
    [InlineData("ads.json", """{ "offerWallPromoPrereqs": [{ "type": "end", "date": "2027-01-25" }] }""", "ads.json.offerWallPromoPrereqs[0] is over one day: let it come every year")]
    [InlineData("carousel.json", """{ "items": ["Nothing"] }""", "carousel.json shows what the shop doesn't have")]
    [InlineData("no_such_thing.json", "{}", "no_such_thing.json has no record type")]
    public void A_mistake_is_named_with_its_place(string file, string text, string problem)
    {
        using var game = new HeadlessGame();
        game.Start();
        var check = new ContentCheck();
        check.CheckFile(file, text);
        Assert.Contains(problem, check.Problems);
    }
}
