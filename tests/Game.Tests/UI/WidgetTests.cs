/*
 * Checks single widgets: what they show, how they change with time and what they leave behind. A
 * test puts its widget under m_screen, sets amounts through ResourceManager or an end time from
 * TimeManager, lets game time pass with m_game.Wait, and then reads labels, colours, widths or the
 * screen's children.
 */
using Bandwagon.Engine;
using SkiaSharp;
using Xunit;

namespace Quillfen.Tests;

public sealed class WidgetTests : IDisposable
{
    readonly HeadlessGame m_game = new HeadlessGame().Start();
    readonly SceneObject m_screen = new("screen");

    public void Dispose() => m_game.Dispose();

    [Fact]
    public void A_resource_rolls_to_its_new_amount_and_an_interrupted_count_goes_on_from_its_end()
    {
        SetPremium(100);
        var label = new SceneObject("label", m_screen).AddComponent<Text>();
        var item = m_screen.AddComponent<ResourceGridItem>(i => (i.label, i.tweenAmount, i.amountIncrementColor) = (label, true, SKColors.Lime));
        item.Populate("Premium");
        Assert.Equal("100", label.Value);

        SetPremium(200);
        item.RefreshAmount();
        m_game.Wait(0.5);
        // The roll takes one second, so after half of it the label is midway between 100 and 200.
        Assert.Equal(("150", SKColors.Lime), (label.Value, label.Color));
        SetPremium(300);
        item.RefreshAmount();
        m_game.Wait(0.5);
        // The second count starts from 200, where the interrupted one was to end: midway to 300 is
        // 250. Starting from the 150 on display would give 225.
        Assert.Equal("250", label.Value);
        m_game.Wait(0.6);
        // 1.1 seconds have passed since the last refresh, so the roll is over and the colour is
        // back to white.
        Assert.Equal(("300", SKColors.White), (label.Value, label.Color));
    }

    [Theory]
    [InlineData(99, false)]
    [InlineData(100, true)]
    public void A_price_tells_by_its_colour_whether_it_can_be_paid(int premium, bool enough)
    {
        SetPremium(premium);
        var item = Template.Build("CostGridItem", m_screen).GetComponent<CostGridItem>()!;
        // The 2 multiplies the price: 50 twice is 100, which a purse of 99 just misses and one of
        // 100 just meets.
        item.Populate(new CostConfig { type = CostType.Resource, parameters = new() { ["resourceType"] = "Premium", ["resourceAmount"] = "50" } }, 2);
        Assert.Equal(("100", enough ? item.enoughColor : item.notEnoughColor), (item.labelText, item.labelColor));
    }

    [Fact]
    public void A_timer_counts_down_and_leaves_nothing_behind()
    {
        var ended = 0;
        var timer = Template.Build("UiTimer", m_screen).GetComponent<UiTimer>()!;
        timer.Initialize(65, () => ended++, default);
        m_game.Wait(4.5);
        Assert.Contains(timer._label!.Value, new[] { "1m 1s", "1m" }); // Seconds may turn in between.
        // Together 65.5 seconds, just past the 65 asked for. The callback has run once and the
        // timer has left the screen's children.
        m_game.Wait(61);
        Assert.Equal((1, 0), (ended, m_screen.Children.Count));
    }

    [Fact]
    public void A_countdown_never_gets_narrower_and_is_gone_at_its_end()
    {
        var (timer, overs) = (Template.Build("Countdown", m_screen).GetComponent<Countdown>()!, 0);
        timer.onOver.Add(() => overs++);
        timer.end = TimeManager.instance.serverTime + 62;
        var widest = 0f;
        for (var second = 0; second < 61; second++)
        {
            // The text gets shorter on the way, from minutes with seconds to a single digit, but
            // the width may only stay or grow.
            m_game.Wait(1);
            Assert.True(timer.Object.Width >= widest, $"{timer.timeText.Value} is narrower than what was there before.");
            widest = timer.Object.Width;
        }
        // 61 of the 62 seconds are gone, so the last one is still on show and nobody has been told
        // of the end.
        Assert.Equal(("1s", true, 0), (timer.timeText.Value.ToLowerInvariant(), timer.IsActive, overs));
        m_game.Wait(2);
        Assert.Equal((false, 1), (timer.IsActive, overs));

        // A new end is all it takes to bring the widget back after it has hidden itself.
        timer.end = TimeManager.instance.serverTime + 5;
        Assert.True(timer.IsActive);
    }

    [Fact]
    public void An_amount_follows_the_purse_from_the_moment_that_it_shows()
    {
        SetPremium(7);
        var pill = Template.Build("GoldPill", m_screen).GetComponent<ResourceGridItem>()!;
        // Shows the purse without a call of Populate, and below it follows a change without
        // RefreshAmount.
        Assert.Equal("7", pill.labelText);
        ResourceManager.instance.ModifyResource(ResourceType.PREMIUM, 5);
        m_game.Wait(1);
        Assert.Equal("12", pill.labelText);
    }

    [Fact]
    public void A_flying_text_rises_fades_and_returns_to_the_pool()
    {
        var first = UIFlyUp.CreateAndAttachBonus("+$5", m_screen, SKColors.White, 0.2f, default)!;
        var second = UIFlyUp.CreateAndAttachBonus("+3", m_screen, SKColors.White, 0.2f, default, "gold")!;
        Assert.Equal([first.Object, second.Object], m_screen.Children);
        // Only the text that was given "gold" shows an icon.
        Assert.Equal((false, true), (first.icon!.Object.ActiveSelf, second.icon!.Object.ActiveSelf));
        // The text waits 0.2 first, so this moment is halfway through the animation: half the rise
        // and half the opacity.
        m_game.Wait(0.2 + first.animationTime / 2);
        Assert.Equal(first.delta.Y / 2, first.containerTransform!.Position.Y, 5f);
        Assert.Equal(0.5f, first.alphaCanvasGroup!.Alpha, 0.1f);
        m_game.Wait(1);
        Assert.Empty(m_screen.Children);
        Assert.Same(first, UIFlyUp.CreateAndAttachBonus("again", m_screen, SKColors.White, 0, default));
        // A text from the pool must start afresh, or it would appear risen and faded as its last
        // use left it.
        Assert.Equal((0, 1), (first.containerTransform.Position.Y, first.alphaCanvasGroup.Alpha));
    }

    [Fact]
    public void A_finger_that_slides_off_lets_go()
    {
        var heard = new List<string>();
        var trigger = new SceneObject("hold", m_screen).Place(new(0.5f), new(100)).AddComponent<PressEventTrigger>();
        trigger.onButtonPress.Add(() => heard.Add("press"));
        trigger.onButtonRelease.Add(() => heard.Add("release"));
        m_game.PointerMove(new(270, 480)); // hovering alone is no press
        m_game.PointerMove(new(20, 480));
        m_game.PointerDown(new(270, 480));
        m_game.PointerMove(new(20, 480));
        // The release comes while the finger is still down, as soon as it leaves the 100 wide
        // trigger; lifting it outside must not send a second one.
        Assert.Equal(["press", "release"], heard);
        m_game.PointerUp(new(20, 480));
        Assert.Equal(["press", "release"], heard);
    }

    /// <summary>
    /// Replaces the amount instead of adding to it, so a test knows what the purse holds.
    /// </summary>
    static void SetPremium(int amount) => ResourceManager.instance.SetResource("Premium", amount, GameMode.Default);
}
