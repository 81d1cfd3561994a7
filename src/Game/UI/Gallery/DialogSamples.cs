/*
 * Opens dialogs of the game with sample content. Two tables map a dialog's type to an action that
 * opens and fills it: s_samples for ordinary dialogs, s_ofEvent for those that need an event. Open
 * gets the action from GetSample and hands it to SampleEvent, through Leave or Visit, so an action
 * asks the managers for data only when it runs. A type in neither table goes to OpenAsItIs, which
 * works by reflection. The list in all comes from the assembly and the templates, not from the
 * tables, so a new dialog turns up there even without a sample.
 */
namespace Quillfen;

/// <summary>
/// Every dialog of the game with something in it: for the gallery, for the test of layouts, and for whoever wants to see them all. A dialog that can be
/// filled without being told anything needs no line here.
/// </summary>
public static class DialogSamples
{
    /// <summary>
    /// The origin argument for the Populate calls here that take one, in both tables, so those
    /// dialogs all report the same value.
    /// </summary>
    const string ORIGIN = "Gallery";

    /// <summary>
    /// Three entries cover a resource, an item, and one entry with two rewards. Values differ in
    /// kind: resourceAmount is a string, while count and period are numbers. The raw string drops
    /// the indentation of its closing quotes, so no line of text may start to the left of them.
    /// </summary>
    const string INBOX = """
        { "items": {
          "1812974400": { "type": "AdminResource", "rewards": [{ "type": "Resource", "parameters": { "resourceType": "Premium", "resourceAmount": "100" } }] },
          "1812801600": { "type": "AdminItem", "rewards": [{ "type": "Item", "parameters": { "name": "GoldenNameTag", "count": 1 } }] },
          "1812542400": { "type": "AdminResource", "rewards": [
            { "type": "TimeWarp", "parameters": { "period": 10800 } }, { "type": "Resource", "parameters": { "resourceType": "Premium", "resourceAmount": "888" } }
          ] }
        } }
        """;

