/*
 * Carries out the rewards that concern the player's banks: paying out banked prestige, putting an
 * amount into an account and emptying one. Apply hands the work to RetirementManager or
 * BankManager and answers whether it succeeded, while Icon, Words and Summary only read what is to
 * be shown. Both account rewards find their account through the parameter "name", which has to be
 * a text: a number written there counts as no name.
 */
namespace Quillfen;

/// <summary>The following that a retirement would bring, without retiring.</summary>
sealed class BankedPrestigeReward : RewardKind
{
    public override bool opensOnce => true;

    public override bool Apply(RewardConfig reward, RewardCall call) => RetirementManager.instance.ApplyBankedPrestige();

    public override string Icon(RewardConfig reward) => SpriteManager.instance.GetResourceIcon(ResourceType.PRESTIGE);

    public override string Summary(RewardConfig reward) => "BankedPrestige " + RetirementManager.instance.prestigeInBank;
}

/// <summary>Something for one of the accounts that the player can open later.</summary>
sealed class BankAccountDepositReward : RewardKind
{
    public override bool opensOnce => true;

    public override bool Apply(RewardConfig reward, RewardCall call)
    {
        // Amount gives null for a missing or unreadable value. The checks below turn that away
        // together with zero and negative amounts, so ProcessDeposit only gets a name that isn't
        // empty and an amount above zero.
        var (account, amount) = (reward.parameters.Text("name"), reward.parameters.Amount("amount"));
        if (string.IsNullOrEmpty(account))
            Log.Warning("Invalid bank account name.");
        else if (amount is not { } deposit || deposit <= 0)
            Log.Warning("Invalid deposit amount " + (amount?.ToString() ?? "null"));
        else
            return BankManager.instance.ProcessDeposit(account, deposit);
        return false;
    }

    public override string Icon(RewardConfig reward) => SpriteManager.instance.GetBankAccountIcon(reward.parameters.Text("name") ?? "");

    public override Dictionary<string, string> Words(RewardConfig reward) => new()
    {
        ["account"] = texts.GetBankAccountName(reward.parameters.Text("name") ?? ""),
        ["amount"] = Abbreviated(reward.parameters.Amount("amount")),
    };

    public override string Summary(RewardConfig reward) => $"DepositBankAccount {reward.parameters.Text("name")} {reward.parameters.Amount("amount")}";
}

/// <summary>All that an account holds.</summary>
sealed class BankAccountWithdrawalReward : RewardKind
{
    public override bool opensOnce => true;

    public override bool Apply(RewardConfig reward, RewardCall call)
    {
        if (reward.parameters.Text("name") is not { Length: > 0 } account)
        {
            Log.Warning("Invalid bank account name.");
            return false;
        }
        var bank = BankManager.instance;
        // The withdrawal comes first: if it is refused, the offshore account keeps its state and
        // the reward counts as not given.
        if (!bank.ProcessWithdrawal(account, null))
            return false;
        if (account == bank.GetOffshoreAccountName())
            bank.ActiveOffshore(false); // Bought out, it rests until its week is over, also when the purchase arrives late.
        return true;
    }

    public override string Icon(RewardConfig reward) => SpriteManager.instance.GetBankAccountIcon(reward.parameters.Text("name") ?? "");

    public override Dictionary<string, string> Words(RewardConfig reward)
    {
        var account = BankManager.instance.GetBankAccountConfig(reward.parameters.Text("name") ?? "");
        // The reward itself names no amount, so the text shows the balance at the moment of
        // asking. Only a balance above 1 asks for the other form of the resource's name; 0 and 1
        // share one. An unknown account leaves the resource type empty.
        var balance = BankManager.instance.GetBankAccountAmount(account);
        return new() { ["amount"] = Abbreviated(balance), ["resource"] = texts.GetResourceName(account?.resourceType ?? "", balance > 1) };
    }

    public override string Summary(RewardConfig reward) => "WithdrawBankAccount " + reward.parameters.Text("name");
}
