using System.Numerics;
using System.Reflection;
using Bandwagon.Engine;
using Quillfen;
using Xunit;

namespace Bandwagon.Drive.Tests;

/// <summary>Every page and dialog holds its texts, also in a language with longer words.</summary>
[Collection("World")]
public sealed class LayoutTests
{
    /// <summary>What dialogs are filled with, by the type that they ask for; their words go through the language. Others get nothing.</summary>
    private static readonly Dictionary<Type, Func<Func<string, string>, object>> s_samples = new()
    {
        [typeof(ZararOdaState)] = _ => ZararOdaState.CTA_Idle,
        [typeof(ConfirmDialog.Options)] = say => new ConfirmDialog.Options { titleText = say("Leave the office?"), messageText = say("The lobbies go on without you.") },
        [typeof(FancyConfirmWelcomeBackDialog.OptionsWithButtonDescription)] = say => new FancyConfirmWelcomeBackDialog.OptionsWithButtonDescription
        {
            messageText = say("Your lobbies have been busy while you were away."),
            watchAdPointsAmount = "$888.88 quattuordecillion",
            buyWithGoldPointsAmount = "$888.88 quattuordecillion",
        },
        [typeof(InvestmentItemConfig)] = _ => InvestmentManager.instance.investmentConfigsByName["investment_default_1"],
        [typeof(Politician)] = _ => PoliticianManager.instance.politicians[0],
        [typeof(GachaBoxConfig)] = _ => Box,
        [typeof(List<SurpriseItem>)] = _ => SurpriseBoxesManager.instance.surpriseItemsConfig!.surpriseItems,
        [typeof(ContractShopConfig)] = _ => ShopManager.instance.contractConfig!,
        [typeof(ShopItemConfig)] = _ => new ShopItemConfig { spellGroupName = "Headlines" },
        [typeof(BankAccountConfig)] = _ => BankManager.instance.GetBankAccountConfig("banked_premium")!,
    };

    /// <summary>Those that want something of their own.</summary>
    private static readonly Dictionary<Type, Action> s_openers = new()
    {
        [typeof(ContractsDialog)] = () => DialogHelper.Open<ContractsDialog>(dialog => dialog.Populate(ContractType.DAILY)),
        [typeof(TrophiesDialog)] = () => DialogHelper.Open<TrophiesDialog>(dialog => dialog.Populate(TrophyType.TROPHY)),
        [typeof(GachaBoxRevealDialog)] = () => GachaBoxRevealDialog.Show(Box, Box.boxItems.Take(8).ToDictionary(item => item.name, _ => 88), true),
        [typeof(GameHelpDialog)] = () => DialogHelper.Open<GameHelpDialog>(dialog => dialog.Populate("endorsements", isFTUE: false)),
        [typeof(GachaBoxInfoDialog)] = () => GachaBoxInfoDialog.Open(Box.name, null),
        [typeof(EnchantmentInfoDialog)] = () => DialogHelper.Open<EnchantmentInfoDialog>(dialog => dialog.Populate(Box.name, null)),
        [typeof(FreePullDialog)] = () => DialogHelper.Open<FreePullDialog>(dialog => dialog.Populate(
            new ShopItemConfig { rewards = [new() { type = RewardType.SurpriseBoxPull, parameters = new() { ["boxName"] = "free_daily_box", ["pullAmount"] = 1 } }] },
            new SceneObject("gift").AddComponent<CooleableShopGridItem>(), forceClose: true)),
    };

    private static readonly MethodInfo s_stack = typeof(DialogManager).GetMethod(nameof(DialogManager.StackDialog))!;

    private static GachaBoxConfig Box => GachaBoxManager.instance.GetGachaBoxConfig(0)!;

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void All_texts_fit_where_they_stand(bool longWords)
    {
        using var game = new HeadlessGame { HasLongWords = longWords }.Open();
        var misfits = game.Misfits().Select(misfit => $"title: {misfit}").ToList();
        game.Start();
        game.ShowPage(nameof(CandidateDialog));
        Look("the choice of a candidate");
        Prosper(game);
        foreach (var page in game.Pages)
        {
            game.ShowPage(page);
            Look(page);
        }
        var dialogs = typeof(BaseDialog).Assembly.GetTypes()
            .Where(type => type.IsSubclassOf(typeof(BaseDialog)) && !type.IsSubclassOf(typeof(NewShopDialog)) && !type.IsAbstract && !game.Pages.Contains(type.Name))
            .Where(type => DialogManager.instance.GetDialogTemplate(type.Name) != null).ToArray();
        Assert.InRange(dialogs.Length, 10, 1000);
        foreach (var type in dialogs)
        {
            Open(type, longWords);
            game.Wait(2);
            Look(type.Name);
            game.CloseDialogs();
        }
        Assert.True(misfits.Count == 0, $"{misfits.Count} texts don't fit:\n" + string.Join('\n', misfits));

        void Look(string screen)
        {
            var root = DialogManager.instance.TryGetActiveDialog(out var dialog) ? dialog.dialogRoot : DialogGrid.instance.GetSelectedDialog()!.Object;
            var tabs = root.GetComponentsInChildren<Tab>().Where(tab => !tab.IsOn);
            var banners = root.GetComponentsInChildren<ShopGroupGridItem>().Where(banner => !banner.IsOpen()).Select(banner => banner.buttonEnter);
            misfits.AddRange(game.Misfits().Select(misfit => $"{screen}: {misfit}"));
            foreach (var choice in tabs.Concat(banners).ToArray())
            {
                choice.Click();
                game.Wait(1);
                misfits.AddRange(game.Misfits().Select(misfit => $"{screen}, {choice.Object.Name}: {misfit}"));
            }
        }
    }