    /// <summary>
    /// Building the table only stores the actions. That is why they may use s_words, which is
    /// initialised further down, and managers that need not exist yet. Entries are set through the
    /// indexer, so a second line for the same type would replace the first without an error.
    /// </summary>
    static readonly Dictionary<Type, Action> s_samples = new()
    {
        [typeof(AlertDialog)] = () => DialogHelper.DisplayAlert("SaveRestored", new() { ["time"] = "1/3/2027 12:00" }, null),
        [typeof(AnnouncementDialog)] = () => DialogHelper.Open<AnnouncementDialog>(dialog =>
        {
            // Populate gives the first announcement and Queue adds another, so the sample has a
            // sequence to go through.
            dialog.Populate(ZararOdaState.CTA_Idle, texts.GetText("offshore_account_deny_access_1"), pauseGame: false, dismissDelay: false, null);
            dialog.Queue(ZararOdaState.Aggressive_Idle, texts.GetText("offshore_account_deny_access_2"));
        }),
        [typeof(ConfirmDialog)] = () => DialogHelper.DisplayConfirm(new()
        {
            titleText = texts.GetText("ResetGame"),
            messageText = texts.GetText("ResetGameConfirmation"),
            acceptButtonText = texts.GetText("reset_game_accept"),
            acceptButtonBackgroundSprite = "button-red",
            cancelButtonText = texts.GetText("reset_game_cancel"),
            cancelButtonBackgroundSprite = "button-green",
        }),
        [typeof(FancyAlertDialog)] = () => DialogHelper.DisplayFancyAlert(ZararOdaState.Neutral_Hatsoff, texts.GetText("welcome_back_ad_bonus_applied", s_words), null),
        [typeof(FancyConfirmDialog)] = () => DialogHelper.DisplayFancyConfirm(new()
        {
            titleText = texts.GetText("ConfirmAlignment_Title"),
            messageText = texts.GetText("ConfirmAlignment_Body", new() { ["name"] = texts.GetText("alignment_name_liberal") }),
        }, ZararOdaState.Neutral_Idle),
        [typeof(FancyConfirmWelcomeBackDialog)] = () => DialogHelper.DisplayFancyWelcomeBack(new()
        {
            titleText = texts.GetText("welcome_back_title"),
            messageText = texts.GetText("welcome_back_with_ad_bonus_and_gold", s_words),
            acceptButtonIconSprite = "white-gold",
            acceptButtonText = "60",
            buyWithGoldPointsAmount = "$888.88 quattuordecillion",
            goldButtonIsInteractable = ResourceManager.instance.HasResourceAmount(ResourceType.PREMIUM, 60),
            cancelButtonIconSprite = "white-video",
            cancelButtonText = texts.GetText("watchAdConfirmationButton"),
            watchAdPointsAmount = "$888.88 quattuordecillion",
        }, ZararOdaState.Aggressive_Fist),
        [typeof(FancyConfirmAdDialog)] = () => DialogHelper.Open<FancyConfirmAdDialog>(dialog => dialog.Populate(new()
        {
            messageText = texts.GetText("ConfirmMessage_ViewAd", s_words),
            acceptButtonBackgroundSprite = "button-violet",
            acceptButtonIconSprite = "white-video",
            acceptButtonText = texts.GetText("watchAdConfirmationButton"),
        }, ZararOdaState.Neutral_Idle, showContinueButton: false)),
        [typeof(GameHelpDialog)] = () => DialogHelper.Open<GameHelpDialog>(dialog => dialog.Populate("endorsements", isFTUE: false)),
        [typeof(InvestmentItemRankDialog)] = () => DialogHelper.Open<InvestmentItemRankDialog>(dialog => dialog.Populate(InvestmentManager.instance.investmentConfigs[0])),
        [typeof(PoliticianDialog)] = () => DialogHelper.Open<PoliticianDialog>(dialog =>
        {
            // Somebody who waits for a promotion, or at least has been met.
            var politician = PoliticianManager.instance.politicians.MaxBy(politician => (politician.CanUpgrade, politician.GetLevel()))!;
            // The pair is compared from the left and true ranks above false, so somebody at level
            // 2 who can be promoted is picked before somebody at level 9 who can't. INFO is
            // therefore used only when nobody can be promoted.
            dialog.Populate(politician, politician.CanUpgrade ? PoliticianDialogType.UPGRADE : PoliticianDialogType.INFO);
        }),
        [typeof(SpellGroupPurchaseDialog)] = () => DialogHelper.Open<SpellGroupPurchaseDialog>(dialog => dialog.Populate(FindShopItem(item => item.spellGroupName != null))),
        [typeof(ContractGroupPurchaseDialog)] = () => DialogHelper.Open<ContractGroupPurchaseDialog>(dialog => dialog.Populate(ShopManager.instance.contractConfig)),
        [typeof(GearGroupPurchaseDialog)] = () => DialogHelper.Open<GearGroupPurchaseDialog>(dialog => dialog.Populate(ShopManager.instance.gearConfig)),
        [typeof(NewGearGroupPurchaseDialogPopup)] = () => DialogHelper.Open<NewGearGroupPurchaseDialogPopup>(dialog => dialog.Populate(ShopManager.instance.gearConfig)),
        [typeof(ContractsDialog)] = () => DialogHelper.Open<ContractsDialog>(dialog => dialog.Populate(ContractType.DAILY)),
        [typeof(TrophiesDialog)] = () => DialogHelper.Open<TrophiesDialog>(dialog => dialog.Populate(
            GameManager.instance.gameMode == GameMode.UserEvent ? TrophyType.USER_EVENT_ACHIEVEMENT : TrophyType.TROPHY)),
        [typeof(EpicBadgesDialog)] = () => DialogHelper.Open<EpicBadgesDialog>(dialog => dialog.Populate(ORIGIN)),
        [typeof(OffshoreAccountDialog)] = () => DialogHelper.Open<OffshoreAccountDialog>(dialog => dialog.Populate(BankManager.instance.GetBankAccountConfig("banked_premium"))),
        [typeof(OfferPopupDialog)] = () => DialogHelper.Open<OfferPopupDialog>(dialog => dialog.Populate(FindShopItem(item => item.showPopup), ORIGIN)),
        [typeof(GameSalesDialog)] = () => DialogHelper.Open<GameSalesDialog>(dialog =>
        {
            // Without its conditions it is on for everybody.
            var chain = GameSalesManager.instance.config!.saleChains[0];
            // New chain and sale objects take over just the names and saleItems; anything else set
            // in the configuration stays behind, and the configured objects keep their own state.
            // The saleItems are assigned, not cloned, so treat them as read-only here.
            var sample = new GameSaleChainConfig { name = chain.name, sales = chain.sales.ConvertAll(sale => new GameSaleConfig { name = sale.name, saleItems = sale.saleItems }) };
            sample.UpdateActiveSale();
            dialog.Populate(sample, ORIGIN);
        }),
        [typeof(FreePullDialog)] = () => DialogHelper.Open<FreePullDialog>(dialog => dialog.Populate(
            FindShopItem(item => item.type == ShopGridItemType.CooleableShopGridItem), new FreeGift(), forceClose: true)),
        [typeof(GachaBoxDialog)] = () => DialogHelper.Open<GachaBoxDialog>(dialog => dialog.Populate(box)),
        [typeof(GachaBoxInfoDialog)] = () => DialogHelper.Open<GachaBoxInfoDialog>(dialog => dialog.Populate(box.name, null)),
        [typeof(GachaBoxRevealDialog)] = () => GachaBoxRevealDialog.Show(box, box.boxItems.Take(8).ToDictionary(item => item.name, _ => 3), boxCompleted: true),
        [typeof(GearSystemRevealDialog)] = () => DialogHelper.Open<GearSystemRevealDialog>(dialog => dialog.Populate([.. GearSystemManager.instance.Items!.Take(7)])),
        [typeof(GalleryShopDialog)] = () => DialogHelper.Open<GalleryShopDialog>(dialog => dialog.Populate()),
        [typeof(SurpriseBoxesRevealDialog)] = () =>
            DialogHelper.Open<SurpriseBoxesRevealDialog>(dialog => dialog.Populate([.. SurpriseBoxesManager.instance.surpriseItemsConfig!.surpriseItems.Take(1)])),
        [typeof(GuestBookDialog)] = () => GuestBookDialog.OpenPage(null, "rating"),
        [typeof(FancyConfirmRatingsDialog)] = () => DialogHelper.Open<FancyConfirmRatingsDialog>(dialog => dialog.Populate(ORIGIN, new())),
        [typeof(ImportantAnnouncementDialog)] = () => DialogHelper.Open<ImportantAnnouncementDialog>(dialog =>
            dialog.Populate(new() { name = "new_gear", type = nameof(ImportantAnnouncementNewGearSet) })),
        [typeof(InboxDialog)] = () =>
        {
            // Populate takes no entries as arguments, so the sample goes into the session's record
            // before the dialog opens.
            SessionManager.instance.SetRecord(InboxManager.INBOX_KEY, INBOX);
            DialogHelper.Open<InboxDialog>(dialog => dialog.Populate());
        },
        [typeof(ProgressionLeaderboardProfileDialog)] = () => SampleBoards.Open<ProgressionLeaderboardProfileDialog>(dialog => dialog.Populate(ORIGIN)),
        [typeof(ProgressionLeaderboardGlobalDialog)] = () => SampleBoards.Open<ProgressionLeaderboardGlobalDialog>(dialog => dialog.Populate(ORIGIN)),
        [typeof(ProgressionLeaderboardTierDialog)] = () => SampleBoards.Open<ProgressionLeaderboardTierDialog>(dialog => dialog.Populate(ORIGIN)),
        [typeof(AscensionLeaderboardProfileDialog)] = () => SampleBoards.Open<AscensionLeaderboardProfileDialog>(dialog => dialog.Populate(ORIGIN)),
        [typeof(AscensionLeaderboardGlobalDialog)] = () => SampleBoards.Open<AscensionLeaderboardGlobalDialog>(dialog => dialog.Populate(ORIGIN)),
        [typeof(UserEventPromoDialog)] = () => DialogHelper.Open<UserEventPromoDialog>(dialog => dialog.Populate(SampleEvent.GetRun(), isExpiredEvent: false)),
        [typeof(UserEventFarewellDialog)] = () => DialogHelper.Open<UserEventFarewellDialog>(dialog =>
            dialog.Populate(UserEventManager.instance.GetLastExpiredScheduleConfig(), isExpiredEvent: false)),
        // These fill themselves as they open.
        [typeof(AscensionConfirmDialog)] = () => DialogManager.instance.StackDialog<AscensionConfirmDialog>(),
        [typeof(AscensionDialog)] = () => DialogManager.instance.StackDialog<AscensionDialog>(),
        [typeof(EndorsementDialog)] = () => DialogManager.instance.StackDialog<EndorsementDialog>(),
        [typeof(RetirementDialog)] = () => DialogManager.instance.StackDialog<RetirementDialog>(),
    };

