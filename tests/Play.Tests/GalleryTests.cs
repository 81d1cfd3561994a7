/*
 * Checks the gallery scene, which shows the game's parts page by page, by leafing through it,
 * opening its dialogs and changing its players. Each test opens its own HeadlessGame on that scene
 * and disposes it at the end. The pages are reached through the gallery's view or its "next"
 * button, and what is shown is read from the world. Errors logged on the way fail a test even if
 * all else is right.
 */
using Bandwagon.Engine;
using Quillfen;
using Xunit;

namespace Bandwagon.Drive.Tests;

[Collection("World")]
public sealed class GalleryTests
{
    [Fact]
    public void All_pages_can_be_leafed_through_and_every_sample_has_its_lines()
    {
        using var game = new HeadlessGame(scene: Scenes.Gallery).Open();
        var gallery = game.World.Find<Gallery>()!;
        for (var page = 0; page < gallery.Pages.Length; page++)
        {
            Assert.Equal(page, gallery.View.Index);
            // The picture itself is thrown away; taking it makes the page draw in a wide window,
            // and trouble in that shows in the errors checked at the end.
            using (game.Shot(1600, 900))
            {
            }
            // Exactly one page may exist at a time, so the one before must be gone a second after
            // "next".
            var shown = Assert.Single(game.World.FindAll<GalleryPage>());
            Assert.Equal(gallery.Pages[page], shown.Object.Name);
            Assert.All(shown.Object.GetComponentsInChildren<GallerySample>(), s => Assert.NotEqual("", s.codeText.Value));
            game.Tap("next");
            game.Wait(1);
        }
        // "next" on the last page leads back to the first.
        Assert.Equal(0, gallery.View.Index);
        Assert.Empty(game.Errors);
    }

    /// <summary>Also what in the game waits for an event.</summary>
    [Fact]
    public void Boxes_the_raffle_and_the_wardrobe_open()
    {
        using var game = new HeadlessGame(scene: Scenes.Gallery).Open();
        var gallery = game.World.Find<Gallery>()!;
        gallery.View.ShowPage(Array.IndexOf(gallery.Pages, "GalleryChance"), false);
        game.Wait(0.5);
        // Pairs the word on a button with the dialog it must open. That dialog has to be the only
        // one, so each is closed before the next word is tried.
        foreach (var (word, dialog) in new[]
        {
            ("BOX", nameof(GachaBoxDialog)), ("RAFFLE", nameof(GamblingDialog)), ("DRAW", nameof(GachaBoxRevealDialog)),
            ("WARDROBE", nameof(EnchantmentInfoDialog)), ("GIFT", nameof(FreePullDialog)), ("TRUNK", nameof(GachaBoxDialog)),
        })
        {
            game.ScrollTo(word);
            game.Tap(word);
            game.Wait(2);
            Assert.Equal([dialog], game.Dialogs);
            game.CloseDialogs();
        }
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void Every_dialog_opens_from_its_page_for_whoever_is_chosen()
    {
        using var game = new HeadlessGame(scene: Scenes.Gallery).Open();
        var gallery = game.World.Find<Gallery>()!;
        gallery.View.ShowPage(Array.IndexOf(gallery.Pages, nameof(GalleryWindows)), false);
        game.Wait(0.5);
        Assert.Equal("TROPHIES 88,888", ReadTrophies());
        game.ScrollTo(GalleryPlayer.BROKE);
        game.Tap(GalleryPlayer.BROKE);
        // Choosing a player takes a moment, so readiness is asked only after a second has passed.
        game.Wait(1).WaitUntil(GameManager.IsReady).Wait(0.5);
        Assert.Equal("TROPHIES 0", ReadTrophies());
        game.ScrollTo("longer");
        game.Tap("longer");
        // The longer words change the title but neither the amount nor the chosen player.
        Assert.Equal("TRÖÕPHÎÏÉÊS 0", ReadTrophies());
        Assert.Empty(game.Errors);

        string ReadTrophies()
        {
            game.ScrollTo(nameof(TrophiesDialog));
            game.Tap(nameof(TrophiesDialog));
            game.Wait(1);
            var trophies = game.Dialog<TrophiesDialog>();
            // Read while the dialog is open, and put together as title and amount, such as
            // "TROPHIES 0".
            var words = $"{trophies.titleText!.Words} {trophies.premiumCurrencyContainer.labelText}";
            game.CloseDialogs();
            game.Wait(1);
            return words;
        }
    }

    /// <summary>Each of its players begins anew, whatever the last one has left in the folder and the account.</summary>
    [Fact]
    public void Players_take_turns_also_after_minutes_and_in_a_folder_that_was_used_before()
    {
        // Both players use this one folder, so the rich one meets whatever the poor one left. Each
        // game is disposed at the end of its round, and the folder is deleted last, also after a
        // failure.
        var folder = Directory.CreateTempSubdirectory("gallery-").FullName;
        try
        {
            foreach (var (player, gold) in new[] { (GalleryPlayer.BROKE, 0), (GalleryPlayer.RICH, 88_888) })
            {
                using var game = new HeadlessGame(folder, Scenes.Gallery) { Now = new(2027, 3, 1, 12, 0, 0, DateTimeKind.Utc) }.Open();
                SessionManager.instance.Touch();
                game.Wait(600);
                game.ChoosePlayer(player).Wait(60);
                // Ten minutes before the choice and one after it must leave the purse just as the
                // player defines it: 0 or 88,888.
                Assert.Equal(gold, ResourceManager.instance.GetResourceAmount(ResourceType.PREMIUM));
                Assert.Empty(game.Errors);
            }
        }
        finally
        {
            Directory.Delete(folder, recursive: true);
        }
    }

    /// <summary>Its visitor has a purse of his own, and the player's profile lies in the same folder.</summary>
    [Fact]
    public void What_is_bought_in_its_shop_never_reaches_a_save()
    {
        using var game = new HeadlessGame(scene: Scenes.Gallery).Open();
        var gallery = game.World.Find<Gallery>()!;
        gallery.View.ShowPage(Array.IndexOf(gallery.Pages, "GalleryDialogs"), false);
        game.Wait(0.5);
        game.Tap("openButton");
        game.Wait(0.5);
        game.Tap("GalleryShopDialog/buyButton");
        // Proves that the purchase went through; without it, a missing save would show nothing.
        Assert.Contains(game.World.FindAll<PriceButton>(), button => button.price == Price.owned);
        game.Away(60);
        // Looked for only after a break of 60 seconds, so that a save made on going away or coming
        // back would be found too.
        Assert.False(File.Exists(Path.Combine(game.Folder, "user.json")));
        Assert.Empty(game.Errors);
    }
}
