/*
 * Tests the driver against a small scene of red buttons laid out by Build, without the game
 * itself. Each button adds its name to the static list s_heard when clicked, so a test compares
 * what the driver answered with what the scene really heard. The tests cover taps and their
 * refusals, the passing of time with a rebuilt world, and the text commands that wrap the same
 * driver.
 */
using System.Numerics;
using Bandwagon.Drive;
using Bandwagon.Engine;
using SkiaSharp;
using Xunit;

namespace Bandwagon.Play.Tests;

/// <summary>The driver itself, on a scene of a few buttons.</summary>
[Collection("World")]
public sealed class DriverTests : IDisposable
{
    /// <summary>
    /// Static because Build is static and its click handlers write here. The list therefore
    /// outlives a test, and the constructor must empty it for each case.
    /// </summary>
    private static readonly List<string> s_heard = [];

    private readonly Driver _driver = new(scene: "buttons", addScenes: world => world.AddScene("buttons", Build));

    public DriverTests() => s_heard.Clear();

    public void Dispose() => _driver.Dispose();

    [Theory]
    [InlineData("Free", "")]
    [InlineData("Footer/Ok", "")]
    [InlineData("Label", "")]
    [InlineData("Off", "Off is switched off.")]
    [InlineData("Hidden", "Hidden is hidden.")]
    [InlineData("Under", "Under is covered by Cover.")]
    [InlineData("Outside", "Outside lies outside the window, at 270,1160.")]
    [InlineData("Nobody", "There is no Nobody.")]
    public void A_tap_reaches_the_button_or_says_why_not(string name, string trouble)
    {
        Assert.Equal(trouble, _driver.Tap(name));
        // A refused tap must reach no button at all. "Footer/Ok" is a path of which only the last
        // part, "Ok", is heard, and a tap on "Label" lands on the button "Free" beneath it.
        string[] heard = trouble != "" ? [] : name == "Label" ? ["Free"] : [name.Split('/')[^1]];
        Assert.Equal(heard, s_heard);
    }

    [Fact]
    public void The_game_sees_the_drivers_time_pass_and_its_saves_outlive_being_away()
    {
        var (started, frames) = (GameTime.UtcNow, GameTime.Frame);
        _driver.Wait(3600);
        Assert.Equal(3600, (GameTime.UtcNow - started).TotalSeconds, 0.5);
        // Waiting runs frames at between four and five a second, so an hour gives 14,400 to 18,000
        // of them.
        Assert.InRange(GameTime.Frame - frames, 3600 * 4, 3600 * 5);

        Preferences.SetInt("kept", 7);
        var before = _driver.World;
        _driver.Away(86400);
        // Away replaces the world, so objects held from before must not be used afterwards. The
        // tap at the end shows that the new scene answers.
        Assert.NotSame(before, _driver.World);
        Assert.Equal(7, Preferences.GetInt("kept"));
        Assert.Equal(86400 + 3600, (GameTime.UtcNow - started).TotalSeconds, 2.0);
        Assert.Equal("", _driver.Tap("Free"));
    }

    [Fact]
    public void A_line_plays_and_looks_and_a_wrong_one_says_so()
    {
        var output = new StringWriter();
        var commands = new CommandLine(_driver, output);
        var file = Path.Combine(DataFolder.Root, "shots", "wide.png");

        Assert.True(commands.Run($"shot {file} 1600x900"));
        using (var picture = SKBitmap.Decode(file))
        {
            Assert.Equal((1600, 900), (picture.Width, picture.Height));
            // The numbers fit a stage 960 high shrunk to 900, a scale of 0.9375: the centre of
            // Free comes to y 93.75 and its half width to 93.75, so 90 to the right of the middle
            // is still red and 100 is not.
            Assert.Equal(SKColors.Red, picture.GetPixel(800 + 90, 94));
            Assert.NotEqual(SKColors.Red, picture.GetPixel(800 + 100, 94));
        }
        Assert.True(commands.Run("tap 270,100  # the free one"));
        Assert.Equal(["Free"], s_heard);
        Assert.True(commands.Run("tree Footer"));
        Assert.Contains("  Ok [270,900 200x60] Square Button", output.ToString());

        Commands.Add("give", "N", words => Log.Error("gave " + words[0]));
        Assert.False(commands.Run("give 5"));
        Assert.Contains("! gave 5", output.ToString());
        Assert.False(commands.Run("tap Off"));
        Assert.False(commands.Run("dance"));
        Assert.Contains("There is no command dance.", output.ToString());
    }

    private static void Build()
    {
        var root = new SceneObject("Root");
        var free = AddButton("Free", root, 100);
        // The text lets the pointer through, which is what makes a tap on Label count for Free.
        new SceneObject("Label", free).AddComponent<Text>(text => text.TakesPointer = false).Value = "Free";
        AddButton("Off", root, 200).GetComponent<Button>()!.Interactable = false;
        AddButton("Hidden", root, 300).SetActive(false);
        AddButton("Under", root, 400);
        AddButton("Outside", root, 1160);
        // Covers y 350 to 450 over a width of 540, and so the whole of Under, which spans 370 to
        // 430. Hidden ends at 330 and stays clear of it.
        new SceneObject("Cover", root).Place(new Vector2(0.5f, 0), new Vector2(540, 100), new Vector2(0, 350)).AddComponent<Image>();
        AddButton("Ok", new SceneObject("Footer", root), 900);
    }

    private static SceneObject AddButton(string name, SceneObject parent, float y)
    {
        // The place is given by the top edge, so half the height of 60 is taken off and y becomes
        // the centre: 900 gives a top of 870 and is reported as 270,900.
        var button = new SceneObject(name, parent).Place(new Vector2(0.5f, 0), new Vector2(200, 60), new Vector2(0, y - 30));
        button.AddComponent<Square>().Color = SKColors.Red;
        button.AddComponent<Button>().OnClick.Add(() => s_heard.Add(name));
        return button;
    }

    private sealed class Square : Graphic
    {
        public override void Draw(SKCanvas canvas, Vector2 size)
        {
            using var paint = new SKPaint { Color = Color };
            canvas.DrawRect(SKRect.Create(size.X, size.Y), paint);
        }
    }
}
