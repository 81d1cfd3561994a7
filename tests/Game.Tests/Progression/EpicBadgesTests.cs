/*
 * Gives the player medals, lets the game turn them into badges and reads the badge page. The table
 * covers an empty track, one partly lit and one that is full.
 */
using Bandwagon.Engine;
using Xunit;

namespace Quillfen.Tests;

public sealed class EpicBadgesTests : IDisposable
{
    readonly HeadlessGame m_game = new HeadlessGame().Start();

    public void Dispose() => m_game.Dispose();

    /// <summary>Medals, badges on the track that glow, the icon in the middle and how full the bar is.</summary>
    [Theory]
    [InlineData(0, 0, "epic_badge_milestone_icon_1", 0)]
    [InlineData(40, 3, "epic_badge_milestone_icon_4", 80)]
    [InlineData(1000, 10, "epic_badge_milestone_icon_10", 100)]
    public void Medals_light_up_the_track(int medals, int reached, string icon, float percent)
    {
        if (medals > 0)
            m_game.Give(ResourceType.EPIC, medals);
        // The badges are granted while the game runs, so it needs this time before the page opens.
        m_game.Wait(1.1);
        var dialog = DialogHelper.Open<EpicBadgesDialog>(dialog => dialog.Populate("test"))!;
        m_game.Wait(1);
        // The icon is that of the next badge, number 4 after 3 reached, and stays at 10 when none
        // is left.
        Assert.Equal((icon, percent), (dialog.milestone.iconSprite, dialog.milestone.progressBar.Value));
        Assert.Equal(reached, dialog.progressLayout.Cells<EpicBadgesProgressGridItem>().Count(badge => badge.glow.IsActive));
        Assert.Equal(reached > 0, m_game.Amount("EpicBadge") > 0);
        Assert.Empty(m_game.Errors);
    }
}
