/*
 * Checks that a saved player profile keeps its meaning across loading, saving, packing and
 * copying. One large JSON text is the reference: it is passed through the serializer once, so
 * later comparisons are plain string equality. The tests send it through Deserialize and
 * Serialize, through Pack and UnPack, and through Clone. Others load small old or damaged profiles
 * and check what is filled in, what is refused and what is logged.
 */
using System.Text.Json.Nodes;
using Xunit;

namespace Quillfen.Tests;

public class UserModelTests
{
    // Every field of every record, each with a value that a new one would not have.
    static readonly string FullProfile = JsonUtil.Serialize(JsonNode.Parse("""
        {
          "spells": { "rally": { "endTimes": [1700000100, 1700000200] } },
          "investments": { "bakers": { "amount": 125, "productionTime": 0.1 } },
          "upgrades": { "megaphone": 1700000000 },
          "endorsements": { "handshake": 3 },
          "gachaBoxes": {
            "spring": {
              "completed": true,
              "consecutiveCommonPulls": 4,
              "pulledItemsRewardCount": 5,
              "pulledResourcesRewardCount": 6,
              "lastFreePullAdViewedTimestamp": 1700000001,
              "pulledItems": { "badge": 2 }
            }
          },
          "trophies": { "landslide": { "currTier": 3, "claimedTier": 2 } },
          "contracts": { "canvass": { "currTier": 2, "claimedTier": 1, "tracked": true } },
          "selectedCandidate": { "alignment": "liberal", "gender": "female", "level": 41, "progress": "98765432109876543210" },
          "resources": { "Points": "123456789012345678901234567890", "Premium": "-7" },
          "resourceGenerators": { "Epic": { "generatedAmount": 8, "generatorTime": 12.5 } },
          "bankAccounts": { "island": "5000" },
          "savedStats": { "clicks": { "game": "1", "life": "2", "lifeMax": "3", "all": "4", "allMax": "5", "daily": "6", "weekly": "7" } },
          "gameLogs": { "premium": [{ "ts": 1700000002, "msg": "It's \"José\" & <friends>" }] },
          "timeWarpPacks": { "weekend": { "amount": 2 } },
          "items": { "badge": 9 },
          "experiments": { "shop_colour": "red" },
          "counters": { "item_seen_badge": 9 },
          "flags": { "repopulated_lifetime_stats": true, "ftue_basic": false },
          "timers": { "createdAt": 1600000000 },
          "tags": { "home": "Springfield" },
          "pendingPull": { "spring": 1 },
          "milestoneRewardsApplied": { "10": true },
          "rotatedPoliticianShopItem": { "ada": false },
          "scalableRotationModels": { "crate": { "open": [0, 2], "close": [1] } },
          "gameSettings": { "buyAmountIndex": 3, "scientificNotation": true, "muteBGM": true, "muteSFX": true, "disableSwipe": true },
          "gearModel": {
            "items": { "hat": 1 },
            "equiped": ["hat"],
            "seenItems": ["hat", "tie"],
            "trackedSetsAfterCompletion": ["parade"],
            "complete": "parade"
          },
          "FinishedContracs": { "canvass": { "name": "canvass", "type": "daily", "StartingDate": 1700000003, "IsClaimed": true } },
          "ActiveContracts": ["canvass"],
          "PriorityBoxItems": ["tie"],
          "ImportantAnnouncements": { "welcome": { "lastExecution": 1700000004, "executionAmount": 2 } },
          "UserEventSales": { "summer": { "type": "tier", "saleItems": [{ "name": "crate", "purchased": true }] } },
          "uploads": { "0a1b2c3d": 4 }
        }
        """));

    /// <summary>
    /// Text equality covers names, order, types and escaping together. Member names such as equiped
    /// and FinishedContracs are part of the stored format, so renaming one in the model breaks this
    /// test and would lose that data from existing saves. Amounts such as Points are stored as
    /// strings because they can exceed what a JSON number keeps exactly.
    /// </summary>
    [Fact]
    public void A_profile_with_everything_in_it_survives_loading_and_saving_letter_by_letter() =>
        Assert.Equal(FullProfile, UserModel.Serialize(UserModel.Deserialize(FullProfile)));

