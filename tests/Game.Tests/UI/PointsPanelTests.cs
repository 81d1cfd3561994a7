using System.Numerics;
using Bandwagon.Engine;
using Xunit;

namespace Quillfen.Tests;

public sealed class PointsPanelTests : IDisposable
{
    readonly HeadlessGame m_game = new HeadlessGame().Start();
    readonly PointsPanel m_panel = PointsPanel.instance;

    public void Dispose() => m_game.Dispose();

    [Fact]
    public void The_money_rolls_to_its_new_amount()
    {
        SetPoints(0);
        m_game.Wait(2);
        Assert.Equal("$0", m_panel.pointsLabel.Value);
        SetPoints(1_284_000);
        m_game.Wait(0.1);
        Assert.InRange(int.Parse(m_panel.pointsLabel.Value[1..].Replace(",", "")), 100_000, 999_999);
        m_game.Wait(3);
        Assert.Equal("$1.284M", m_panel.pointsLabel.Value);
    }

    [Fact]
    public void Each_press_of_the_buy_button_takes_the_next_amount()
    {
        var shown = new List<string>();
        for (var i = 0; i < 7; i++)
        {
            m_game.Wait(0.05);
            shown.Add(m_panel.buyAmountLabel.Value);
            m_panel.buyAmountContainer.GetComponent<Button>()!.Click();
        }
        Assert.Equal(["BUY x1", "BUY x10", "BUY x25", "BUY x100", "BUY TO RANK UP", "BUY MAX", "BUY x1"], shown);
    }

    /// <summary>All lobbies turn grey for whoever has only tried what the button does.</summary>
    [Theory]
    [InlineData(3, 100, true)]
    [InlineData(3, 1, false)] // Too little for one, too.
    [InlineData(0, 1, false)]
    public void Whoever_cannot_pay_a_hundred_hears_how_to_hire_one(int presses, int money, bool isTold)
    {
        for (; presses > 0; presses--)
            ResourceManager.instance.ChangeBuyAmount();
        SetPoints(money);
        m_game.Wait(0.5);
        var button = m_game.Find("InvestmentGridItem/buyButton")!.StageRect;
        m_game.Tap(new Vector2(button.MidX, button.MidY));
        m_game.Wait(0.5);
        Assert.Equal(isTold, World.Current.FindAll<ToolTipWindow>().Any(window => window.GetComponent<Group>()!.Alpha > 0));
    }

    [Theory]
    [InlineData(false, false)]
    [InlineData(false, true)]
    [InlineData(true, false)]
    public void Each_page_chooses_what_the_bar_shows(bool showPremiumContainer, bool showMaxBuyButton)
    {
        var page = DialogGrid.instance.GetSelectedDialog()!;
        (page.showPremiumContainer, page.showMaxBuyButton) = (showPremiumContainer, showMaxBuyButton);
        m_game.Wait(0.1);
        Assert.Equal((showPremiumContainer, showMaxBuyButton), (m_panel.premiumContainer.IsActive, m_panel.buyAmountContainer.IsActive));
        m_panel.ToggleBuyAmount(false);
        ResourceManager.instance.ModifyResource(ResourceType.PREMIUM, 5); // new gold shows everywhere
        m_game.Wait(0.1);
        Assert.Equal((true, false), (m_panel.premiumContainer.IsActive, m_panel.buyAmountContainer.IsActive));
    }

    [Fact]
    public void New_gold_takes_the_room_of_its_neighbours_for_two_seconds()
    {
        GameplayStatManager.instance.ModifyGameplayStatBase(StatConstants.STAT_STAFFERS, 14);
        m_game.Wait(0.1);
        Assert.Equal((false, true), Neighbours()); // Among the lobbies nobody asks for staffers.
        m_game.ShowPage("Upgrades");
        DialogGrid.instance.GetSelectedDialog()!.showMaxBuyButton = true;
        m_game.Wait(0.1);
        Assert.Equal((true, true), Neighbours());
        ResourceManager.instance.ModifyResource(ResourceType.PREMIUM, 5);
        m_game.Wait(1);
        Assert.Equal((false, false), Neighbours());
        ResourceManager.instance.ModifyResource(ResourceType.PREMIUM, 5); // adds nothing to the show
        m_game.Wait(1.1);
        Assert.Equal((true, true), Neighbours());

        ResourceManager.instance.ModifyResource(ResourceType.PREMIUM, 5);
        m_game.Wait(0.5);
        m_panel.Object.SetActive(false);
        m_panel.Object.SetActive(true);
        m_game.Wait(0.1);
        Assert.Equal((true, true), Neighbours());
    }

    [Fact]
    public void A_list_of_resources_shows_each_once()
    {
        using var log = new LogCapture();
        var panel = Template.Build("ResourcesPanel").GetComponent<ResourcesPanel>()!;
        panel.Populate(["Points", "Premium", "Points"]);
        panel.AddResourceType("Epic");
        panel.RemoveResourceType("Premium");
        Assert.Equal(["Points", "Epic"], panel.gridLayout!.Children.Select(cell => cell.GetComponent<ResourceGridItem>()!.resourceType));
        Assert.Equal(["Warning: Duplicate resource type Points"], log.Lines);
    }

    static void SetPoints(int amount) => ResourceManager.instance.SetResource(ResourceType.POINTS, amount, GameMode.Default);

    (bool Staffers, bool BuyAmount) Neighbours() => (m_panel.staffersContainer.IsActive, m_panel.buyAmountContainer.IsActive);
}
