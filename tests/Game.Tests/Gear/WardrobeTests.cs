/*
 * Plays the wardrobe with the game's own content, mostly by tapping buttons as a player would, and
 * checks what is shown and what clothes do for the income. Run comes first in each test: it starts
 * the game if need be and chooses candidate and level. Pieces then come in through Give, and the
 * helpers NewPieces, Choose, State and Worn read the screen into short texts. The waits between
 * taps let dialogs and buttons catch up before they are read.
 */
using Bandwagon.Engine;
using Xunit;

namespace Quillfen.Tests;

public sealed class WardrobeTests : IDisposable
{
    /// <summary>
    /// Not started here, so a test can still change Configs before Run starts it.
    /// </summary>
    readonly HeadlessGame m_game = new();

    static GearSystemManager gear => GearSystemManager.instance;

    /// <summary>What a thousand units earn.</summary>
    static BigInteger income => ((InvestmentBonusStat)GameplayStatManager.instance.GetGameplayStat(StatConstants.PRE_INVESTMENT_BONUS + "investment_default_1")!)
        .GetArbitraryStatValue(1000);

    public void Dispose()
    {
        // Chance is static, so the seed set by a test must not carry over to the next one.
        Chance.Seed(1);
        m_game.Dispose();
    }

    /// <summary>Boxes are opened until a set is complete. It is worn, its spares are traded in, and a retirement leaves it in the wardrobe.</summary>
    [Fact]
    public void A_set_is_won_worn_and_left_behind()
    {
        Run("conservative", "female", level: 6);
        // A fixed seed gives the same draws in every run, and the limit of 50 rounds turns an
        // endless loop into a failure.
        Chance.Seed(7);
        for (var boxes = 0; !gear.IsGearSetComplete(gear.config!.gearSets[0], out _); boxes++)
        {
            Assert.True(boxes < 50);
            m_game.Give("common_costumes", 3);
            m_game.Wait(3);
            // The loop runs only while the set is incomplete, so the banner has to appear in just
            // the round that completes it, and in none before.
            var isComplete = gear.IsGearSetComplete(gear.config!.gearSets[0], out _);
            Assert.Equal(isComplete, World.Current.FindAll<GearSetHero>().Any(hero => hero.banner.nameText.Value == "Common Touch"));
            m_game.Answer("CONTINUE");
            m_game.Wait(2);
        }
        m_game.CloseDialogs();
        m_game.Wait(1);
        // Measured with the set owned but not worn, so the later comparison shows the gain from
        // wearing alone. The gains multiply: 1.05 four times and then 1.2 make about 1.4586, which
        // integer division cuts to 145; added up they would make 140.
        var (plain, spares) = (income, gear.GetExtraItemsAmountByRarity(GearRarity.common));
        // Only common boxes were opened, so whatever goes beyond the first copy of a piece is a
        // common spare.
        Assert.Equal(gear.Model!.items!.Values.Sum(count => count - 1), spares);

        m_game.Tap("GearSystemButton");
        m_game.Wait(1);
        m_game.Tap("common");
        m_game.Wait(1);
        m_game.Tap("GearSetGridItem[1]/equipButton");
        m_game.Wait(1);
        // Four pieces with 5 % each, and 20 % for all.
        Assert.Equal(("145", "common_touch"), ($"{income * 100 / plain}", gear.Model.complete));
        Assert.Equal(["Never Been Dirty", "Photo Shovel", "Soft Hat", "Sweat, Sprayed On"], World.Current.FindAll<GearSlotItem>().Select(slot => slot.nameText.Value).Order());
        Assert.Equal(["Never Been Dirty"], Worn("outfit", 2)); // In the mirror as on the stage.

        // The amount is exactly what is spare, so one of each piece must be left, the worn ones
        // included.
        Assert.True(gear.TryConsumeItemsForExchange(new() { type = GearRarity.common, amount = spares }));
        Assert.All(gear.Model.items.Values, count => Assert.Equal(1, count));
        m_game.CloseDialogs();
        Assert.True(RetirementManager.instance.Retire());
        m_game.WaitUntil(GameManager.IsReady);
        // The clothes come off, but the badge rests on owning the set and stays.
        Assert.Equal((0, true), (gear.Model!.equiped!.Count, gear.IsBadgeActive("badge_common_touch", out _)));
        Run("liberal", "male", level: 6);
        // The measure is still that of the first career, so a costume that went on counting would
        // show up near 145.
        Assert.InRange(int.Parse($"{income * 100 / plain}"), 100, 110); // What a career brings, but no costume.
        // The dialog is closed, so there is one figure now instead of two.
        Assert.Empty(Worn("outfit", 1));
        Assert.Empty(m_game.Errors);
    }