    [Fact]
    public void The_layout_of_one_record_a_field_holds_the_same_profile()
    {
        // Pack returns one JSON text per top-level member, keyed by the member's name.
        var records = UserModel.Pack(UserModel.Deserialize(FullProfile));

        Assert.Equal("""["canvass"]""", records["ActiveContracts"]);
        // Serializing the unpacked profile proves that splitting it into records loses nothing
        // that the single text holds.
        Assert.Equal(FullProfile, UserModel.Serialize(UserModel.UnPack(records)));
    }

    [Fact]
    public void A_new_profile_writes_features_that_were_never_used_as_null()
    {
        // Parsing the text again lets the test look at the top-level members by name and in order,
        // whatever their values are.
        var saved = JsonNode.Parse(UserModel.Serialize(new UserModel()))!.AsObject();

        // The sequences must match in order, so this also guards the reference text: a member
        // added to the model but not to FullProfile fails here.
        Assert.Equal(JsonNode.Parse(FullProfile)!.AsObject().Select(member => member.Key), saved.Select(member => member.Key));
        // These members stay null until something creates them, so code reading them must expect
        // null. A JSON null appears as a null node, which is what the filter looks for. The other
        // members of a new profile are written with a value.
        Assert.Equal(["gearModel", "FinishedContracs", "ActiveContracts", "PriorityBoxItems", "ImportantAnnouncements", "UserEventSales", "uploads"],
            saved.Where(member => member.Value == null).Select(member => member.Key));
    }

    /// <summary>
    /// Each row gives a saved text, the member to look at and its expected record. In the first row
    /// the flag repopulated_lifetime_stats is absent, so life 2 is replaced by all 10 and lifeMax
    /// becomes 4 from allMax. In the second the flag is already set, so life stays 0 although all
    /// is 10. An existing ftue_basic is likewise kept as false, even with a lobby. Null statistics,
    /// and the entries resource_Points_from_clicks and endorsement_reclaims, are dropped.
    /// </summary>
    [Theory]
    // A profile from before lifetimes were counted: they start from the counters of all time, once.
    [InlineData("""{"savedStats":{"a":{"all":"10","allMax":"4","life":"2"}}}""",
        "savedStats", """{"a":{"game":"0","life":"10","lifeMax":"4","all":"10","allMax":"4","daily":"0","weekly":"0"}}""")]
    [InlineData("""{"savedStats":{"a":{"all":"10"}},"flags":{"repopulated_lifetime_stats":true}}""",
        "savedStats", """{"a":{"game":"0","life":"0","lifeMax":"0","all":"10","allMax":"0","daily":"0","weekly":"0"}}""")]
    [InlineData("""{"savedStats":null,"flags":null}""", "flags", """{"repopulated_lifetime_stats":true,"ftue_basic":false}""")]
    // One from before the tutorials: who has a lobby or has ever held an office needs no first steps.
    [InlineData("""{"investments":{"bakers":{"amount":1}},"flags":{"waved":true,"repopulated_lifetime_stats":true}}""",
        "flags", """{"waved":true,"repopulated_lifetime_stats":true,"ftue_basic":true}""")]
    [InlineData("""{"savedStats":{"candidate_elected":{"all":"3"}}}""", "flags", """{"repopulated_lifetime_stats":true,"ftue_basic":true}""")]
    [InlineData("""{"investments":{"bakers":{"amount":1}},"flags":{"ftue_basic":false}}""", "flags", """{"ftue_basic":false,"repopulated_lifetime_stats":true}""")]
    [InlineData("""{"savedStats":{"a":null,"resource_Points_from_clicks":{},"endorsement_reclaims":{}}}""", "savedStats", "{}")]
    [InlineData("""{"resources":{"Points":"","Epic":null,"Event":"1.5e3"}}""", "resources", """{"Points":"0","Epic":"0","Event":"1500"}""")]
    [InlineData("""{"resources":null}""", "resources", "null")]
    [InlineData("""{"fromAnotherVersion":{"x":[1]}}""", "gameSettings", """{"buyAmountIndex":0,"scientificNotation":false,"muteBGM":false,"muteSFX":false,"disableSwipe":false}""")]
    [InlineData("""{"investments":{"bakers":{"productionTime":"NaN"}}}""", "investments", """{"bakers":{"amount":0,"productionTime":"NaN"}}""")]
    public void Loading_brings_older_profiles_up_to_date(string saved, string member, string expected)
    {
        var loaded = UserModel.Deserialize(saved);

        // Pack is used so that a row can state one member alone; the others also receive defaults
        // and would only clutter the expected text.
        Assert.Equal(expected, UserModel.Pack(loaded)[member]);
        // The copy must carry the updated values too, not those of the text it was once loaded
        // from.
        Assert.Equal(expected, UserModel.Pack(loaded!.Clone())[member]);
    }

