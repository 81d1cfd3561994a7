/*
 * Adds the commands give, own, set and save to the engine's command table. Each handler first
 * checks its word count with Expect, then works through the same managers as the game, so these
 * must be ready before a command is used. Wrong input ends in an exception, not in a message of
 * its own.
 */
using System.Globalization;

namespace Quillfen;

/// <summary>Bring the game into a state that one wants to look at; for the driver and tests.</summary>
public static class GameCommands
{
    public static void Register()
    {
        Commands.Add("give", "RESOURCE AMOUNT      adds to what the player has: give Points 1e6", words =>
        {
            Expect(words, 2);
            ResourceManager.instance.ModifyResource(words[0], new BigInteger(words[1]));
        });
        Commands.Add("own", "LOBBY AMOUNT          sets how many units the player owns", words =>
        {
            Expect(words, 2);
            // Looked up before anything is changed, so an unknown name leaves the profile as it
            // was.
            var lobby = InvestmentManager.instance.GetInvestmentConfig(words[0]) ?? throw new ArgumentException("There is no lobby of that name.");
            InvestmentManager.instance.SetInvestmentAmount(words[0], Number(words[1]));
            // Tells those who listen for purchases, so that they can follow the new amount.
            InvestmentManager.instance.investmentPurchasedCallbacks.Raise(lobby, 0);
        });
        Commands.Add("set", "counter|timer|flag|tag NAME VALUE  changes the profile, and asks for a save", words =>
        {
            Expect(words, 3);
            Set(words[0], words[1], words[2]);
            // Reached only if Set succeeded; an unknown store or an unreadable value throws first,
            // and no save is asked for.
            SessionManager.instance.SaveUser();
        });
        Commands.Add("save", "                     writes the profile and waits until it is on the disk", words =>
        {
            Expect(words, 0);
            SessionManager.instance.SaveUserImmediately(() => { }, forceSave: false, forceUpdate: false);
        });
    }

    static void Set(string store, string name, string value)
    {
        var user = UserManager.instance;
        // GameMode.None stands for whichever mode is running, so "set counter Visits 5" during an
        // event is meant for the event and not for the campaign.
        switch (store)
        {
            case "counter":
                user.SetCounter(name, Number(value), GameMode.None);
                break;
            case "timer":
                user.SetTimer(name, Number(value), GameMode.None);
                break;
            case "flag":
                user.SetFlag(name, bool.Parse(value), GameMode.None);
                break;
            case "tag":
                user.SetTag(name, value, GameMode.None);
                break;
            default:
                throw new ArgumentException($"The profile has no {store}s to set.");
        }
    }

    /// <summary>
    /// Takes whole numbers in the int range only: "1000" works, while "1e6", which give accepts,
    /// throws a FormatException here.
    /// </summary>
    static int Number(string word) => int.Parse(word, CultureInfo.InvariantCulture);

    static void Expect(string[] words, int count)
    {
        if (words.Length != count)
            throw new ArgumentException($"This takes {count} words.");
    }
}
