/*
 * Tests the feature buttons at the sides of the main screen: which ones show, how they change
 * state and where they stand. Each test calls one of the Start methods first, since the config
 * must be in place before the game starts and m_page is created after that. MakePanel then writes
 * templates for made-up buttons and builds a panel that is still inactive, so a test can set the
 * game's state before it activates the panel. Two tests build the real templates instead, to check
 * the resource button and to compare the panel with the config.
 */
using System.Numerics;
using Bandwagon.Engine;
using SkiaSharp;
using Xunit;

namespace Quillfen.Tests;

public sealed class FeatureButtonTests : IDisposable
{
    /// <summary>
    /// A condition that isn't met in the default game. It is spliced into the JSON below as it
    /// stands.
    /// </summary>
    const string OFF = """{ "type": "disabled", "bool": true }""";

    readonly HeadlessGame m_game = new();
    SceneObject m_page = null!;
    TestTemplates? m_templates;

    public void Dispose()
    {
        m_game.Dispose();
        m_templates?.Dispose();
    }

    [Theory]
    [InlineData("", "A B")]
    [InlineData("ascended", "A B C D")]
    [InlineData("event", "A B C D")]
    [InlineData("no config", "A B C D")]
    [InlineData("restarting", "")]
    public void A_button_waits_for_its_conditions_until_the_first_ascension(string when, string shown)
    {
        Start(when == "no config" ? null : $$"""
            { "buttonsConfig": [{ "btnClassName": "A" }, { "btnClassName": "B", "prereqs": [{{OFF}}] }, { "btnClassName": "B" }, { "btnClassName": "C", "prereqs": [{{OFF}}] }] }
            """);
        // "NotBuiltYet" is named in the right column but gets no template, and the panel has to
        // put up with that.
        var panel = MakePanel("A B C D", "NotBuiltYet");
        Assert.False(panel.IsActive);
        if (when == "ascended")
            UserManager.instance.ModifySavedStat(StatConstants.STAT_ASCEND, 1, GameMode.Default);
        GameManager.instance.gameMode = when == "event" ? GameMode.UserEvent : GameMode.Default;
        GameManager.instance.restarting = when == "restarting";
        // The state is set before this line, because the buttons are judged when the panel becomes
        // active.
        panel.Object.SetActive(true);
        Assert.Equal(shown, string.Join(' ', panel.leftColumn.Children.Where(button => button.IsActive).Select(button => button.Name)));
    }

    [Fact]
    public void A_feature_that_opens_shows_within_a_second_and_with_its_dot()
    {
        Start("""{ "buttonsConfig": [{ "btnClassName": "A" }] }""");
        var panel = MakePanel("A", "");
        var button = (TestFeatureButton)panel.GetFeatureButton(typeof(TestFeatureButton))!;
        // Hidden before the panel is switched on, the button must still be hidden after six
        // seconds.
        button.Hide();
        panel.Object.SetActive(true);
        m_game.Wait(6);
        Assert.False(button.IsActive);

        button.Lock();
        // Nobody calls Refresh here. The panel has to notice the new state by itself, and a little
        // over a second is the time it gets.
        m_game.Wait(1.2);
        Assert.Equal((true, true, "LOCKED"), (button.IsActive, button.lockedSprite.IsActive, button.labelText));
        Assert.True(UIUtil.HasVisibleNotificationDot(button.Object));
        button.Unlock();
        m_game.Wait(1.1);
        Assert.Equal((true, false, ""), (button.IsActive, button.lockedSprite.IsActive, button.labelText));
    }

    [Theory]
    [InlineData(540, 430, 4)]
    [InlineData(540, 430, 14)]
    [InlineData(540, 430, 18)]
    [InlineData(540, 900, 18)]
    [InlineData(1200, 300, 10)]
    public void Buttons_stand_at_the_sides_apart_from_each_other_and_large_enough_for_a_thumb(float width, float height, int count)
    {
        Start(null);
        var names = Enumerable.Range(0, count).Select(i => "Button" + i).ToArray();
        var panel = MakePanel(string.Join(' ', names[..(count / 2)]), string.Join(' ', names[(count / 2)..]));
        // The page is moved by (3, 7), so a layout that takes the corner of the stage for the
        // corner of the page is found out.
        m_page.Place(new Vector2(0), new Vector2(width, height), new Vector2(3, 7));
        panel.Object.SetActive(true);
        m_game.Wait(1);
        var boxes = World.Current.FindAll<TestFeatureButton>().Select(button => button.Object.StageRect).ToList();
        Assert.Equal(count, boxes.Count);
        // Half a unit of slack on each side absorbs rounding in the positions.
        var page = SKRect.Inflate(m_page.StageRect, 0.5f, 0.5f);
        foreach (var (i, box) in boxes.Index())
        {
            Assert.True(page.Contains(box) && box.Width >= 44, $"{box} in {page}");
            Assert.Equal(i < count / 2, box.MidX < page.MidX);
            // Comparing with the later boxes alone covers each pair once and keeps a box from
            // being compared with itself.
            Assert.DoesNotContain(boxes.Skip(i + 1), box.IntersectsWith);
        }
    }

