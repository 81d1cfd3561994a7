/*
 * Checks the conditions that lock or open content: that they pass and fail as they should, that
 * faulty ones fail with a message, how lists of them combine, and what text the player reads. The
 * prerequisites are written as JSON, read into dictionaries and handed to the static
 * PrerequisiteHelper, which looks at the running game rather than at an argument. The numbers in
 * the cases therefore follow from ProfileFixture, and a change there shifts what passes here.
 */
using Xunit;
using Parameters = System.Collections.Generic.Dictionary<string, object?>;

namespace Quillfen.Tests;

/// <summary>
/// The fixture is made once and shared by all tests of the class, so a test that changed the
/// profile would disturb others, in whatever order they run. Tests that don't mention the profile
/// still need its game to be running.
/// </summary>
public sealed class PrerequisiteHelperTests(ProfileFixture profile) : IClassFixture<ProfileFixture>
{
    /// <summary>
    /// A prerequisite of type disabled passes when its bool is false, so these two are the plainest
    /// ones with a known answer, and serve as parts for the connectors and lists below.
    /// </summary>
    const string Yes = """{"type":"disabled","bool":false}""";
    const string No = """{"type":"disabled","bool":true}""";

    /// <summary>
    /// The JSON text null gives a null dictionary, which is how the missing prerequisite is tested.
    /// </summary>
    static Parameters? Read(string prereq) => JsonUtil.Deserialize<Parameters>(prereq);