    /// <summary>
    /// A null text means there is no profile, so it is not logged. Broken JSON, a list where names
    /// are expected, an amount written as a JSON number, and an amount with a space inside are each
    /// logged once.
    /// </summary>
    [Theory]
    [InlineData(null, 0)]
    [InlineData("", 0)]
    [InlineData("""{"items":{"badge":1}""", 1)]
    [InlineData("""{"items":[]}""", 1)]
    [InlineData("""{"resources":{"Points":5}}""", 1)]
    [InlineData("""{"resources":{"Points":"5 000"}}""", 1)]
    public void What_cannot_be_read_gives_no_profile_and_says_why(string? saved, int complaints)
    {
        // Capture has to start before Deserialize is called, or the line counted below would be
        // missed.
        using var log = new LogCapture();

        Assert.Null(UserModel.Deserialize(saved));
        // Only lines starting with the exception prefix count, so the number is that of errors
        // reported, not of lines written.
        Assert.Equal(complaints, log.Lines.Count(line => line.StartsWith("Exception: ")));
    }

    /// <summary>
    /// Records are read one by one, unlike the single text, where one bad value costs the whole
    /// profile.
    /// </summary>
    [Fact]
    public void A_bad_record_costs_only_its_own_field()
    {
        using var log = new LogCapture();

        // The three records cover three cases: text that cannot be parsed, a key that differs from
        // the member items only by its capital, and a good record that comes after the bad one.
        var user = UserModel.UnPack(new Dictionary<string, string>
        {
            ["investments"] = "{{",
            ["Items"] = """{"badge":1}""",
            ["spells"] = """{"rally":{"endTimes":[5]}}""",
        })!;

        Assert.Equal([5], user.spells!["rally"].endTimes!);
        // The failed member is an empty collection rather than null, so code that uses it goes on
        // working.
        Assert.Empty(user.investments!);
        // Keys are matched by case, so the record under Items is not taken for items.
        Assert.Empty(user.items!);
        // Assert.Single also proves that the unknown key is passed over without a log line.
        Assert.StartsWith("Error: Failed to deserialize UserModel.investments", Assert.Single(log.Lines));
        // No records at all means no profile, which differs from a new profile with default
        // values.
        Assert.Null(UserModel.UnPack(new Dictionary<string, string>()));
        Assert.True(UserReadOnlyModel.UnPack(new Dictionary<string, string> { ["isCheater"] = "true" })!.isCheater);
    }

    [Fact]
    public void A_copy_shares_nothing_with_its_source()
    {
        var user = UserModel.Deserialize(FullProfile)!;
        var copy = user.Clone();

        // The three changes reach different depths: a field of an object inside a dictionary, a
        // list inside an object, and an amount. A copy that shared any of these would change the
        // source's text, and the comparison below would fail.
        copy.savedStats!["clicks"].game = 100;
        copy.gearModel!.equiped!.Clear();
        copy.selectedCandidate!.progress = 0;

        Assert.Equal(FullProfile, UserModel.Serialize(user));
    }

    /// <summary>
    /// The type's name comes first, then indented JSON with plain \n line ends.
    /// </summary>
    [Fact]
    public void Records_read_well_in_the_log() =>
        Assert.Equal("TimeWarpPackModel {\n  \"amount\": 2\n}", new TimeWarpPackModel { amount = 2 }.ToString());
}
