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
}
