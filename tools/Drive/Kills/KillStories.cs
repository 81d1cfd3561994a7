/*
 * Lists the stories in which KillRun has the game killed, and holds the helpers that play them. A
 * story has a name, a preparation that brings the game to its starting point, and one or more
 * steps that gain, spend or move something. KillRun picks stories by name and hands each to a
 * KillTrial. The steps reach the game through the managers' static instances, so they act on
 * whichever game is open, and time passes just where they call Wait, WaitUntil or another method
 * that plays frames.
 */
using Bandwagon.Engine;
using Quillfen;

namespace Bandwagon.Drive;

/// <summary>All that mustn't be lost.</summary>
public static class KillStories
{
    /// <summary>Seconds until a film of a sponsor has run.</summary>
    private const int Film = 8;

    /// <summary>
    /// Names the account both for the deposit in the preparation and for the dialog that pays it
    /// out; the two must agree.
    /// </summary>
    private const string Bank = "banked_premium";

    /// <summary>
    /// The order matters when kills are few, since KillRun divides what is left by the stories
    /// still to come, rounding down. With 23 stories and 10 kills the first thirteen get none and
    /// the last ten one each.
    /// </summary>
    public static readonly KillStory[] All =
    [
        new("gold", NoMore, game =>
        {
            ShopManager.instance.PurchaseShopItem(Item("war_chest"), "kills", null);
            game.Wait(0.5).Tap("StoreSheet/storeBuyButton");
            game.Wait(1);
        }),
        new("goods", Rich, _ => Buy("Desk"), _ => Buy("ButtonBag"), _ => Buy("PoliticianPull5")),
        new("wardrobe", Rich, _ => Buy("Closet_Premium"), game =>
        {
            // Sorted, so that the same keys give the same two items, whatever order the dictionary
            // holds them in.
            GearSystemManager.instance.Model!.items!.Keys.Order().Take(2).ToList().ForEach(GearSystemManager.Events.EquipItem);
            game.Wait(6);
        }),
        new("box", Rich, game =>
        {
            DialogManager.instance.StackDialog<GachaBoxDialog>()!.Populate(GachaBoxManager.instance.GetGachaBoxConfig(0));
            game.Wait(0.5).Tap("pullButton");
            game.Wait(1).CloseDialogs();
        }),
        new("gift", NoMore, game =>
        {
            game.ShowPage("shop");
            game.ScrollTo("FREE");
            game.Tap("FREE");
            game.Wait(0.7).Tap("claimButton");
            game.Wait(2).CloseDialogs();
        }),
        new("film", Rich, game =>
        {
            AdManager.instance.PlayVideoAd(AdType.Stackable, _ => { });
            game.Wait(Film);
        }),
        new("wall", NoMore, game =>
        {
            AdManager.instance.DisplayOfferWall(null);
            game.Wait(1).Tap("AdWallOffer/watchButton");
            game.Wait(14).Tap("closeButton");
            game.Wait(1).CloseDialogs();
        }) { Settled = 65 },
        new("mission", Campaigner, Claim, Claim, _ => TrophyManager.instance.ClaimTrophy(TrophyManager.instance.trophyEntriesByName["gold"])),
        new("post", game =>
        {
            NoMore(game);
            // This reward lies in the player's own record, while that of the next story comes from
            // the shared folder. Its key must be the one that the step claims.
            SessionManager.instance.SetRecord(SessionManager.INBOX, """
                { "items": { "1803902400": {
                  "type": "AdminResource", "rewards": [{ "type": "Resource", "parameters": { "resourceType": "Premium", "resourceAmount": "100" } }] } } }
                """);
            game.Save();
        }, _ => InboxManager.instance.ClaimInboxItem("1803902400")),
        new("parcel", game =>
        {
            NoMore(game);
            // WriteAllText makes the file but no folder, so "cloud" must exist by now. The keys
            // "1" and "2" are claimed in a step each.
            File.WriteAllText(Path.Combine(game.SharedFolder, "cloud/inbox.json"), """
                { "items": {
                    "1": { "type": "AdminResource", "rewards": [{ "type": "Resource", "parameters": { "resourceType": "Premium", "resourceAmount": "100" } }] },
                    "2": { "type": "AdminItem", "rewards": [{ "type": "Item", "parameters": { "name": "Desk", "count": 1 } }] }
                } }
                """);
        }, game => ClaimParcel(game, "1"), game => ClaimParcel(game, "2")),
        new("bank", game =>
        {
            NoMore(game);
            // Deposited in the preparation, so that the step has something to pay out.
            BankManager.instance.ProcessDeposit(Bank, 80);
        }, game =>
        {
            DialogHelper.Open<OffshoreAccountDialog>(dialog => dialog.Populate(BankManager.instance.GetBankAccountConfig(Bank)!));
            game.Wait(0.5).Answer("purchaseButton");
            game.Wait(1).Answer("acceptButton");
            game.Wait(1).Tap("StoreSheet/storeBuyButton");
            game.Wait(2);
        }),
        new("election", Campaigner, game =>
        {
            // Gives as many points as the election asks for, whatever the config sets as its goal.
            game.Give(ResourceType.POINTS, CandidateManager.instance.electionGoal);
            game.Wait(1);
            CandidateDialog.instance.OnCandidatePress();
            // Campaigner sets level 12, so 13 shows that this election has gone through. Whoever
            // changes the level there must change it here, or the wait throws after 100 s.
            game.WaitUntil(() => CandidateManager.instance.GetCandidateLevel() == 13).Wait(6);
        }),
        new("retirement", Campaigner, game =>
        {
            RetirementManager.instance.Retire();
            game.WaitUntil(GameManager.IsReady);
        }),
        new("ascension", Campaigner, game =>
        {
            AscensionManager.instance.Ascend();
            game.WaitUntil(GameManager.IsReady);
        }),
        new("event", GoToFirstEvent, game =>
        {
            // In and out once with nothing bought; the next step makes the same journey with
            // purchases in both currencies.
            Enter(game);
            Leave(game);
        }, game =>
        {
            Enter(game);
            game.Buy(InvestmentManager.instance.GetAllInvestmentNames()[0]);
            // The campaign's gold for the event's money.
            Buy(ShopManager.instance.config!.featuredShopItems!.First(item => item.purchaseType == ShopItemPurchaseType.Resource));
            Leave(game);
        }),
        new("way home", GoToFirstEvent, game =>
        {
            Enter(game);
            // What was won in the last moment is still being shown.
            RewardHelper.ApplyReward(new() { type = RewardType.SurpriseBoxPull, parameters = new() { ["boxName"] = "free_daily_box", ["pullAmount"] = 1 } }, 1, 0, true, null);
            // No Wait stands before it, so no frame is played between the reward and the start of
            // the switch.
            Leave(game);
        }),
        new("prize", game =>
        {
            GoToFirstEvent(game);
            Enter(game);
            game.SetLevel(5);
            LeaderboardV2Manager.instance.PushUserInfoToLeaderboard(5);
            game.Wait(2);
            Leave(game);
            // With the second that follows, 19 s of the event are left. The next step waits 40 s
            // and so passes the end by 21 s.
            game.Now = DateTime.UnixEpoch.AddSeconds(UserEventManager.instance.scheduleConfigsByName.Values.First().GetEndTimestamp() - 20);
            game.Wait(1);
        }, game => game.Wait(40)),
        new("farewell", game =>
        {
            GoToFirstEvent(game);
            Enter(game);
            game.SetLevel(5);
            LeaderboardV2Manager.instance.PushUserInfoToLeaderboard(5);
            // The clock is set while the player is still in the event. The last step's wait of 60
            // s is longer than the 30 s left here, so the event ends during it at the latest, and
            // the story then waits for the default mode.
            game.Wait(2).Now = DateTime.UnixEpoch.AddSeconds(UserEventManager.instance.scheduleConfigsByName.Values.First().GetEndTimestamp() - 30);
            Leave(game);
        }, EnterIfOpen, game =>
        {
            EnterIfOpen(game);
            game.Wait(60).CloseDialogs();
            game.WaitUntil(() => GameManager.IsReady() && GameManager.instance.gameMode == GameMode.Default).Wait(5);
        }),
        new("reset", Campaigner, game =>
        {
            SessionManager.instance.ResetUser();
            // On a running game Start opens nothing: it dismisses the title screen if one is
            // waiting and plays until GameManager is initialized. The stories about accounts use
            // it in the same way.
            game.Wait(1).Start();
        }),
        new("account", Rich, game =>
        {
            MarravistaManager.instance.publisher.SignUp("Ida");
            game.Wait(5).Start();
        }),
        new("sign-in", game =>
        {
            Campaigner(game);
            // Closed first, because the second device uses the same static managers and clock.
            game.Quit();
            PlayElsewhere(game, 1);
        }, game =>
        {
            MarravistaManager.instance.publisher.SignIn(MarravistaManager.instance.publisher.Accounts[0]);
            game.Wait(5).Start().Wait(1);
        }, game =>
        {
            game.Quit().Start().Wait(1).Answer("THE OTHER");
            game.Wait(1).Start().Wait(1);
        }),
        new("conflict", PlayOnTwoDevices, game => game.Start().Wait(3)) { BeginsClosed = true },
        new("first steps", game => game.Quit(), game =>
        {
            game.Start();
            new GuidedPlayer(game).PlayUntil(TutorialManager.instance.IsFTUEFinished);
        }) { BeginsClosed = true, IsGuided = true },
    ];