    [Fact]
    public void The_wardrobe_opens_with_the_offices()
    {
        Run("liberal", "female", level: 2);
        // The odd spelling is that of the enum member, whose name State returns.
        Assert.Equal("HIDEN", State());
        m_game.SetLevel(3);
        Assert.Equal("LOCKED", State());
        // Owning a piece does not open the wardrobe early: at this level the button brings only an
        // announcement.
        m_game.Give("big_tent_head", 1);
        m_game.Wait(3);
        m_game.CloseDialogs();
        m_game.Tap("GearSystemButton");
        m_game.Wait(1);
        Assert.Equal(["AnnouncementDialog"], m_game.Dialogs);
        m_game.CloseDialogs();
        m_game.SetLevel(6);
        Assert.Equal("UNLOCKED", State());
        m_game.Tap("GearSystemButton");
        m_game.Wait(1);
        Assert.Equal(["GearSystemDialog"], m_game.Dialogs);
    }

    [Fact]
    public void What_is_new_has_a_dot_at_the_first_visit()
    {
        Run("conservative", "male", level: 6);
        m_game.Give("high_horse_face", 1);
        m_game.Wait(3);
        m_game.CloseDialogs();
        // The first look names the tab and the piece, and it also uses up the dots, so the same
        // look again finds none.
        Assert.Equal("uncommon", NewPieces(out var piece));
        Assert.Equal("high_horse_face", piece);
        Assert.Equal("", NewPieces(out piece));
        Assert.Equal("", piece);
    }

    /// <summary>Hats lie in front. Whoever has none, and comes back from the boutique with a shirt, sees the shirt; an umbrella moves no hat.</summary>
    [Theory]
    [InlineData("high_horse_hand", "hand")]
    [InlineData("high_horse_body big_tent_hand", "body")]
    [InlineData("high_horse_head big_tent_hand", "head")]
    public void No_shelf_stays_empty_when_something_comes(string won, string shelf)
    {
        Run("conservative", "male", level: 6);
        // Opened while nothing is owned, so the pieces arrive with the dialog already showing the
        // head shelf.
        DialogHelper.Open<GearSystemDialog>(dialog => dialog.Populate());
        m_game.Wait(1);
        var filter = m_game.Dialog<GearSystemDialog>().carouselFilter;
        Assert.Equal(GearSetPiece.head, filter.currentSelection);
        // In the second row body comes first and the filter moves there; the hand piece after it
        // changes nothing, because the shelf in view is no longer empty.
        foreach (var piece in won.Split(' '))
            m_game.Give(piece, 1);
        Assert.Equal(shelf, filter.currentSelection.ToString());
    }

    /// <summary>An event has costumes of its own, but what is worn at home helps there too.</summary>
    [Fact]
    public void The_mirror_of_an_event_shows_who_is_at_home()
    {
        Run("liberal", "female", level: 14);
        m_game.Give("big_tent_body", 1);
        // Put on before the event is entered, so what the mirror shows there comes from home.
        GearSystemManager.Events.EquipItem("big_tent_body");
        m_game.EnterEvent();
        DialogHelper.Open<GearSystemDialog>(dialog => dialog.Populate());
        m_game.Wait(1);
        Assert.Equal(["Ringleader"], Worn("outfit", 1));
    }

