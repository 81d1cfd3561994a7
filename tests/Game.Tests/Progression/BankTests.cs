/*
 * Follows the offshore account through deposits, its limit, the weekly reset and its sale through
 * the store. The constructor sets the bank config before the game starts, and the tests then move
 * the game's clock and restart it to see what lasts. The account's balance and its open or closed
 * state are separate: a sale empties and closes it, a new week empties and opens it. A second
 * account without a limit shows what differs then.
 */
using Bandwagon.Engine;
using Xunit;

namespace Quillfen.Tests;

/// <summary>An offshore account for 100 gold at most, whose week ends on Monday at ten. It is Monday, 1 March 2027.</summary>
public sealed class BankTests : IDisposable
{
    const string Account = BankAccountNames.BANKED_PREMIUM;

    readonly HeadlessGame m_game = new();

    public BankTests()
    {
        m_game.Configs["banks"] = Config(1);
        m_game.Start();
    }

    static BankManager bank => BankManager.instance;

    static BigInteger balance => bank.GetBankAccountAmount(Account);

    public void Dispose() => m_game.Dispose();

    /// <summary>
    /// Days count from Sunday as 0, and 7 and -1 both come out as Sunday too. At ten sharp the week
    /// is over already, so the second row gets the Monday after.
    /// </summary>
    [Theory]
    [InlineData(1, "03-01 09:59:59", "03-01 10:00:00")]
    [InlineData(1, "03-01 10:00:00", "03-08 10:00:00")]
    [InlineData(1, "03-07 23:00:00", "03-08 10:00:00")]
    [InlineData(6, "03-01 09:00:00", "03-06 10:00:00")]
    [InlineData(0, "03-01 09:00:00", "03-07 10:00:00")]
    [InlineData(7, "03-01 09:00:00", "03-07 10:00:00")]
    [InlineData(-1, "03-01 09:00:00", "03-07 10:00:00")]
    public void The_week_ends_the_next_time_that_its_day_and_hour_come(int day, string now, string reset)
    {
        bank.config!.accounts[0].dayOfTheWeekToReset = day;
        // Parse turns a time with a Z into local time, and ToUniversalTime turns it back, so the
        // machine's time zone has no effect.
        m_game.Now = DateTime.Parse("2027-" + now + "Z").ToUniversalTime();
        // The game works with the time it last read, so it must read the new one before the reset
        // is worked out.
        GameTime.ReadUtc();
        bank.OffshoreSetResetTime();
        var end = TimeUtil.GetUnixDateTime().AddSeconds(UserManager.instance.GetTimer("reset_offshore_account", 0, GameMode.Default));
        Assert.Equal("2027-" + reset, end.ToString("yyyy-MM-dd HH:mm:ss"));
    }

    [Fact]
    public void Offices_films_and_missions_fill_it_to_its_limit()
    {
        CandidateManager.instance.onFirstTimeProgressLevelCallbacks.Raise(3);
        Assert.Equal(5, balance);
        AdManager.OnAdViewSuccess.Raise(AdType.Stackable);
        Assert.Equal(7, balance);
        // With one ascension on record, the same film pays by the deposit for ascended players, 4
        // in place of 2: 7 + 4 = 11.
        UserManager.instance.ModifySavedStat(StatConstants.STAT_ASCEND, 1, GameMode.Default);
        AdManager.OnAdViewSuccess.Raise(AdType.Stackable);
        Assert.Equal(11, balance);
        // 11 + 90 is 101, one more than fits. The deposit still succeeds, the balance stops at
        // 100, and the statistic counts the full 101.
        Assert.True(bank.ProcessDeposit(Account, 90));
        Assert.Equal((100, 1f), (balance, bank.GetNomalizedProgress(Account)));
        Assert.Equal(101, UserManager.instance.GetSavedStatAllValue(StatConstants.STAT_OFFSHORE_EARNED, GameMode.Default));

        // While the offshore account is closed, even the other account takes no deposits, but
        // withdrawals still work.
        bank.ActiveOffshore(false);
        Assert.False(bank.ProcessDeposit("savings", 1));
        Assert.True(bank.ProcessWithdrawal(Account, 30));
        // An amount of null takes all that is left, here 70. The next such call finds nothing and
        // returns false.
        Assert.True(bank.ProcessWithdrawal(Account, null));
        Assert.False(bank.ProcessWithdrawal(Account, null));
        Assert.Equal((0, 100), (balance, m_game.Amount("Premium")));

        bank.ActiveOffshore(true);
        Assert.True(bank.ProcessDeposit("savings", new BigInteger("1e40")));
        // An account without a limit has no progress to show, so it stays at 0 however much is in
        // it.
        Assert.Equal((new BigInteger("1e40"), 0f), (bank.GetBankAccountAmount("savings"), bank.GetNomalizedProgress("savings")));
    }