    /// <summary>Every kind, first as it passes and then as it fails; the profile is that of the fixture.</summary>
    [Theory]
    [InlineData("""{"type":"start","date":"2027-03-01T11:59:59Z"}""", """{"type":"start","date":"2027-03-01T13:00:00Z"}""")]
    [InlineData("""{"type":"end","date":"2027-03-01T13:00:00Z"}""", """{"type":"end","date":"2027-03-01T11:59:59Z"}""")]
    [InlineData(Yes, No)]
    [InlineData("""{"type":"platform","list":["WebGLPlayer","Android"]}""", """{"type":"platform","list":["IPhonePlayer"]}""")]
    [InlineData("""{"type":"gameMode","string":"Default"}""", """{"type":"gameMode","string":"UserEvent"}""")]
    [InlineData("""{"type":"gameMode","string":"1"}""", """{"type":"gameMode","string":"Sideways"}""")]
    [InlineData("""{"type":"counter","string":"hats","int":3,"bool":true}""", """{"type":"counter","string":"hats","int":3,"bool":false}""")]
    [InlineData("""{"type":"counter","string":"hats","int":4,"bool":false}""", """{"type":"counter","string":"hats","int":4,"bool":true}""")]
    [InlineData("""{"type":"flag","string":"waved","bool":true}""", """{"type":"flag","string":"waved","bool":false}""")]
    [InlineData("""{"type":"tag","string":"town","tagValue":"Springfield"}""", """{"type":"tag","string":"town","tagValue":"Shelbyville"}""")]
    [InlineData("""{"type":"timer","string":"lunch","int":90,"bool":true}""", """{"type":"timer","string":"lunch","int":90,"bool":false}""")]
    [InlineData("""{"type":"timer","string":"lunch","int":200,"bool":false}""", """{"type":"timer","string":"lunch","int":200,"bool":true}""")]
    [InlineData("""{"type":"timer","string":"never","int":0,"bool":false}""", """{"type":"timer","string":"never","int":0,"bool":true}""")]
    [InlineData("""{"type":"statValue","statType":"saved_all","statName":"handshakes","bigInt":"5e9","comparisonType":"gt"}""",
        """{"type":"statValue","statType":"saved_all","statName":"handshakes","bigInt":"1e12"}""")]
    [InlineData("""{"type":"statValue","statType":"gameplay","statName":"click_bonus","bigInt":"10"}""",
        """{"type":"statValue","statType":"gameplay","statName":"click_bonus","bigInt":"11"}""")]
    [InlineData("""{"type":"hasUpgrade","string":"megaphone"}""", """{"type":"hasUpgrade","string":"slogan"}""")]
    [InlineData("""{"type":"hasAlignment","string":"any"}""", """{"type":"hasAlignment","string":"conservative"}""")]
    [InlineData("""{"type":"unlockInvestment","investment":"investment_default_1"}""", """{"type":"unlockInvestment","investment":"nobody"}""")]
    [InlineData("""{"type":"investmentAmount","investment":"investment_default_1","int":12}""", """{"type":"investmentAmount","investment":"investment_default_1","int":13}""")]
    [InlineData("""{"type":"alignmentInvestmentAmount","string":"liberal","int":84}""", """{"type":"alignmentInvestmentAmount","string":"liberal","int":85}""")]
    [InlineData("""{"type":"alignmentInvestmentAmount","string":"all","int":216}""", """{"type":"alignmentInvestmentAmount","string":"all","int":217}""")]
    [InlineData("""{"type":"stafferAmount","bigInt":"0"}""", """{"type":"stafferAmount","bigInt":"1"}""")]
    [InlineData("""{"type":"prestigeAmount","bigInt":"3000000000"}""", """{"type":"prestigeAmount","bigInt":"1e12"}""")]
    [InlineData("""{"type":"candidateLevel","int":5}""", """{"type":"candidateLevel","int":6}""")]
    [InlineData("""{"type":"candidateGender","string":"female"}""", """{"type":"candidateGender","string":"male"}""")]
    [InlineData("""{"type":"trophyAmount","string":"Trophy","int":0}""", """{"type":"trophyAmount","string":"Trophy","int":1000}""")]
    [InlineData("""{"type":"endorsementAmount","string":"aunt","int":0}""", """{"type":"endorsementAmount","string":"aunt","int":1}""")]
    [InlineData("""{"type":"requiresDLC","bool":true}""", """{"type":"requiresDLC","bool":false}""")]
    [InlineData("""{"type":"itemCount","string":"CampaignButton","int":2}""", """{"type":"itemCount","string":"CampaignButton","int":2,"comparisonType":"ne"}""")]
    [InlineData("""{"type":"iapBundleActive","string":"nothing","bool":false}""", """{"type":"iapBundleActive","string":"","bool":false}""")]
    [InlineData("""{"type":"realMoneyValueOfPurchases","int":0,"comparisonType":"eq"}""", """{"type":"realMoneyValueOfPurchases","int":1}""")]
    [InlineData("""{"type":"gameSaleActive","string":"spring","bool":false}""", """{"type":"gameSaleActive","string":"spring","bool":true}""")]
    [InlineData("""{"type":"investmentSpeedBoostUnlocked","bool":false}""", """{"type":"investmentSpeedBoostUnlocked","bool":true}""")]
    [InlineData("""{"type":"ascensionLevel","int":1}""", """{"type":"ascensionLevel","int":1,"comparisonType":"lt"}""")]
    [InlineData("""{"type":"pullAmount","string":"raffle","int":5,"comparisonType":"eq"}""", """{"type":"pullAmount","string":"unknown","int":1}""")]
    [InlineData("""{"type":"dayOfTheWeek","int":1,"bool":true}""", """{"type":"dayOfTheWeek","int":1,"bool":false}""")]
    [InlineData("""{"type":"boughtAllUpgrades","bool":false}""", """{"type":"boughtAllUpgrades","bool":true}""")]
    [InlineData("""{"type":"eligibleEventTemplateName","string":"fair","bool":false}""", """{"type":"eligibleEventTemplateName","string":"fair","bool":true}""")]
    [InlineData("""{"type":"announcementLastExecution","string":"merger","int":50}""", """{"type":"announcementLastExecution","string":"merger","int":500}""")]
    [InlineData("""{"type":"announcementExecutionAmount","string":"merger","int":3,"comparisonType":"lt"}""",
        """{"type":"announcementExecutionAmount","string":"merger","int":3}""")]
    [InlineData("""{"type":"announcementLastExecution","string":"never shown","int":500}""", """{"type":"announcementLastExecution","string":"","int":0}""")]
    [InlineData("""{"type":"logicalConnector","operator":"or","prerequisites":[""" + No + "," + Yes + "]}",
        """{"type":"logicalConnector","operator":"and","prerequisites":[""" + No + "," + Yes + "]}")]
    [InlineData("""{"type":"logicalConnector","operator":"and","prerequisites":[""" + """{"type":"logicalConnector","operator":"or","prerequisites":[""" + Yes + "]}]}",
        """{"type":"logicalConnector","operator":"and","prerequisites":[]}""")]
    public void Every_kind_passes_and_fails(string passes, string fails)
    {
        // The frame lasts no time, so the clock stays close to noon on that Monday, which is day
        // 1. The start and end cases lie a second before noon and an hour after it. The lunch
        // timer began 100 seconds ago: 90 have passed and 200 have not, and bool says which of the
        // two answers is wanted. A timer that was never set counts as not passed even for 0
        // seconds, while an announcement never shown passes whatever wait is asked.
        profile.game.RunFrame(0);
        // Amounts must be at least the number given unless comparisonType differs. The liberals
        // have 9 + 5 x 15 = 84 and the neutral ones 12 + 8 x 15 = 132, together 216, so 85 and 217
        // just fail. The raffle counts both kinds of reward, 2 + 3 = 5. The slogan is listed among
        // the upgrades with 0 and so isn't owned. An empty name fails even where bool is false,
        // and so does a connector without parts, unlike an empty complex objective.
        Assert.Equal((true, false), (PrerequisiteHelper.CheckPrerequisite(Read(passes)), PrerequisiteHelper.CheckPrerequisite(Read(fails))));
    }