    [Fact]
    public void The_resource_button_shows_what_has_gathered_until_it_is_collected()
    {
        Start();
        UserManager.instance.ModifySavedStat(StatConstants.STAT_ASCEND, 1, GameMode.Default);
        // The wait lets the soft restart that follows the ascension run to its end before the
        // button is built.
        GameManager.instance.StartStep(GameManager.instance.SoftRestart(false));
        m_game.Wait(10);
        var button = Template.Build(nameof(GeneratedResourceButton), m_page).GetComponent<GeneratedResourceButton>()!;
        ResourceManager.instance.SetGeneratedResourceAmount("AscensionTier1", 1234);
        button.Refresh();
        Assert.Equal((true, "1,234"), (button.IsActive, button.labelText));
        // Collecting has to update the label by itself, as Refresh isn't called before the check.
        ResourceManager.instance.CollectGeneratedResource("AscensionTier1");
        Assert.Equal("0", button.labelText);

        // Without any resource types there is nothing to show, and Refresh must hide the button
        // instead of failing on the empty collections.
        ResourceManager.instance.generatedResourceTypes.Clear();
        ResourceManager.instance.resourceItemConfigsByType.Clear();
        button.Refresh();
        Assert.False(button.IsActive);
    }

    /// <summary>Whoever adds a button finds its place, its badge and its name, and it isn't hidden for want of a line in the config.</summary>
    [Fact]
    public void Every_button_has_a_place_a_badge_a_name_and_its_line_in_the_config()
    {
        // No config is set here, so the test sees the one that the game itself brings.
        Start();
        var panel = Template.Build(nameof(FeatureHUDButtonsPanel), m_page).GetComponent<FeatureHUDButtonsPanel>()!;
        var config = ConfigManager.instance.GetConfig<FeatureHUDButtonsPanelConfig>("config", "HUDButtonsConfig")!;
        var names = panel.left.Concat(panel.right).ToList();
        // Sorted lists are compared, so the order is free, but a name that is missing, superfluous
        // or listed twice on one side fails.
        Assert.Equal(names.Order(), config.buttonsConfig.Select(button => button.btnClassName).Order());
        Assert.All(names, name => Assert.True(Sprites.Exists(name) && LocalizationManager.instance.HasText("FeatureName_" + name), name));
    }

    void Start(string? config)
    {
        // This must come before the start. Null stands for a config that can't be found, which
        // differs from one that lists no buttons.
        m_game.Configs["HUDButtonsConfig"] = config;
        Start();
    }

    void Start()
    {
        m_game.Start();
        m_page = new("page");
    }

    FeatureHUDButtonsPanel MakePanel(string left, string right)
    {
        // An empty right side leaves a trailing space, and dropping empty entries keeps it from
        // becoming a nameless template.
        var buttons = $"{left} {right}".Split(' ', StringSplitOptions.RemoveEmptyEntries).Where(name => name != "NotBuiltYet")
            .Select(name => $"{name} @FeatureButton TestFeatureButton TestDot");
        // The template attributes take names separated by commas, while the tests write them with
        // spaces. A test should call this method once, as Dispose knows just the last set of
        // templates.
        m_templates = new([.. buttons, $"PageForTests \n  panel @FeatureHUDButtonsPanel left={left.Replace(' ', ',')} right={right.Replace(' ', ',')}"]);
        // The panel starts inactive, so the search must include inactive objects.
        return Template.Build("PageForTests", m_page).GetComponentInChildren<FeatureHUDButtonsPanel>(includeInactive: true)!;
    }
}

/// <summary>
/// All made-up buttons share this class, so looking one up by type is clear only when the panel has
/// a single one.
/// </summary>
public sealed class TestFeatureButton : BehaviouralStatesButton
{
    public override void Refresh() => ProcessCurrentState();

    public override void OnClick()
    {
    }
}

public sealed class TestDot : UINotificationDot
{
    /// <summary>
    /// With the condition fixed, whether the dot is visible depends on the button alone.
    /// </summary>
    protected override bool ShouldShowRedDot() => true;
}