    private static void NoMore(HeadlessGame game) => game.Buy("investment_default_1");

    /// <summary>
    /// Campaigner builds on this and GoToFirstEvent on Campaigner, so a change here reaches the
    /// stories of all three.
    /// </summary>
    private static void Rich(HeadlessGame game)
    {
        game.Buy("investment_default_1");
        game.Give(ResourceType.PREMIUM, 5000);
    }

    private static void Campaigner(HeadlessGame game)
    {
        Rich(game);
        CandidateManager.instance.SelectCandidate(CandidateManager.instance.config!.candidates[0]);
        game.SetLevel(12);
        // As many elections as the level set above.
        UserManager.instance.ModifySavedStat(StatConstants.STAT_CANDIDATE_ELECTED, 12, GameMode.None);
        UserManager.instance.ModifySavedStat(StatConstants.STAT_CLICKS, 1000, GameMode.None);
        UserManager.instance.ModifySavedStat(RetirementManager.STAT_POINTS_GAINED, new Quillfen.BigInteger("1e15"), GameMode.None);
    }

    private static void GoToFirstEvent(HeadlessGame game)
    {
        Campaigner(game);
        game.SetFlag("ftue_basic");
        var run = UserEventManager.instance.scheduleConfigsByName.Values.First();
        // An hour into the event, so that it is open. The frames of the following Wait let the
        // game see the new date.
        game.Now = DateTime.UnixEpoch.AddSeconds(run.GetStartTimestamp() + 3600);
        game.Wait(1);
    }

