using System.Numerics;
using Xunit;

namespace Bandwagon.Engine.Tests;

public sealed class ThemeTests : Canvas
{
    [Theory]
    [InlineData("ink", "#ff000040")]
    [InlineData("green", "#ff008000")]
    [InlineData("green-top", "#ff00ff00")]
    [InlineData("green-outline", "#ff004000")] // Left out, so like the tone before it.
    [InlineData("ink/50", "#80000040")]
    [InlineData("#11223344", "#44112233")]
    public void Colours_have_names(string name, string color) => Assert.Equal(color, Theme.Color(name).ToString());

    [Fact]
    public void An_unknown_name_is_logged_once()
    {
        Theme.Color("nonsense");
        Theme.Color("nonsense");
        Assert.Contains("nonsense", Assert.Single(Errors));
    }

    [Fact]
    public void All_of_the_games_own_theme_can_be_drawn()
    {
        var folder = new DirectoryInfo(AppContext.BaseDirectory);
        while (!File.Exists(Path.Combine(folder!.FullName, "assets", "theme.json")))
            folder = folder.Parent;
        var before = AssetFiles.Folder;
        AssetFiles.Folder = Path.Combine(folder.FullName, "assets");
        try
        {
            var image = Box("image", null, 0, 0, 60, 60).AddComponent<Image>();
            foreach (var name in Sprites.Names)
            {
                image.Sprite = name;
                Assert.False(Ink(Draw(image, new Vector2(60, 60))).IsEmpty, name);
            }
            var text = Box("text", null, 0, 0, 60, 60).AddComponent<Text>();
            text.Value = "8";
            foreach (var name in Theme.TextStyleNames.ToArray())
            {
                text.Style = name;
                Assert.False(Ink(Draw(text, new Vector2(60, 60))).IsEmpty, name);
            }
            Assert.Empty(Errors);
        }
        finally
        {
            AssetFiles.Folder = before;
        }
    }
}
