using Bandwagon.Engine;
using Xunit;

namespace Quillfen.Tests;

/// <summary>Packs of time warps, which are sold and used in events.</summary>
public sealed class TimeWarpPackTests : IDisposable
{
    readonly SmallShop m_shop = new(
        ("investment_speed_boost", """{ "timeWarpPacks": [{ "name": "nap", "period": 600, "amount": 1, "maxPurchaseAmount": 2 }] }"""),
        ("pack_shop", """
            { "nonGroupedItems": [{ "name": "nap", "purchaseType": "Resource", "resourceType": "Premium", "resourceCost": "10",
              "rewards": [{ "type": "TimeWarpPack", "parameters": { "string": "nap" } }] }] }
            """),
        ("spells", AssetFiles.ReadText("data/config/spells.json")!));

    readonly TimeWarpPackButton m_button;

    public TimeWarpPackTests()
    {
        LiveEvent.EnterFair(m_shop.game, fair =>
            (fair.resources, fair.items, fair.shop, fair.iap, fair.investmentSpeedBoost) = ("resources", "items", "pack_shop", "iap", "investment_speed_boost"));
        m_shop.Hold(100);
        m_button = Template.Get("TimeWarpPackButton").Build<TimeWarpPackButton>();
        m_button.Populate(InvestmentSpeedBoostManager.instance.GetTimeWarpPack("nap")!);
    }

    public void Dispose() => m_shop.Dispose();

    [Fact]
    public void One_purchase_leads_to_the_next_until_the_player_has_to_use_them()
    {
        m_button.OnClick();
        Assert.True(m_shop.Answer(true));
        Assert.True(m_shop.Answer(true));
        Assert.Equal(("2", "80"), (m_button._amountLabel.Value, m_shop.Purse.Split(' ')[0]));
        Assert.Equal([nameof(FancyAlertDialog)], m_shop.game.Dialogs); // That's all for now.
        m_shop.game.CloseDialogs();

        foreach (var (left, canBuy) in new[] { ("1", false), ("0", true) })
        {
            m_button.OnClick();
            Assert.True(m_shop.Answer(true));
            Assert.Equal((left, canBuy), (m_button._amountLabel.Value, m_button._button.Object.ActiveSelf));
            m_shop.game.CloseDialogs();
        }
        m_button.OnClick();
        Assert.True(m_shop.Answer(false));
        Assert.Equal(("0", "80", 0), (m_button._amountLabel.Value, m_shop.Purse.Split(' ')[0], m_shop.game.Dialogs.Length));
        Assert.Empty(m_shop.game.Errors);
    }

    /// <summary>Nobody pays for an hourglass, or turns it over, without having read that it brings nothing yet.</summary>
    [Fact]
    public void Each_question_tells_what_a_warp_pays_now_and_when_it_would_pay_more()
    {
        string Ask()
        {
            m_button.OnClick();
            return m_shop.game.Dialog<FancyConfirmDialog>().messageText.Value;
        }
        Assert.Contains("$0", Ask());
        Assert.True(m_shop.Answer(true));
        m_shop.game.CloseDialogs();

        m_shop.game.Set("investment_default_1", 400);
        m_shop.game.SetLevel(5);
        m_shop.game.Wait(1);
        m_shop.game.CloseDialogs();
        string Pay() => "$" + BigIntegerUtil.Abbreviate(IdleManager.instance.CalculateTimeWarpPoints(600));
        var (before, question) = (Pay(), Ask());
        Assert.Contains(before, question);
        Assert.Contains("Joint Rally: +79%", question);
        m_shop.game.CloseDialogs();
        Assert.True(SpellManager.instance.CastSpell("default_2", 1, 0));
        m_shop.game.Wait(0.1);
        question = Ask();
        Assert.Contains("That's the moment", question);
        Assert.Contains(Pay(), question);
        Assert.NotEqual(before, Pay());
    }

    [Fact]
    public void A_pack_that_nobody_sells_has_no_button()
    {
        m_button.Populate(new() { name = "coma" });
        Assert.False(m_button.Object.ActiveSelf);
    }
}