    /// <summary>
    /// Needs an open event: the "!" only quiets the compiler and checks nothing when no schedule is
    /// eligible.
    /// </summary>
    private static void Enter(HeadlessGame game) =>
        Switch(game, GameManager.instance.SwitchModeToUserEvent(UserEventManager.instance.GetEligibleScheduleName()!), GameMode.UserEvent);

    private static void EnterIfOpen(HeadlessGame game)
    {
        // The step before may have left the player inside the event, or its time may be over; in
        // both cases there is nothing to enter, and just the second passes.
        if (GameManager.instance.gameMode == GameMode.Default && UserEventManager.instance.GetEligibleScheduleName() != null)
            Enter(game);
        game.Wait(1);
    }

    private static void Leave(HeadlessGame game) => Switch(game, GameManager.instance.SwitchModeToDefault(), GameMode.Default);

    /// <summary>
    /// The switch takes frames, which WaitUntil plays. Both conditions are needed, since the game
    /// can also be ready in the mode it is about to leave.
    /// </summary>
    private static void Switch(HeadlessGame game, IEnumerator<Wait> steps, GameMode mode)
    {
        GameManager.instance.StartStep(steps);
        game.WaitUntil(() => GameManager.IsReady() && GameManager.instance.gameMode == mode);
    }