    /// <summary>Those that belong to an event.</summary>
    static readonly Dictionary<Type, Action> s_ofEvent = new()
    {
        [typeof(GamblingDialog)] = () => DialogHelper.Open<GamblingDialog>(dialog => dialog.Populate()),
        [typeof(UserEventInfoDialog)] = () => DialogHelper.Open<UserEventInfoDialog>(dialog => dialog.Populate(SampleEvent.GetRun())),
        [typeof(UserEventSalesDialog)] = () => DialogHelper.Open<UserEventSalesDialog>(dialog => dialog.Populate()),
        [typeof(UserEventResourceDialog)] = () => DialogHelper.Open<UserEventResourceDialog>(dialog => dialog.Populate()),
        [typeof(EventLeaderboardDialog)] = () => SampleBoards.OpenOfEvent<EventLeaderboardDialog>(dialog => dialog.Populate(ORIGIN)),
        [typeof(EventLeaderboardRewardsDialog)] = () => SampleBoards.OpenOfEvent<EventLeaderboardRewardsDialog>(dialog => dialog.Populate(ORIGIN)),
        [typeof(EnchantmentInfoDialog)] = () => DialogHelper.Open<EnchantmentInfoDialog>(dialog => dialog.Populate(box.name, null)),
    };

    /// <summary>Amounts and times in texts.</summary>
    static readonly Dictionary<string, string> s_words = new()
    {
        ["duration"] = "23h 59m",
        ["points"] = "888.88 quattuordecillion",
        ["adPercent"] = "25",
        ["goldPercent"] = "100",
        ["multiplier"] = "2",
        ["adsRemaining"] = "5",
    };