    /// <summary>What the content got wrong never passes, whatever it says.</summary>
    [Theory]
    [InlineData("""{"type":"timer","string":"never","int":0}""", "Dictionary value is missing: bool")]
    [InlineData("""{"type":"flag","bool":false}""", "Dictionary value is missing: string")]
    [InlineData("""{"type":"counter","string":"hats","int":"few","bool":false}""", "Unable to parse int value: few")]
    [InlineData("""{"type":"prestigeAmount","bigInt":"ten"}""", "\"ten\" is not an amount.")]
    [InlineData("""{"type":"gambleOnIt"}""", "Unhandled prerequisite type gambleOnIt")]
    [InlineData("""{"type":"logicalConnector","operator":"xor","prerequisites":[""" + Yes + "]}", "Unhandled logic operator type")]
    public void A_mistake_fails_and_is_told(string prereq, string trouble)
    {
        // The capture has to be in place before the check, since the message is written during it.
        using var log = new LogCapture();
        // The wanted bool has no default: the timer that was never set passes above with false,
        // but fails here where bool is left out.
        Assert.False(PrerequisiteHelper.CheckPrerequisite(Read(prereq)));
        // The comparison looks at the end of a line, so whatever the log puts before the message
        // doesn't matter.
        Assert.Contains(log.Lines, line => line.EndsWith(trouble));
    }

    [Fact]
    public void A_list_passes_when_all_that_count_do()
    {
        // The tea timer was never set and is wanted as passed, so it alone fails. The lunch timer
        // is wanted as not yet passed, which holds at 100 of 500 seconds.
        List<Parameters> list =
        [
            null!, Read(Yes)!, Read("""{"type":"timer","string":"tea","int":5,"bool":true}""")!,
            Read("""{"type":"timer","string":"lunch","int":500,"bool":false}""")!,
        ];
        // No list means no conditions, and null entries are skipped, so a list of nothing but null
        // passes as well.
        Assert.True(PrerequisiteHelper.CheckPrerequisites(null));
        Assert.True(PrerequisiteHelper.CheckPrerequisites([null!]));
        Assert.False(PrerequisiteHelper.CheckPrerequisites(list));
        // The second argument names the types that count, not those to leave out: with disabled
        // alone the failing tea timer is ignored.
        Assert.True(PrerequisiteHelper.CheckPrerequisites(list, ["disabled"]));
        // An expiration is a timer with bool false, one that passes until its time is up. The tea
        // timer comes first in the list but has bool true, so lunch is found.
        Assert.Equal(list[3], PrerequisiteHelper.GetExpirationTimerPrerequisite(list));
        // Both timers are returned whether they pass or not, since these two look at the type and
        // don't check the condition.
        Assert.Equal((2, false), (PrerequisiteHelper.GetPrerequisites(list, "timer")!.Count, PrerequisiteHelper.HasPrerequisite(list, "flag")));
    }

    /// <summary>
    /// The text depends on the type and its values: one level is singular, thousands are written
    /// out, millions are shortened, and an item appears under its display name. A type without a
    /// text of its own, such as counter, shows its key in angle brackets, and null gives an empty
    /// text rather than an error.
    /// </summary>
    [Theory]
    [InlineData("""{"type":"endorsementAmount","string":"aunt","int":1}""", "Learn 1 level from <endorsement_name_aunt>")]
    [InlineData("""{"type":"endorsementAmount","string":"aunt","int":0}""", "Learn  levels from <endorsement_name_aunt>")]
    [InlineData("""{"type":"alignmentInvestmentAmount","string":"all","int":2500}""", "Hire 2,500 people")]
    [InlineData("""{"type":"prestigeAmount","bigInt":"2500000"}""", "Win 2.5M followers")]
    [InlineData("""{"type":"itemCount","string":"CampaignButton","int":10}""", "Have Campaign Button x10")]
    [InlineData("""{"type":"timer"}""", "Come back a little later")]
    [InlineData("""{"type":"counter","string":"hats","int":3,"bool":true}""", "<prereq_counter>")]
    [InlineData("null", "")]
    public void A_locked_door_tells_what_opens_it(string prereq, string text) => Assert.Equal(text, PrerequisiteHelper.LocalizePrerequisite(Read(prereq)));
}