    [Fact]
    public void A_new_week_begins_empty_and_open_once()
    {
        bank.ProcessDeposit(Account, 60);
        bank.ActiveOffshore(false);
        // Six days lead to Sunday, a day short of the reset, so the balance stays and the account
        // remains closed.
        m_game.Away(6 * 86400);
        Assert.Equal((60, false), (balance, bank.OffshoreIsActive));
        // Here the clock jumps while the game runs, so the reset must come from a frame and not
        // from a start.
        m_game.Now += TimeSpan.FromDays(1);
        m_game.Wait(1);
        Assert.InRange(bank.TimeUnitlNextOffshoreAccountReset(), 6 * 86400, 7 * 86400);
        Assert.Equal((0, true), (balance, bank.OffshoreIsActive));
        bank.ProcessDeposit(Account, 5);
        // Coming back within the same week must not reset the account a second time.
        m_game.Away(3600);
        Assert.Equal(5, balance);
    }

    /// <summary>How the store is answered, and what there is then: in the account, in the purse, and whether the week goes on.</summary>
    [Theory]
    [InlineData("cancelButton", 80, 0, true)]
    [InlineData("failButton", 80, 0, true)]
    [InlineData("storeBuyButton", 0, 80, false)]
    public void Who_buys_it_gets_all_of_it(string answer, int left, int gold, bool isOpen)
    {
        bank.ProcessDeposit(Account, 80);
        Open();
        m_game.Answer("purchaseButton");
        m_game.Wait(1);
        m_game.Answer("acceptButton");
        m_game.Wait(1);
        m_game.Tap("StoreSheet/" + answer);
        m_game.Wait(2);
        Assert.Equal((left, gold, isOpen, isOpen), (balance, m_game.Amount("Premium"), bank.OffshoreIsActive, m_game.Dialogs.Contains("OffshoreAccountDialog")));
        // The same again from disk: neither the sale nor its refusal may depend on what was only
        // in memory.
        m_game.Kill().Start();
        Assert.Equal((left, gold, isOpen), (balance, m_game.Amount("Premium"), bank.OffshoreIsActive));
        Assert.Empty(m_game.Errors);
    }

    /// <summary>The program ended between the payment and the gold, and began again after so many days.</summary>
    [Theory]
    [InlineData(0, false)]
    [InlineData(7, true)]
    public void Who_paid_for_it_gets_it_even_if_its_week_is_over(int days, bool isOpen)
    {
        bank.ProcessDeposit(Account, 80);
        m_game.Save();
        // Writes a paid purchase into the store's file by hand, as if the game had ended before
        // handing over the gold. The flush has to come before the kill, or the line might not be
        // on disk.
        new SafeFile(DataFolder.File("store"), _ => true).Write($"t1 {IAPManager.GetFullBundleName(Account)}\n");
        SafeFile.FlushAll();
        m_game.Kill();
        m_game.Now += TimeSpan.FromDays(days);
        m_game.Start().Wait(3);
        // The purchase must be delivered before the reset empties the account. After 0 days it is
        // then sold and closed, after 7 the new week has opened it again.
        bank.TryReset();
        Assert.Equal((0, 80, isOpen), (balance, m_game.Amount("Premium"), bank.OffshoreIsActive));
    }

    [Fact]
    public void Nobody_pays_for_what_the_new_week_has_taken()
    {
        bank.ProcessDeposit(Account, 80);
        Open();
        m_game.Answer("purchaseButton");
        // The week ends while the question is open. Accepting must look at the account again and
        // not bring up the store.
        m_game.Now += TimeSpan.FromDays(7);
        m_game.Answer("acceptButton");
        m_game.Wait(1);
        Assert.True(StoreSheet.instance == null);
        Assert.Equal((0, "0 / 100"), (balance, m_game.Dialog<OffshoreAccountDialog>().progressBar.Label!.Value));
        // Nothing is left to buy, and the config asks for at least 20.
        Assert.False(m_game.Dialog<OffshoreAccountDialog>().purchaseButton.Interactable);
    }

    void Open()
    {
        DialogManager.instance.StackDialog<OffshoreAccountDialog>()!.Populate(bank.GetBankAccountConfig(Account));
        m_game.Wait(1);
    }

    /// <summary>
    /// With two dollar signs, single braces are plain JSON and only the doubled ones around day are
    /// filled in. Of resetHour only the time of day counts, not its date.
    /// </summary>
    static string Config(int day) => $$"""
        {
          "accounts": [
            {
              "name": "banked_premium", "resourceType": "Premium", "limit": "100", "gameMode": "Default", "dayOfTheWeekToReset": {{day}}, "minAmountGoldToPurchase": 20,
              "resetHour": "2020-05-05T10:00:00Z", "iapBundleName": "banked_premium",
              "deposits": [{ "type": "FirstTimeProgressLevel", "amount": "5" }, { "type": "AdViewSuccess", "amount": "2" }, { "type": "AscensionAdViewSuccess", "amount": "4" }]
            },
            { "name": "savings", "resourceType": "Points" }
          ]
        }
        """;
}