    /// <summary>The gallery shows what the game opens only during an event.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void So_they_do_at_the_fair(bool longWords)
    {
        using var game = new HeadlessGame(scene: Scenes.Gallery) { HasLongWords = longWords }.Open();
        var gallery = game.World.Find<Gallery>()!;
        gallery.View.ShowPage(Array.IndexOf(gallery.Pages, nameof(GalleryChance)), false);
        game.Wait(1);
        var misfits = new List<string>();
        foreach (var open in new Action<GalleryChance>[] { page => page.OnRaffleClick(), page => page.OnTrunkClick(), page => page.OnWardrobeClick() })
        {
            open(game.World.Find<GalleryChance>()!);
            game.Wait(3);
            misfits.AddRange(game.Misfits().Select(misfit => $"{Assert.Single(game.Dialogs)}: {misfit}"));
            game.CloseDialogs();
        }
        Assert.True(misfits.Count == 0, $"{misfits.Count} texts don't fit:\n" + string.Join('\n', misfits));
    }

    [Fact]
    public void A_text_that_does_not_fit_is_named_with_what_is_wrong()
    {
        using var game = ButtonScene.Open();
        Assert.Empty(game.Misfits());
        Write("wide", 60, 20, "a long word");
        Write("torn", 60, 240, "unmistakable").Wrap = true;
        Write("cut", 120, 700, "one line and more than that").MaxLines = 1;
        Write("first", 300, 800, "first");
        Write("second", 300, 805, "second");
        Write("faded", 300, 800, "faded").Object.AddComponent<Group>().Alpha = 0;
        Assert.Collection(
            game.Misfits(),
            misfit => Assert.Matches("wide \"a long word\" is .* wide in a box of 60", misfit),
            misfit => Assert.Equal("-/torn \"unmistakable\" is cut", misfit),
            misfit => Assert.Equal("-/cut \"one line and more than that\" is cut", misfit),
            misfit => Assert.Equal("-/second \"second\" lies on -/first \"first\"", misfit));

        static Text Write(string name, float width, float y, string words)
        {
            var text = new SceneObject(name).Place(new Vector2(0.5f, 0), new Vector2(width, 30), new Vector2(0, y)).AddComponent<Text>();
            text.Value = words;
            return text;
        }
    }

    /// <summary>Long numbers, many things, and all that only shows later in a campaign.</summary>
    private static void Prosper(HeadlessGame game)
    {
        CandidateManager.instance.SelectCandidate(CandidateManager.instance.config!.candidates[0]);
        game.SetLevel(20);
        game.Set("Points", "888e45");
        game.Set("Premium", 88888);
        for (var lobby = 1; lobby <= 9; lobby++)
            game.Set($"investment_default_{lobby}", 888);
        game.Wait(3);
        game.CloseDialogs();
    }

    /// <summary>Fills it by its simplest way to be filled.</summary>
    private static void Open(Type type, bool longWords)
    {
        if (s_openers.TryGetValue(type, out var open))
        {
            open();
            return;
        }
        var dialog = s_stack.MakeGenericMethod(type).Invoke(DialogManager.instance, [false])!;
        var populate = type.GetMethods().Where(method => method.Name == "Populate").MinBy(method => method.GetParameters().Length);
        populate?.Invoke(dialog, [.. populate.GetParameters().Select(Sample)]);

        object? Sample(ParameterInfo parameter)
        {
            var kind = parameter.ParameterType;
            if (kind == typeof(string))
                return Say(parameter.Name == "title" ? "A word with the mayor" : "Every vote was counted twice, and once more for luck.");
            return s_samples.TryGetValue(kind, out var make) ? make(Say) : kind.IsValueType ? Activator.CreateInstance(kind) : null;
        }

        string Say(string words) => longWords ? LongWords.TranslateText(words) : words;
    }
}