    /// <summary>All dialogs that the game can open, by name. The pages of the main screen and the sections of the shop are no windows of their own.</summary>
    public static IReadOnlyList<Type> all =>
    [
        .. typeof(BaseDialog).Assembly.GetTypes()
            .Where(type => type.IsSubclassOf(typeof(BaseDialog)) && !type.IsAbstract && !type.IsSubclassOf(typeof(NewShopDialog)))
            .Where(type => DialogManager.instance.GetDialogTemplate(type.Name) != null && !DialogGrid.instance.dialogs.Any(page => page?.Name == type.Name))
            .OrderBy(type => type.Name),
    ];

    /// <summary>
    /// Looked up at each use, so the tables can be built before there is a LocalizationManager.
    /// </summary>
    static LocalizationManager texts => LocalizationManager.instance;

    /// <summary>
    /// Also looked up at each use. An action that waits for the event asks for the first box when
    /// it runs, not when the dialog was requested.
    /// </summary>
    static GachaBoxConfig box => GachaBoxManager.instance.GetGachaBoxConfig(0)!;

    /// <summary>
    /// The table alone decides: moving a line between s_samples and s_ofEvent changes whether Open
    /// enters the event or leaves it.
    /// </summary>
    public static bool BelongsToEvent(Type dialog) => s_ofEvent.ContainsKey(dialog);

    /// <summary>Opens one. Those of an event come some frames later, when it has been set up.</summary>
    public static void Open(Type dialog)
    {
        // Only dialogs of s_ofEvent enter the event here; all others leave it first. To see an
        // ordinary dialog inside the event, call OpenInEvent: the sample of TrophiesDialog, for
        // example, checks the game mode as it runs and then asks for the event's achievements.
        if (BelongsToEvent(dialog))
            OpenInEvent(dialog);
        else
            SampleEvent.Leave(GetSample(dialog));
    }

    /// <summary>Opens one as it looks to somebody who is in the event.</summary>
    public static void OpenInEvent(Type dialog) => SampleEvent.Visit(GetSample(dialog));

    /// <summary>
    /// Returns an action without running it, so that SampleEvent can choose the moment. The event's
    /// table is asked first and would win if a type stood in both. StatsDialog, for one, is in
    /// neither, so it gets an action that calls OpenAsItIs.
    /// </summary>
    static Action GetSample(Type dialog) => s_ofEvent.GetValueOrDefault(dialog) ?? s_samples.GetValueOrDefault(dialog) ?? (() => OpenAsItIs(dialog));

    static void OpenAsItIs(Type type)
    {
        // The type is known only at run time, so the generic StackDialog is closed over it by
        // reflection. The lookup by bare name needs a single public StackDialog, and the null
        // arguments need it to take no parameters: an overload or a new parameter would compile
        // and then fail here.
        var dialog = typeof(DialogManager).GetMethod(nameof(DialogManager.StackDialog))!.MakeGenericMethod(type).Invoke(DialogManager.instance, null);
        // Only a public Populate without parameters matches; one whose parameters are all optional
        // doesn't. If there are only others, the dialog stays open unfilled and the log asks for a
        // line in the table. A dialog with no Populate at all counts as complete and logs nothing.
        if (type.GetMethod("Populate", []) is { } populate)
            populate.Invoke(dialog, null);
        else if (type.GetMethods().Any(method => method.Name == "Populate"))
            Log.Error($"{type.Name} shows nothing by itself. It needs a line in {nameof(DialogSamples)}.");
    }

    /// <summary>
    /// Never returns null: when the shop has no configs to give, or none matches, the caller gets a
    /// blank ShopItemConfig. Otherwise the first match in the list's order wins.
    /// </summary>
    static ShopItemConfig FindShopItem(Predicate<ShopItemConfig> isMeant) =>
        ShopManager.instance.TryGetShopItemConfigs(out var items) && items.Find(isMeant) is { } item ? item : new();
}
