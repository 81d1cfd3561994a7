using Bandwagon.Engine;
using Quillfen;
using BigInteger = Quillfen.BigInteger;

namespace Bandwagon.Drive;

/// <summary>
/// What the player has: resources, items and lobbies alike, by their names in the configs ("Points", "CampaignButton", "investment_default_1"),
/// clothes ("big_tent_head"; "costumes" is a box of them), and the small marks of the profile.
/// </summary>
public partial class HeadlessGame
{
    private static UserModel User => UserManager.instance.GetUser(GameMode.None) ?? throw new InvalidOperationException("There is no player yet.");

    /// <summary>Buys units of a lobby, for the price that the player has to pay.</summary>
    public void Buy(string lobby, int amount = 1)
    {
        SessionManager.instance.Touch();
        if (InvestmentManager.instance.PurchaseInvestment(lobby, amount))
            return;
        var price = InvestmentManager.instance.GetInvestmentPurchaseCost(lobby, amount);
        throw new InvalidOperationException($"{amount} {lobby} can't be bought for {price}. There is {Amount(ResourceType.POINTS)}.");
    }

    /// <summary>How much or how many the player has.</summary>
    public BigInteger Amount(string goods)
    {
        if (IsResource(goods))
            return ResourceManager.instance.GetResourceAmount(goods);
        if (IsLobby(goods))
            return InvestmentManager.instance.GetInvestmentAmount(goods);
        if (FindClothes(goods) is not null)
            return GearSystemManager.instance.GetGearItemAmount(goods);
        return FindItem(goods) is { } item ? ItemManager.instance.GetItemCount(item) : throw Unknown(goods);
    }

    /// <summary>Gives it as a reward would.</summary>
    public void Give(string goods, BigInteger amount)
    {
        SessionManager.instance.Touch();
        if (IsResource(goods))
            ResourceManager.instance.ModifyResource(goods, amount);
        else if (FindClothes(goods) is { } clothes)
            RewardHelper.RandomGearItemObtained([.. Enumerable.Repeat(clothes, BigInteger.ToInt32(amount))], "");
        else if (GearSystemManager.instance.gearContent?.gearBoxes.Exists(box => box.name == goods) == true)
            RewardHelper.ApplyReward(new() { type = RewardType.GearBox, parameters = new() { ["boxName"] = goods, ["int"] = BigInteger.ToInt32(amount) } }, 1, 0, true, null);
        else
            Set(goods, Amount(goods) + amount);
    }

    /// <summary>Gives an amount such as "1e30".</summary>
    public void Give(string goods, string amount) => Give(goods, new BigInteger(amount));

    /// <summary>Makes the player have just so much.</summary>
    public void Set(string goods, BigInteger amount)
    {
        SessionManager.instance.Touch();
        if (IsResource(goods))
            ResourceManager.instance.SetResource(goods, amount, GameMode.None);
        else if (IsLobby(goods))
            SetLobby(goods, BigInteger.ToInt32(amount));
        else if (!ItemManager.instance.SetItemCount(FindItem(goods) ?? throw Unknown(goods), BigInteger.ToInt32(amount), applyEffect: true))
            throw new InvalidOperationException($"The player can't have {amount} {goods}.");
    }

    public void Set(string goods, string amount) => Set(goods, new BigInteger(amount));

    /// <summary>The candidate's level.</summary>
    public void SetLevel(int level)
    {
        SessionManager.instance.Touch();
        (User.selectedCandidate ??= new()).level = level;
        var won = UserManager.instance.GetSavedStat(StatConstants.STAT_CANDIDATE_ELECTED, createIfEmpty: true, GameMode.None)!;
        (won.game, won.life, won.all) = (level, Max(won.life), Max(won.all));
        (won.lifeMax, won.allMax) = (Max(won.lifeMax), Max(won.allMax));
        if (CandidateDialog.instance != null && CandidateDialog.instance.populated)
            CandidateDialog.instance.StartStep(CandidateDialog.instance.RePopulate());

        BigInteger Max(BigInteger known) => known > level ? known : level;
    }

    /// <summary>The candidate's side: "liberal" or "conservative".</summary>
    public void SetAlignment(string alignment) => (User.selectedCandidate ??= new()).alignment = alignment;

    public void SetFlag(string name, bool on = true) => UserManager.instance.SetFlag(name, on, GameMode.None);

    public void SetCounter(string name, int value) => UserManager.instance.SetCounter(name, value, GameMode.None);

    public void SetTag(string name, string value) => UserManager.instance.SetTag(name, value, GameMode.None);

    /// <summary>Sets a timer to a moment so many seconds from now; a negative number is one that has passed.</summary>
    public void SetTimer(string name, int fromNow) => UserManager.instance.SetTimer(name, TimeManager.instance.serverTime + fromNow, GameMode.None);

    /// <summary>Writes the profile, and waits until it is on the disk.</summary>
    public void Save()
    {
        SessionManager.instance.SaveUserImmediately(() => { }, forceSave: false, forceUpdate: false);
        SafeFile.FlushAll();
    }

    private static bool IsResource(string name) => ResourceManager.instance.GetResourceItemConfig(name) != null;

    private static bool IsLobby(string name) => InvestmentManager.instance.investmentConfigsByName.ContainsKey(name);

    private static GearComponent? FindClothes(string name) => GearSystemManager.instance.Items?.FirstOrDefault(item => item.name == name);

    private static ItemConfig? FindItem(string name) => ItemManager.instance.GetItemConfigs()?.Find(item => item.name == name);

    /// <summary>Without a price, but in all else as if they were bought.</summary>
    private static void SetLobby(string lobby, int amount)
    {
        var lobbies = InvestmentManager.instance;
        var more = amount - lobbies.GetInvestmentAmount(lobby);
        lobbies.SetInvestmentAmount(lobby, amount);
        if (more > 0)
        {
            UserManager.instance.ModifySavedStat(StatConstants.PRE_INVESTMENT_COUNT + "all", more, GameMode.None);
            UserManager.instance.ModifySavedStat(StatConstants.PRE_INVESTMENT_COUNT + lobby, more, GameMode.None);
        }
        lobbies.GetCostStat(lobby)?.OnInvestmentPurchased();
        lobbies.investmentPurchasedCallbacks.Raise(lobbies.investmentConfigsByName[lobby], Math.Max(more, 0));
    }

    private static ArgumentException Unknown(string goods)
    {
        string[] names =
        [
            .. ResourceManager.instance.resourceItemConfigs.Select(resource => resource.type),
            .. ItemManager.instance.GetItemConfigs()?.Select(item => item.name) ?? [],
            .. InvestmentManager.instance.investmentConfigsByName.Keys,
            .. GearSystemManager.instance.Items?.Select(item => item.name) ?? [],
        ];
        var similar = names.Where(name => name.Contains(goods, StringComparison.OrdinalIgnoreCase)).ToArray();
        return new($"There is no {goods}, only: {string.Join(", ", similar.Length > 0 ? similar : names)}.");
    }
}