    /// <summary>
    /// First throws if no daily mission has a reward left, so the preparation must leave enough for
    /// both claims of the "mission" story.
    /// </summary>
    private static void Claim(HeadlessGame game) =>
        ContractsManager.instance.ClaimContract(ContractsManager.instance.GetVisibleContracts(ContractType.DAILY).First(mission => mission.HasUnclaimedRewards()));

    private static void ClaimParcel(HeadlessGame game, string key)
    {
        InboxManager.instance.ClaimInboxItem(key);
        game.Wait(1);
    }

    /// <summary>On the other device there is the newer campaign, while this one has played on without the backend.</summary>
    private static void PlayOnTwoDevices(HeadlessGame game)
    {
        Rich(game);
        MarravistaManager.instance.publisher.SignUp("Ida");
        game.Wait(5).Start().Quit();
        PlayElsewhere(game, 1);
        game.Start().Give(ResourceType.PREMIUM, 100);
        // Kill doesn't let the game save as Quit does, so the 100 gold must be saved before it.
        // Without this wait the two devices might not differ.
        game.Wait(SessionManager.instance.config!.autoSavePeriod);
        game.Kill();
        PlayElsewhere(game, 2);
    }

    /// <summary>
    /// Call it with the game closed, and go on with Start, which takes the folders and the clock
    /// back from the second game.
    /// </summary>
    private static void PlayElsewhere(HeadlessGame game, int gold)
    {
        // A folder given by name outlasts its game, so a second call goes on with the same
        // device's saves. Lying inside the first game's folder, it is deleted together with that.
        using var other = new HeadlessGame(Path.Combine(game.Folder, "elsewhere")) { SharedFolder = game.SharedFolder, Now = game.Now };
        other.Start();
        var publisher = MarravistaManager.instance.publisher;
        // Without any account it makes one; as a guest it joins the first; on a later visit,
        // already signed in, it does neither.
        if (publisher.Accounts.Count == 0)
            publisher.SignUp("Ida");
        else if (MarravistaManager.instance.isGuest)
            publisher.SignIn(publisher.Accounts[0]);
        other.Wait(5).Start().Give(ResourceType.PREMIUM, gold);
        other.Quit();
        // Read after Quit, which may still play frames. The first device thus comes back no
        // earlier than the other one stopped.
        game.Now = other.Now;
    }

    /// <summary>
    /// The shop's own items come before the gear if both know the name. An unknown name throws here
    /// instead of passing null on to the purchase.
    /// </summary>
    private static ShopItemConfig Item(string name) => ShopManager.instance.GetShopItemConfigByName(name)
        ?? ShopManager.instance.gearConfig?.items?.Find(item => item.name == name) ?? throw new InvalidOperationException($"There is no {name} in the shop.");

    private static void Buy(string name) => Buy(Item(name));

    private static void Buy(ShopItemConfig item)
    {
        // A refused purchase must not pass silently, or the story would go on with nothing bought
        // that a kill could endanger.
        if (!ShopManager.instance.PurchaseNoConfirmation(item, "kills"))
            throw new InvalidOperationException(item.name + " can't be bought.");
    }
}
