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
        using var driver = new Driver(scene: Scenes.Gallery);
        var gallery = driver.World.Find<Gallery>()!;
        for (var page = 0; page < gallery.Pages.Length; page++)
        {
            Assert.Equal(page, gallery.View.Index);
            using (driver.Shot(1600, 900))
            {
            }
            var shown = Assert.Single(driver.World.FindAll<GalleryPage>());
            Assert.Equal(gallery.Pages[page], shown.Object.Name);
            Assert.All(shown.Object.GetComponentsInChildren<GallerySample>(), s => Assert.NotEqual("", s.codeText.Value));
            Assert.Equal("", driver.Tap("next"));
            driver.Wait(1);
        }
        Assert.Equal(0, gallery.View.Index);
        Assert.Empty(driver.Errors.Select(e => e.Message));
    }

    /// <summary>Its visitor has a purse of his own, and the player's profile lies in the same folder.</summary>
    [Fact]
    public void What_is_bought_in_its_shop_never_reaches_a_save()
    {
        using var driver = new Driver(scene: Scenes.Gallery);
        var gallery = driver.World.Find<Gallery>()!;
        gallery.View.ShowPage(Array.IndexOf(gallery.Pages, "GalleryDialogs"), false);
        driver.Wait(0.5);
        Assert.Equal("", driver.Tap("openButton"));
        driver.Wait(0.5);
        Assert.Equal("", driver.Tap("GalleryShopDialog/buyButton"));
        Assert.Contains(driver.World.FindAll<PriceButton>(), button => button.price == Price.owned);
        driver.Away(60);
        Assert.False(File.Exists(DataFolder.File("user.json")));
        Assert.Empty(driver.Errors.Select(e => e.Message));
    }
}