    /// <summary>Content may keep a piece for some.</summary>
    [Fact]
    public void What_the_candidate_may_not_wear_says_who_may()
    {
        // Puts two conditions behind the name, neither of which fits the liberal woman below.
        // Replace changes nothing unless the name is written exactly so in the config, and then
        // the checks on the second piece fail. It has to happen before Run, which starts the game.
        m_game.Configs["gearcontent"] = AssetFiles.ReadText("data/config/gearcontent.json")!.Replace("\"name\": \"big_tent_head\",",
            """ "name": "big_tent_head", "prereqs": [{ "type": "candidateGender", "string": "male" }, { "type": "hasAlignment", "string": "conservative" }], """);
        Run("liberal", "female", level: 6);
        m_game.Give("big_tent_head", 1);
        m_game.Give("high_horse_head", 1);
        m_game.Wait(3);
        m_game.CloseDialogs();
        m_game.Wait(1);
        m_game.Tap("GearSystemButton");
        m_game.Wait(1);
        Assert.Equal("Piece Bonus: Time per round -7% can be worn", Choose("GearCarouselItem[1]"));
        // There is one line for each condition not met, and no "can be worn", as the button is
        // disabled.
        Assert.Equal("Equipable only by male\nEquipable only by conservative", Choose("GearCarouselItem[2]"));
        // This button narrows the carousel to what the candidate may wear.
        m_game.Tap("equipableButton");
        m_game.Wait(1);
        Assert.Equal(["high_horse_head"], World.Current.FindAll<GearCarouselItem>().Select(cell => cell.componentName));
    }

    /// <summary>The tabs with a dot, and the pieces that have one behind the tab "uncommon".</summary>
    string NewPieces(out string pieces)
    {
        m_game.Wait(1);
        m_game.Tap("GearSystemButton");
        m_game.Wait(1);
        // Read before a tab is tapped, since looking clears dots. ToArray fixes the result here; a
        // lazy query would run only at the return, after the dialogs are closed.
        var tabs = World.Current.FindAll<Tab>().Where(tab => UIUtil.HasVisibleNotificationDot(tab.Object)).Select(tab => tab.Object.Name).ToArray();
        m_game.Tap("uncommon");
        m_game.Wait(1);
        var minis = World.Current.FindAll<GearMini>().ToArray();
        var items = gear.config!.gearSets.Where(set => set.rarity == GearRarity.uncommon).SelectMany(set => set.items).ToArray();
        // Matched by position: the minis must stand in the same order as the pieces of the
        // uncommon sets in the config.
        pieces = string.Join(' ', items.Where((_, i) => UIUtil.HasVisibleNotificationDot(minis[i].Object)));
        m_game.CloseDialogs();
        return string.Join(' ', tabs);
    }

    /// <summary>
    /// Joins the description and the state of the button into one text, so a single comparison
    /// covers both.
    /// </summary>
    string Choose(string cell)
    {
        m_game.Tap(cell);
        m_game.Wait(0.5);
        var dialog = m_game.Dialog<GearSystemDialog>();
        return dialog.gearCarouselItemBonusDescription.Value + (dialog.equipButton.Interactable ? " can be worn" : "");
    }

    string State()
    {
        // Gives the button time to follow a change of level before its state is read.
        m_game.Wait(2);
        return ((GearSystemButton)FeatureHUDButtonsPanel.instance.GetFeatureButton(typeof(GearSystemButton))!).currentState.ToString();
    }

    /// <summary>The names of the pieces that so many figures wear on that part.</summary>
    static string[] Worn(string part, int figures)
    {
        // The number of figures is checked first, so an empty result means that they wear nothing
        // there, not that nobody was found.
        var dressed = World.Current.FindAll<EquipGearUtil>().ToArray();
        Assert.Equal(figures, dressed.Length);
        // The items map a piece to the part it is worn on. Distinct merges what the mirror and the
        // stage both show.
        return [.. dressed.SelectMany(clothes => clothes.equipedItems!).Where(worn => worn.Value == part)
            .Select(worn => LocalizationManager.instance.GetGearComponentName(worn.Key)).Distinct()];
    }

    /// <summary>
    /// Also serves for a second career: a game that is open already is not started again, and only
    /// side, gender and level change. The investment given here is the one whose bonus income
    /// reads.
    /// </summary>
    void Run(string side, string gender, int level)
    {
        if (!m_game.IsOpen)
            m_game.Start();
        CandidateManager.instance.SelectCandidate(new CandidateItemConfig { name = $"{side}_{gender}", alignment = side, gender = gender });
        m_game.SetLevel(level);
        m_game.Give("investment_default_1", 1);
        m_game.ShowPage("candidate");
        m_game.Wait(3);
    }
}
