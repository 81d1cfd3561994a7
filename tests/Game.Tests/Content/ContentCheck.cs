/*
 * Walks config text and the records made from it, and gathers what is wrong as lines in Problems.
 * CheckFile finds the record type by the file's name and hands over to Check, which holds the raw
 * keys against the type's fields and then visits the deserialized objects. Visit runs the rule for
 * an object's type, and VisitConditions looks at prerequisites and objectives. Rules report
 * through Text, Picture and Expect, which note a problem and go on, while Use catches what is
 * logged. They share m_place, which must name the spot before a rule runs, and many ask the
 * managers' shared instances, which need their content first.
 */
using System.Collections;
using System.Globalization;
using System.Text.Json.Nodes;
using System.Text.RegularExpressions;
using Bandwagon.Engine;
using Parameters = System.Collections.Generic.Dictionary<string, object?>;

namespace Quillfen.Tests;

/// <summary>
/// Looks for mistakes in config files: keys that no record has, and things that can't be made or lack a name, a text or a picture. Everything that content
/// can write is put to use once, so whatever the game itself would complain about is found here.
/// </summary>
sealed class ContentCheck
{
    /// <summary>
    /// Files whose name doesn't lead to their record type by itself. A null type still counts as
    /// found, so CheckFile neither complains about such a file nor looks inside it.
    /// </summary>
    static readonly Dictionary<string, Type?> s_otherTypes = new(StringComparer.OrdinalIgnoreCase)
    {
        ["alignments"] = typeof(List<string>),
        ["leaderboardv2systemconfig"] = typeof(LeaderboardSystemV2Config),
        ["politician_items"] = typeof(ItemsConfig),
        ["politicians"] = typeof(PoliticianSystemConfig),
        ["spells"] = typeof(List<SpellConfig>),
        ["default_new_user"] = typeof(UserModel),
        ["sample_veteran"] = typeof(UserModel),
        ["HUDButtonsConfig"] = typeof(FeatureHUDButtonsPanelConfig),
        ["gambling"] = typeof(CraftingConfig),
        ["gearsystem"] = typeof(GearSystemConfig),
        ["gearcontent"] = typeof(GearSystemContent),
        ["gearbutton"] = typeof(GearButtonConfig),
        ["ratings"] = typeof(RatingConfig),
        ["userEventSales"] = typeof(UserEventSalesSystemConfig),
        ["importantannouncement"] = typeof(ImportantAnnouncementSystemConfig),
        // Free in form: read member by member.
        ["environment"] = null,
        ["rivals"] = null,
        ["title"] = null,
    };

    /// <summary>
    /// Asked by the name of the folder, and only after the file's own name wasn't found above.
    /// Unlike there, letter case counts.
    /// </summary>
    static readonly Dictionary<string, Type> s_folderTypes = new() { ["upgrades"] = typeof(List<UpgradeItemConfig>) };

    /// <summary>What records of a type need besides being sound. Who adds a kind of thing to the content adds its line here.</summary>
    readonly Dictionary<Type, Action<object>> m_rules;

    /// <summary>
    /// Where the check is right now, such as a path followed by ".items[3].effects[0]". It is put
    /// before each trouble that Expect notes and is overwritten as the walk goes deeper.
    /// </summary>
    string m_place = "";

    /// <summary>
    /// Filled here and not in a field initialiser, because the rules call instance methods. Visit
    /// looks a rule up by the exact type of the object, so a rule for a base type wouldn't reach
    /// the types derived from it; what those have in common sits in helpers such as EventSale and
    /// Goal.
    /// </summary>
    public ContentCheck() => m_rules = new()
    {
        [typeof(ResourceItemConfig)] = Rule<ResourceItemConfig>(resource =>
        {
            Text(LocalizationManager.instance.GetResourceName(resource.type));
            Text(LocalizationManager.instance.GetResourceName(resource.type, true));
            Text(LocalizationManager.instance.GetResourceDescription(resource.type));
            Picture(SpriteManager.instance.GetResourceIcon(resource.type));
            Lasting(resource.effects);
        }),
        [typeof(ItemConfig)] = Rule<ItemConfig>(item =>
        {
            Text(LocalizationManager.instance.GetItemName(item.name));
            Text(LocalizationManager.instance.GetItemDescription(item.name));
            Picture(SpriteManager.instance.GetItemIcon(item.name));
            Lasting(item.effects);
            // Politicians and candidates are items too, and need these on top of what is asked of
            // an item.
            if (item.type is ItemType.Politician or ItemType.Candidate)
            {
                Text(LocalizationManager.instance.GetText("politician_name_" + item.name));
                Text(ItemManager.instance.LocalizePoliticianItemEffectDescription(item));
                Expect(item.alignment is AlignmentUtil.LIBERAL_ALIGNMENT or AlignmentUtil.CONSERVATIVE_ALIGNMENT, "stands on no side");
                // The rarity of the item is the name of the recipe that raises it, so a rarity
                // without a recipe of that name is reported.
                Expect(ConfigManager.instance.GetConfig<PoliticianSystemConfig>("config", "politicians")!.Recipes.Exists(recipe => recipe.name == item.rarity), "can't be raised");
                // Candidates are let through here; the figures of those in the elections are built
                // and looked at in the rule for CandidatesConfig.
                Expect(item.type == ItemType.Candidate || TemplateManager.instance.GetTemplateObject("politician_" + item.name) != null, "has no figure");
            }
            // Only the item of this very name is held to it, and only in these two types; with
            // another type it passes.
            Expect(item.name != "AllEventBadge" || item.type is not (ItemType.EventBadge or ItemType.Simple), "would count or list itself");
        }),
        [typeof(PoliticianRecipeConfig)] = Rule<PoliticianRecipeConfig>(recipe =>
        {
            // One row of costs belongs to each level, the first row to the first level: a recipe
            // with maxLevel 5 needs at least five rows.
            Expect(recipe.costs.Count >= recipe.maxLevel, "has levels without a price");
            Expect(recipe.costs.TrueForAll(cost => cost.Exists(part => part.type == CostType.Resource) && cost.Exists(part => part.type == CostType.Item)),
                "has a price without gold or copies");
            // The amount is looked for under "resourceAmount" and, failing that, under "count", so
            // a part must have one of the two. Both are turned into text before they are compared,
            // so that 0 and "0" count alike.
            Expect(recipe.costs[0].TrueForAll(cost => $"{cost.parameters!.GetValueOrDefault("resourceAmount") ?? cost.parameters!["count"]}" == "0"),
                "has a price for the first level, which nobody is asked for");
        }),
        [typeof(SpellConfig)] = Rule<SpellConfig>(spell =>
        {
            Text(LocalizationManager.instance.GetSpellName(spell.name));
            Text(spell.GetLocalizedSpellDescription());
            if (spell.type != SpellType.EventReward) // Looks like the event that has just ended.
                Picture(SpriteManager.instance.GetSpellIcon(spell.name));
            Expect(spell.duration > 0 && spell.maxStacks > 0, "would end before it begins");
            // A spell without effects passes, since null isn't true.
            Expect(spell.effects?.Exists(effect => effect.effectType == "ModifyGameplayStatBase") != true, "changes something for good");
            // The group is optional. What follows is only for spells that name one.
            if (string.IsNullOrEmpty(spell.group))
                return;
            Text(LocalizationManager.instance.GetSpellGroupName(spell.group));
            Text(LocalizationManager.instance.GetSpellGroupDescription(spell.group));
            Picture(SpriteManager.instance.GetSpellGroupIcon(spell.group));
        }),
        [typeof(EndorsementConfig)] = Rule<EndorsementConfig>(endorsement =>
        {
            Text(LocalizationManager.instance.GetText("endorsement_name_" + endorsement.name));
            Text(LocalizationManager.instance.GetText("endorsement_desc_" + endorsement.name));
            Picture(SpriteManager.instance.GetEndorsementIcon(endorsement.name));
            // What counts as learned before a candidate is chosen must count after it too.
            Expect(!PrerequisiteHelper.HasPrerequisite(endorsement.prereqs, PrerequisiteType.HAS_ALIGNMENT), "comes and goes with the side of the candidate");
        }),
        [typeof(GrantConfig)] = Rule<GrantConfig>(grant =>
        {
            Text(LocalizationManager.instance.GetPrefixedText(grant.name, LocalizationPrefix.GRANT_MESSAGE));
            // Looks in the written form of the prerequisites, so the name may stand at any depth.
            // This relies on Serialize putting no space after the colon.
            Expect(JsonUtil.Serialize(grant.prereqs).Contains($"\"string\":\"{grant.name}\""), "doesn't ask for its own timer, so it would be given again and again");
        }),
        [typeof(MarravistaConfig)] = Rule<MarravistaConfig>(publisher =>
        {
            // The gift must be a known item with a limit of exactly 1. A limit of 0 or 2 is
            // reported just as a missing name is.
            Expect(publisher.loginBonusItemName is { Length: > 0 } gift && ItemManager.instance.GetItemConfig(gift) is { limit: 1 }, "gives nothing for signing in, or too much");
            Expect(publisher.suggestedNames.TrueForAll(name => name.Length is > 0 and <= 20), "suggests a name that is too long");
        }),
        [typeof(GameNewsConfig)] = Rule<GameNewsConfig>(news =>
        {
            // Distinct drops repeated names, so nine articles of which two are the same give 8
            // against 9 and are reported.
            Expect(news.articles.Count >= 8 && news.articles.Distinct().Count() == news.articles.Count, "is thin, or says things twice");
            foreach (var article in news.articles)
            {
                // Three texts for each article: for one named "x" they are GameNewsSection_x,
                // GameNewsTitle_x and GameNewsDesc_x.
                foreach (var part in new[] { "Section", "Title", "Desc" })
                    Text(LocalizationManager.instance.GetText($"GameNews{part}_{article}"));
                Picture(SpriteManager.instance.GetSprite("news_" + article));
            }
        }),
        [typeof(ImportantAnnouncementConfig)] = Rule<ImportantAnnouncementConfig>(announcement =>
        {
            Text(LocalizationManager.instance.GetImportantAnnouncementDialogTitle(announcement.name));
            Picture(SpriteManager.instance.GetSpriteName(announcement.name + "_announcement_background"));
            // The type of an announcement is the name of the template that shows it.
            Expect(Template.Exists(announcement.type), "has no panel");
            // As with grants, the name is looked for in the written form of the prerequisites, at
            // any depth.
            Expect(JsonUtil.Serialize(announcement.prereqs).Contains($"\"string\":\"{announcement.name}\""), "doesn't ask how often it was shown, so it would come each time");
            // Only this panel needs a description and a background of its own besides the common
            // ones.
            if (announcement.type != nameof(ImportantAnnouncementNewGearSet))
                return;
            Text(LocalizationManager.instance.GetAnnouncementDescription(announcement.name));
            Picture(SpriteManager.instance.GetSpriteName($"AnnouncementNewGearSet_{announcement.name}_background"));
        }),
        [typeof(EffectConfig)] = Rule<EffectConfig>(effect => Text(BaseEffect.CreateEffect(effect.effectType, effect.effectOptions, "", 1)?.GetLocalizedDescription())),
        [typeof(EndorsementSkillConfig)] = Rule<EndorsementSkillConfig>(skill =>
        {
            // When no effect comes back for the type, the text is null and is reported as lacking.
            // So this line finds wrong effect types as well as missing descriptions.
            Text(EndorsementEffect.CreateEffect(skill.effectType, skill.effectOptions, "", 1, skill.levels.Count)?.GetLocalizedDescription());
            Text(LocalizationManager.instance.GetText("endorsement_skill_" + skill.name));
            Picture(SpriteManager.instance.GetEndorsementSkillIcon(skill.name));
            Expect(skill.type is EndorsementSkillType.BASIC or EndorsementSkillType.SUPER, "is neither basic nor super");
        }),
        [typeof(UpgradeItemConfig)] = Rule<UpgradeItemConfig>(upgrade =>
        {
            // Gifts of ascensions may be free, and those without a price have no row.
            Expect(upgrade.permanent || (upgrade.cost?.Values.All(amount => amount > 0) == true && upgrade.cost.Count > 0), "is free");
            if (upgrade.cost != null)
            {
                Text(LocalizationManager.instance.GetText("upgrade_title_" + upgrade.name));
                Picture(SpriteManager.instance.GetUpgradeIcon(upgrade.name));
            }
            // Written out as text so that the lobbies can be counted wherever they stand in the
            // options.
            var lobbies = JsonUtil.Serialize(upgrade.effectOptions);
            // Split gives one piece more than there are hits: two mentions make 3. As that holds
            // for both sides, the numbers can be compared as they are.
            int Count(string side) => lobbies.Split("investment_" + side).Length;
            Expect(Count(AlignmentUtil.LIBERAL_ALIGNMENT) == Count(AlignmentUtil.CONSERVATIVE_ALIGNMENT), "favours a side");
            // An upgrade may come without an effect; only one that names a type needs a
            // description.
            if (!string.IsNullOrEmpty(upgrade.effectType))
                Text(BaseEffect.CreateEffect(upgrade.effectType, upgrade.effectOptions, "", 1)?.GetLocalizedDescription());
        }),
        [typeof(CostConfig)] = Rule<CostConfig>(cost =>
        {
            if (cost.parameters!.ContainsKey("itemType"))
                return; // Paid with copies of the very thing that is bought.
            // The answer doesn't matter. It is asked so that anything logged about the cost is
            // caught by Use and becomes a problem.
            CostHelper.CanCoverCost(cost, 1);
            Text(CostHelper.LocalizeCosts([cost]));
            Picture(CostHelper.GetCostIcon(cost));
        }),
        [typeof(RewardConfig)] = Rule<RewardConfig>(reward =>
        {
            Expect(reward.type != RewardType.None, "is no reward");
            // The text of a spell reward is asked for only when there are spells to take it from;
            // without them each such reward would be reported.
            if (reward.type != RewardType.Spell || SpellManager.instance.spellConfigsByName.Count > 0)
                Text(RewardHelper.LocalizeReward(reward));
            // Called only for what it may log, like the cost check above.
            RewardHelper.GetRewardLimit(reward);
            // Only these types are asked for a picture. Add a type here if its rewards get an
            // icon.
            if (reward.type is RewardType.Item or RewardType.Resource or RewardType.TimeWarp or RewardType.ResourceGambling or RewardType.GearBox)
                Picture(RewardHelper.GetRewardIcon(reward));
            if (reward.type == RewardType.SurpriseBoxPull)
                Expect(SurpriseBoxesManager.instance.TryGetSurpriseBoxByName(RewardHelper.GetSurpriseBoxName(reward), out _), "opens a box that there isn't");
            // Besides being above zero, the amount must stand in quotes in the config: "5" passes,
            // while a bare 5 is reported even though it is an amount.
            if (reward.type == RewardType.Resource)
                Expect(RewardHelper.GetResourceRewardAmount(reward) > 0 && reward.parameters!["resourceAmount"] is string, "needs an amount, written as a text");
            // A null key means that the reward needs no dialog text.
            if (RewardHelper.GetRewardDialogTextKey(reward) is { } key)
                Text(LocalizationManager.instance.GetText(key));
        }),
        [typeof(InvestmentsConfig)] = Rule<InvestmentsConfig>(lobbies =>
        {
            // What one side gets, the other gets too.
            string[] Offer(string side) => [.. lobbies.investments.Where(lobby => lobby.alignment == side)
                .Select(lobby => $"{lobby.cost} {lobby.bonus} {lobby.time} {JsonUtil.Serialize(lobby.ranks)}")];
            // Each lobby of a side becomes a line of its cost, bonus, time and ranks, and the two
            // lists must match line by line. Names are left out and may differ, but the order
            // counts: the same offers in another order are reported.
            Expect(Offer(AlignmentUtil.LIBERAL_ALIGNMENT).SequenceEqual(Offer(AlignmentUtil.CONSERVATIVE_ALIGNMENT)), "favours a side");
            // With a maxInvestmentAmount of 100, a rank that asks for 100 passes and one that asks
            // for 101 doesn't.
            Expect(lobbies.investments.TrueForAll(lobby => lobby.ranks.TrueForAll(rank => rank.requiredAmount <= lobbies.maxInvestmentAmount)), "has a rank that nobody can reach");
        }),
        [typeof(InvestmentItemConfig)] = Rule<InvestmentItemConfig>(lobby =>
        {
            Text(InvestmentManager.instance.GetLocalizedName(lobby.name));
            Picture(SpriteManager.instance.GetInvestmentIcon(lobby.name));
            // A lobby needs this sprite besides its icon; the two come from different managers.
            Expect(TemplateManager.instance.GetInvestmentSprite(lobby.name) != null, "has nobody who works there");
            Expect(lobby.cost > 0 && lobby.bonus > 0 && lobby.time > 0, "is free, idle or without an income");
        }),
        [typeof(ContractItemConfig)] = Rule<ContractItemConfig>(mission => Goal(mission, new ContractEntry(mission))),
        [typeof(TrophyItemConfig)] = Rule<TrophyItemConfig>(trophy =>
        {
            // Trophies of this type skip Goal altogether, so neither their texts and picture nor
            // their rewards are looked at there. The rewards still get their own rule when Visit
            // comes to them.
            if (trophy.type != TrophyType.EPIC_BADGE)
                Goal(trophy, new TrophyEntry(trophy));
        }),
        [typeof(ShopConfig)] = Rule<ShopConfig>(shop =>
        {
            foreach (var banner in shop.shopGroupGridItems!)
                Picture(SpriteManager.instance.GetShopBackground(banner.name));
            // An item passes if it refreshes in the shop or if its type is None.
            Expect(shop.featuredShopItems!.TrueForAll(item => item.needsRefreshInShop || item.type is ShopGridItemType.None), "has a special offer whose countdown stands still");
            // Both sides must agree: a spell grid item has to be sold as a spell group, and a
            // spell group has to be a spell grid item. Either one without the other is reported.
            Expect(shop.consumableShopItems!.TrueForAll(item => item.type == ShopGridItemType.ShopSpellGridItem == (item.purchaseType == ShopItemPurchaseType.SpellGroup)),
                "has spells that no box shows");
            Expect(shop.permanentShopItems!.TrueForAll(item => item.purchaseType == ShopItemPurchaseType.Resource), "has something to keep without a price");
            Expect(shop.hardCurrencyShopItems!.TrueForAll(item => item.purchaseType is ShopItemPurchaseType.IAP or ShopItemPurchaseType.OfferWall),
                "asks for gold where gold is sold");
        }),
        [typeof(ShopItemConfig)] = Rule<ShopItemConfig>(item =>
        {
            Text(item.GetLocalizedShopItemName());
            Text(item.GetLocalizedShopItemDescription());
            // Without an icon the name is null, which Picture reports.
            Picture(item.TryGetIconSpriteName(out var icon) ? icon : null);
            // Only these ways to buy are held to giving something; items with another purchase
            // type aren't asked for rewards here.
            if (item.purchaseType is ShopItemPurchaseType.IAP or ShopItemPurchaseType.Resource or ShopItemPurchaseType.Free)
                Expect(ShopManager.instance.GetShopItemRewards(item) is { Count: > 0 }, "sells nothing");
            if (item.purchaseType == ShopItemPurchaseType.Resource)
            {
                // The resource must be one that exists, and the price must be above zero unless it
                // is a tutorial item, which may cost nothing.
                Expect(ResourceManager.instance.GetResourceItemConfig(item.resourceType ?? "") != null && (item.resourceCost > 0 || item.isTutorialItem),
                    "costs nothing that there is");
            }
            // The cast cuts off where rounding doesn't: if the product comes out as 28.99999, the
            // cast gives 28 and the rounding 29, and the discount is reported. Another way of
            // writing the discount may be needed then.
            Expect((int)(item.discount * 100) == (int)MathF.Round(item.discount * 100), "loses a percent of its discount when that is counted");
            // True if all rewards are of the type, which also holds for an empty list.
            bool Gives(RewardType type) => item.rewards!.TrueForAll(reward => reward.type == type);
            // Types that aren't listed have no needs beyond those above.
            switch (item.type)
            {
                case ShopGridItemType.ShopStackeableAndTimedGridItem:
                    Expect(Gives(RewardType.Spell), "adds up the time of what isn't a spell");
                    break;
                case ShopGridItemType.CooleableShopGridItem:
                    Expect(item.purchaseType == ShopItemPurchaseType.Free && Gives(RewardType.SurpriseBoxPull) && item.cooldownDuration > 0, "is no gift");
                    break;
                case ShopGridItemType.ShopScalableGridItem:
                    Expect(ShopManager.instance.GetScalableBoxConfig(item.name) != null, "never turns");
                    // Such a box shows one step per reward, and each has its name, description and
                    // picture under the "name" in its parameters, not under that of the item.
                    foreach (var name in item.rewards!.Select(reward => (string)reward.parameters!["name"]!))
                    {
                        Text(LocalizationManager.instance.GetShopItemName(name));
                        Text(LocalizationManager.instance.GetShopItemDescription(name));
                        Picture(SpriteManager.instance.GetDefaultShopSpriteName(name));
                    }
                    break;
            }
            // The remaining texts and the picture belong to the popup, so items that don't show
            // one need none of them.
            if (!item.showPopup)
                return;
            foreach (var prefix in new[] { "OfferPopupTitle_", "OfferPopupMessage_", LocalizationPrefix.OFFER_POPUP_DESCRIPTION })
                Text(LocalizationManager.instance.GetText(prefix + item.name));
            Picture(SpriteManager.instance.GetOfferPopupIcon(item.name));
        }),
        [typeof(TutorialConfig)] = Rule<TutorialConfig>(tutorial =>
        {
            Expect(TutorialManager.CanPlay(tutorial), "is played by nobody");
            // Only these three kinds are asked for a pose and for pages of text.
            if (tutorial.typeName is not (nameof(NarratorTutorial) or nameof(AdsTutorial) or nameof(MarravistaTutorial)))
                return;
            Expect(tutorial.zararOdaStates is { Count: > 0 }, "has a narrator without a pose");
            // At least one page is asked for: with 0 steps that is name_1, with 3 steps name_1 to
            // name_3.
            for (var page = 1; page <= Math.Max(1, tutorial.zararOdaSteps); page++)
                Text(LocalizationManager.instance.GetText($"{tutorial.name}_{page}"));
        }),
        [typeof(GearShopConfig)] = Rule<GearShopConfig>(shop =>
        {
            // The value none isn't something to buy, so it needs no price; the other rarities each
            // need one above zero.
            var rarities = Enum.GetValues<GearRarity>().Where(rarity => rarity != GearRarity.none);
            Expect(rarities.All(rarity => shop.targetExchangeValues.Exists(price => price.type == rarity && price.amount > 0)), "has pieces that are never on offer");
            foreach (var item in shop.items)
            {
                // Only items that are swapped for pieces need a price in exchanges, which is found
                // by their rarityExchange.
                Expect(item.purchaseType != ShopItemPurchaseType.GearExchange || shop.exchanges.Exists(price => price.type == item.rarityExchange && price.amount > 0),
                    $"has no price for {item.name}");
                // Whoever sells a draw tells its odds, and an offer that comes again does so each time.
                var date = item.type == ShopGridItemType.ShopFixedDateGridItem && !item.isYearly
                    ? DateTimeOffset.FromUnixTimeSeconds(item.GetStartTimeStamp()).ToString("_MM/dd/yyyy", CultureInfo.InvariantCulture)
                    : "";
                // Only an item of a fixed date that isn't yearly has the date in its key, as
                // month, day and year in UTC. The invariant culture keeps the slashes the same on
                // each machine. The text must hold the {{odds}} mark itself, in its double braces.
                if (item.purchaseType == ShopItemPurchaseType.Resource && !item.isTutorialItem)
                    Expect(LocalizationManager.instance.GetText($"ShopGearItemInfo_{item.name}{date}").Contains("{{odds}}"), $"doesn't say what can be in {item.name}");
            }
        }),
        [typeof(UserEventDynamicSaleConfig)] = Rule<UserEventDynamicSaleConfig>(sale =>
        {
            EventSale(sale, UserEventSaleType.DYNAMIC);
            // The key is made of both names, so the same item needs a text of its own in each
            // sale.
            sale.saleItems!.ForEach(item => Text(LocalizationManager.instance.GetText($"{sale.name}_{item!.name}")));
        }),
        [typeof(UserEventTierSaleConfig)] = Rule<UserEventTierSaleConfig>(sale =>
        {
            EventSale(sale, UserEventSaleType.TIER);
            Text(LocalizationManager.instance.GetUserEventSaleDescription(sale.name!, null));
            foreach (var item in sale.saleItems!)
            {
                // Both the description and the picture go by the pair of sale and item.
                Text(LocalizationManager.instance.GetUserEventTierSaleItemDescription(sale.name!, item!.name!));
                Picture(SpriteManager.instance.GetUserEventSaleSprite($"{sale.name}_{item.name}"));
            }
        }),
        [typeof(CarouselConfig)] = Rule<CarouselConfig>(wall =>
        {
            // The names are looked up among the items that ShopManager has cached, so the shop
            // must be loaded before a carousel is checked.
            Expect(wall.items.TrueForAll(ShopManager.instance.cachedShopItemConfigsByName.ContainsKey), "shows what the shop doesn't have");
            wall.items.ForEach(item => Picture(SpriteManager.instance.GetShopBackground(item)));
        }),
        [typeof(AdOfferConfig)] = Rule<AdOfferConfig>(offer =>
        {
            Text(LocalizationManager.instance.GetText("sponsor_offer_" + offer.name));
            // The name of the sprite is put together here, with no manager asked for it.
            Picture("sponsor_offer_" + offer.name);
        }),
        [typeof(AdHocBonusConfig)] = Rule<AdHocBonusConfig>(bonus =>
        {
            Text(LocalizationManager.instance.GetText($"AdHocAds_{bonus.name}_present"));
            Text(LocalizationManager.instance.GetText($"AdHocAds_{bonus.name}_confirm"));
        }),
        [typeof(GameSalesConfig)] = Rule<GameSalesConfig>(sales =>
        {
            // The sales of all chains are put together first, so that a name used in two different
            // chains is noticed as well.
            var ofChains = sales.saleChains.SelectMany(chain => chain.sales).ToList();
            Expect(ofChains.DistinctBy(sale => sale.name).Count() == ofChains.Count, "has two sales of one name");
            // The first row decides. A sale without rows has no first one and is reported too.
            Expect(ofChains.TrueForAll(sale => sale.saleItems.FirstOrDefault()?.type == GameSaleItemType.IAP), "has a sale without a button beside the candidate");
            // Stricter than for the chains: here each row has to be a purchase, not only the
            // first.
            Expect(sales.surfacingSales!.sales.TrueForAll(sale => sale.saleItems.TrueForAll(row => row.type == GameSaleItemType.IAP)), "has a gift that nobody would remember");
            // These texts come on top of the title that the rule for GameSaleConfig asks for.
            // Pictures are asked for only in chains.
            sales.surfacingSales.sales.ForEach(sale => Text(LocalizationManager.instance.GetText("SurfacingSaleTitle_" + sale.name)));
            ofChains.ForEach(sale => Picture(SpriteManager.instance.GetSalesSprite(sale.name)));
        }),
        [typeof(GameSaleChainConfig)] = Rule<GameSaleChainConfig>(chain =>
        {
            Text(LocalizationManager.instance.GetText("GameSaleChainTitle_" + chain.name));
            Text(LocalizationManager.instance.GetText("GameSaleChainProgress_" + chain.name));
        }),
        [typeof(GameSaleConfig)] = Rule<GameSaleConfig>(sale => Text(LocalizationManager.instance.GetText("GameSaleTitle_" + sale.name))),
        [typeof(GameSaleItemConfig)] = Rule<GameSaleItemConfig>(row =>
        {
            // What comes back isn't used; the call is made so that a complaint about the bundles
            // is logged and caught.
            GameSalesManager.instance.GetActiveIAPBundle(row);
            // Either list may be missing and then counts as empty, so a row with only one of them
            // is still looked at.
            foreach (var name in (row.iapBundles ?? []).Concat(row.shopHighlights ?? []))
            {
                Text(LocalizationManager.instance.GetGameSaleDescription(name));
                Picture(SpriteManager.instance.GetGameSaleIcon(name));
            }
        }),
        [typeof(IAPBundleConfig)] = Rule<IAPBundleConfig>(bundle =>
        {
            Text(LocalizationManager.instance.GetShopItemName(bundle.name));
            // The productId must be what GetFullBundleName makes of the name, so the two have to
            // be changed together.
            Expect(bundle.productId == IAPManager.GetFullBundleName(bundle.name) && bundle.realMoneyValue > 0, "has no price, or another name in the store");
        }),
        [typeof(ScalableBoxConfig)] = Rule<ScalableBoxConfig>(box => Expect(box.loopTime > 0, "never turns")),
        [typeof(AscensionConfig)] = Rule<AscensionConfig>(ascension =>
            Expect(ascension.resourceTypesToReset.TrueForAll(type => ResourceManager.instance.GetResourceItemConfig(type) != null), "takes what there isn't")),
        [typeof(BankAccountConfig)] = Rule<BankAccountConfig>(account =>
        {
            // Beginnings of keys, each followed by the name of the account. A new text for
            // accounts needs its line here to be checked.
            string[] texts =
            [
                "BankAccountName_", "BankAccountProgress_", "BankAccountInfo_", "BankAccountInfo_ascension_", "BankAccountWithdrawal_",
                "toaster_title_", "toaster_description_",
            ];
            foreach (var text in texts)
                Text(LocalizationManager.instance.GetText(text + account.name));
            Picture(SpriteManager.instance.GetBankAccountIcon(account.name));
            Picture(SpriteManager.instance.GetDisabledBankAccountIcon(account.name));
            // A banner is needed for each value of the enum, so a new value asks for a new picture
            // from each account.
            foreach (var percent in Enum.GetValues<SpriteManager.OFFSHORE_PERCENT>())
                Picture(SpriteManager.instance.GetBankAccountBannerByPercent(account.name, percent));
            Expect(account.limit > 0 && account.deposits.Count == 3, "has no limit, or too few ways in");
            Expect(account.GetIAPBundleConfig() != null, "has no way out");
        }),
        [typeof(CandidatesConfig)] = Rule<CandidatesConfig>(elections =>
        {
            // A growth of 1 would leave the goal the same from election to election, so it has to
            // be above that.
            Expect(elections.electionGoalBase > 0 && elections.electionGoalGrowth > 1, "has elections that cost nothing or never get dearer");
            // The first milestone must be the one for level 0, or somebody below the first level
            // would have none.
            Expect(elections.milestones is [{ level: 0 }, ..], "leaves newcomers without a look");
            // Sorting keeps the order of equal levels, so two of the same level pass, while 0, 10,
            // 5 is reported because sorted it is 0, 5, 10.
            Expect(elections.milestones.SequenceEqual(elections.milestones.OrderBy(milestone => milestone.level)), "has its milestones out of order");
            foreach (var candidate in elections.candidates)
            {
                // The figure is really built, as its rig is known only from the component. The
                // template and the rig must exist, since neither is tested for first.
                var figure = Template.Get("politician_" + candidate.name).Build(new SceneObject("stage")).GetComponent<Figure>()!;
                foreach (var skin in elections.milestones.Select(milestone => milestone.skin ?? ""))
                    Expect(FigureRig.Get(figure.Rig)!.SkinNames.Contains(skin), $"has no {skin} for {candidate.name}");
                // Taken away at once, so that no figure is left over when the next candidate is
                // built.
                figure.Object.DestroyNow();
            }
        }),
        [typeof(CandidateItemConfig)] = Rule<CandidateItemConfig>(candidate =>
        {
            Text(LocalizationManager.instance.GetText("candidate_name_" + candidate.name));
            Text(LocalizationManager.instance.GetText("candidate_slogan_" + candidate.name));
            Picture(SpriteManager.instance.GetItemIcon(candidate.name));
            // The picture above is the item icon; the poster is a template and is asked for apart
            // from it.
            Expect(Template.Exists("poster_" + candidate.name), "has no poster");
        }),
        [typeof(CandidateMilestoneConfig)] = Rule<CandidateMilestoneConfig>(milestone =>
        {
            Expect(!string.IsNullOrEmpty(milestone.templateSuffix), "lets nobody onto the stage");
            Picture(SpriteManager.instance.GetSpriteName(milestone.background ?? ""));
            // A milestone may give no item, but one that it names must exist.
            Expect(milestone.itemName == null || ItemManager.instance.GetItemConfig(milestone.itemName) != null, "gives what there isn't");
        }),
        [typeof(InvestmentSpeedBoostConfig)] = Rule<InvestmentSpeedBoostConfig>(boost =>
        {
            // The longest boost may equal the default one but not be shorter: 60 and 60 pass, 60
            // and 30 don't.
            Expect(boost.defaultBoostDuration > 0 && boost.maxBoostDuration >= boost.defaultBoostDuration, "has no boost");
            // An unknown item and one without effects are reported alike.
            Expect(boost.speedBoostItems.TrueForAll(item => ItemManager.instance.GetItemConfig(item)?.effects is { Count: > 0 }), "names an item that pushes nothing");
        }),
        [typeof(CraftingRecipeConfig)] = Rule<CraftingRecipeConfig>(recipe =>
        {
            Expect(recipe.costs is { Count: > 0 }, "costs nothing, so none can be made");
            // The first reward decides what the recipe is. If it is a gamble, the part below looks
            // at its odds; if not, it is a card with one reward and at most two costs, and the
            // rule ends here.
            if (recipe.rewards.FirstOrDefault() is not { type: RewardType.ResourceGambling } gamble)
            {
                Text(LocalizationManager.instance.GetCraftingRecipeName(recipe.name));
                Expect(recipe.rewards.Count == 1 && recipe.costs is { Count: < 3 }, "doesn't fit on its card");
                Picture(RewardHelper.GetRewardIcon(recipe.rewards[0]));
                Text(RewardHelper.LocalizeRewardAmount(recipe.rewards[0], 1));
                return;
            }
            var odds = GamblingRewardConfig.ReadAll(gamble.parameters).Select(option => option.probability).ToList();
            // Decimal fractions rarely add up exactly, so a small difference is let pass: 0.5, 0.3
            // and 0.2 are fine, 0.5, 0.3 and 0.1 aren't.
            Expect(odds.Count >= 3 && Math.Abs(odds.Sum() - 1) < 0.0001, "has odds that don't add up, or fewer than three");
            // For a gamble the name is itself the key of the text and the name of the sprite, with
            // nothing put before it.
            Text(LocalizationManager.instance.GetText(recipe.name));
            Picture(SpriteManager.instance.GetSpriteName(recipe.name));
        }),
        [typeof(GachaBoxConfig)] = Rule<GachaBoxConfig>(box =>
        {
            Text(LocalizationManager.instance.GetGachaBoxName(box.name));
            Text(GachaBoxManager.instance.LocalizeGachaBoxName(box.name));
            Text(GachaBoxManager.instance.LocalizeGachaBoxPullDescription(box.name));
            // Two entries of one name are reported even if their rewards differ.
            Expect(box.boxItems.Select(item => item.name).Distinct().Count() == box.boxItems.Count, "holds two things of one name");
            Expect(box.boxItems.TrueForAll(item => item.count <= Chance.MOST_COPIES), "holds more than a box can");
            // An entry needs copies, rewards and a rarity; lacking one of the three is enough to
            // be reported.
            Expect(box.boxItems.TrueForAll(item => item is { count: > 0, rewards.Count: > 0, rarity: not GachaBoxItemRarity.None }), "holds something that nobody can get");
            // A promised draw never gives the last of them.
            var last = box.boxItems.FindLast(item => item.rarity != GachaBoxItemRarity.Common)?.rarity;
            // Only boxes with a forceNonCommonPull of 1 or more make a promise. The order of the
            // entries counts, as the last that isn't common must be rare. A box of nothing but
            // common things has no such entry and is reported.
            Expect(box.forceNonCommonPull < 1 || last == GachaBoxItemRarity.Rare, "keeps its promise with everything but something precious");
        }),
        [typeof(UserEventsConfig)] = Rule<UserEventsConfig>(events =>
        {
            // Sorted by start, since the checks below compare neighbours and take the last run for
            // the end.
            var runs = events.GetRuns().OrderBy(run => run.GetStartTimestamp()).ToList();
            // The last run has to end less than four weeks before the greatest 32-bit timestamp,
            // or after it.
            Expect(runs[^1].GetEndTimestamp() > int.MaxValue - 4 * 7 * TimeHelper.DAY, "comes to an end: let the last runs repeat");
            // Two in the same week are fine: the upper one counts.
            var weeks = runs.ConvertAll(run => (Start: run.GetStartTimestamp(), End: run.GetEndTimestamp())).Distinct().ToList();
            // Runs with the same start and end were made one by Distinct, so twins don't count as
            // an overlap. The gap may be from 0 to 86400 seconds: if a run ends at 1000, the next
            // may start at 1000 or at 87400, but not at 999 or 87401.
            Expect(weeks.Zip(weeks.Skip(1)).All(two => two.Second.Start - two.First.End is >= 0 and <= 86400), "has runs that overlap, or more than a day without one");
        }),
        [typeof(UserEventScheduleConfig)] = Rule<UserEventScheduleConfig>(run =>
        {
            // Three digits and a semicolon: "012;reef" passes, "12;reef" doesn't.
            Expect(Regex.IsMatch(run.name, @"^\d{3};"), "has no number before its name, so its profile would be kept for ever");
            Expect(ItemManager.instance.GetItemConfig(run.highlightItem) != null, "shows a badge that there isn't");
            // Asked with both true and false, as each may lead to another group of prizes.
            Expect(run.GetProgressionLeaderboardRewardGroup(true) != null && run.GetProgressionLeaderboardRewardGroup(false) != null, "has no prizes");
        }),
        [typeof(SurpriseBox)] = Rule<SurpriseBox>(box =>
        {
            Expect(box.items.TrueForAll(item => SurpriseBoxesManager.instance.TryGetSurpriseItemByName(item.name, out _)), "holds what there isn't");
            // At least one item must have an empty list of conditions and a chance above zero, or
            // somebody who meets no condition would draw nothing.
            Expect(box.items.Exists(item => item is { prereqs.Count: 0, pullProbability: > 0 }), "is empty for new players");
            // A missing list isn't the same as an empty one here: null is reported, while an empty
            // list means no conditions.
            Expect(box.items.TrueForAll(item => item.prereqs != null), "holds something that never comes out");
        }),
        [typeof(GearComponent)] = Rule<GearComponent>(component =>
        {
            Expect(component.effects is { Count: > 0 }, "does nothing");
            // Asked of bonuses too, and so before they leave the rule.
            Lasting(component.effects);
            if (component.type == GearComponentType.bonus)
                return; // It has the name of its set.
            Text(LocalizationManager.instance.GetGearComponentName(component.name));
            Picture(SpriteManager.instance.GetGearItemIconUi(component.name));
            // A badge is described but not worn, so it leaves before the checks of piece, bone and
            // set.
            if (component.type == GearComponentType.badge)
            {
                Text(LocalizationManager.instance.GetGearComponentDescription(component.name));
                Text(LocalizationManager.instance.GetText("GearBadgeComponentInfo_" + component.name));
                return;
            }
            Text(LocalizationManager.instance.GetGearItemBonusDescription(component.name));
            Expect(component.gearPiece != GearSetPiece.none && component.boneName is { Length: > 0 }, "can't be worn");
            Expect(GearSystemManager.instance.TryGetGearSetForItem(component.name, out _), "belongs to no set");
        }),
        [typeof(GearSet)] = Rule<GearSet>(set =>
        {
            Text(LocalizationManager.instance.GetGearSetName(set.name));
            Text(LocalizationManager.instance.GetGearSetDescription(set.name));
            // A name that isn't known becomes none, so that one look at the pieces finds both
            // unknown items and items without a place.
            var pieces = set.items.ConvertAll(item => GearSystemManager.instance.TryGetGearItemByName(item, out var piece) ? piece.gearPiece : GearSetPiece.none);
            // Four different pieces are needed. Two hats among four items leave only three and are
            // reported.
            Expect(pieces.Distinct().Count() == 4 && !pieces.Contains(GearSetPiece.none), "doesn't dress everything once");
            Expect(GearSystemManager.instance.TryGetGearBadgeByName(set.completionBadge, out _) && GearSystemManager.instance.TryGetGearBonusByName(set.equipReward, out _),
                "has no badge or no bonus");
        }),
        [typeof(GearBox)] = Rule<GearBox>(box =>
        {
            Text(LocalizationManager.instance.GetGearBoxName(box.name));
            Expect(box.items.Values.All(copies => copies <= Chance.MOST_COPIES), "holds more than a box can");
            // Keys are the names of gear items and values are how many copies there are, so each
            // name must be known and each number above zero.
            Expect(box.items.Count > 0 && box.items.All(item => item.Value > 0 && GearSystemManager.instance.TryGetGearItemByName(item.Key, out _)), "holds what there isn't");
        }),
        [typeof(SurpriseItem)] = Rule<SurpriseItem>(item =>
        {
            Text(LocalizationManager.instance.GetText("SurpriseItemName_" + item.name));
            Text(LocalizationManager.instance.GetText("SurpriseItemDescription_" + item.name));
            Text(LocalizationManager.instance.GetText("rarity_" + item.rarity));
            Picture(SpriteManager.instance.GetSurpriseItemIconUi(item.name, false));
            // The colour isn't used; a rarity that it complains about shows up in the log.
            SurpriseBoxesManager.instance.GetRarityColor(item.rarity);
        }),
    };

    /// <summary>
    /// Grows from check to check and is never emptied here, so one instance can go through many
    /// files and be asked once at the end.
    /// </summary>
    public List<string> Problems { get; } = [];

    /// <summary>Its things are there only while the event is played. The first word of its name says which one it belongs to.</summary>
    public static bool IsOfEvent(string path) => path.Contains("user_events/") || EventWords.Contains(FirstWord(path));

    /// <summary>
    /// Worked out anew at each use from the names of the files in that folder, so a new event needs
    /// no entry in this class.
    /// </summary>
    static HashSet<string> EventWords => [.. AssetFiles.List("data/config/user_events").Select(FirstWord)];

    /// <summary>
    /// "data/reef_items.json" gives "reef". A name without an underscore is given back whole.
    /// </summary>
    static string FirstWord(string path) => Path.GetFileNameWithoutExtension(path).Split('_')[0];

    /// <summary>The record type of a file goes by its name: "game_help" is read as GameHelpConfig. A catalogue's parts lie in a folder of their own.</summary>
    public void CheckFile(string path, string text)
    {
        // Set before the type is known, so that a file without a record type is named in the
        // problem.
        m_place = path;
        var key = Path.GetFileNameWithoutExtension(path);
        // The word of the event is cut off so that its files are read like the common ones.
        // Without an underscore IndexOf gives -1, the cut starts at 0 and the name stays whole.
        if (IsOfEvent(path))
            key = key[(key.IndexOf('_') + 1)..]; // reef_items
        // The name of the file goes first, then the folder, and only when neither is listed is the
        // type looked for by name.
        if (!s_otherTypes.TryGetValue(key, out var type) && !s_folderTypes.TryGetValue(Path.GetFileName(Path.GetDirectoryName(path)) ?? "", out type))
        {
            // "game_help" becomes "gamehelpConfig", which matches because letter case is ignored.
            // The type is looked for in the assembly of GameConfig, whatever its namespace.
            var name = key.Replace("_", "") + "Config";
            type = typeof(GameConfig).Assembly.GetTypes().FirstOrDefault(known => known.Name.Equals(name, StringComparison.OrdinalIgnoreCase));
            Expect(type != null, "has no record type");
        }
        // Null here means either a file that is free in form or one just reported; there is
        // nothing to hold it against in both cases.
        if (type != null)
            Check(path, text, type);
    }

    /// <summary>
    /// The keys are checked on the raw text, since a finished record no longer shows a key that had
    /// no field. Text that isn't JSON throws at the parsing and doesn't become a problem.
    /// </summary>
    public void Check(string place, string text, Type type)
    {
        CheckKeys(JsonNode.Parse(text), type, place);
        Visit(JsonUtil.Deserialize(text, type), place);
    }

    /// <summary>
    /// Goes down the JSON and the type side by side. Only names are compared, not values: numbers,
    /// texts and nulls have no members and end the descent.
    /// </summary>
    void CheckKeys(JsonNode? node, Type type, string place)
    {
        // A nullable struct has none of the fields of the struct it holds, so the type inside is
        // taken.
        type = Nullable.GetUnderlyingType(type) ?? type;
        if (node is JsonArray elements && type.IsGenericType)
        {
            for (var i = 0; i < elements.Count; i++)
                CheckKeys(elements[i], type.GenericTypeArguments[0], $"{place}[{i}]");
        }
        foreach (var (name, value) in (node as JsonObject)?.ToArray() ?? [])
        {
            // Must come before the look at fields, because the keys of a map are content and may
            // be anything. Only its values are checked, against the second type argument.
            if (type.IsAssignableTo(typeof(IDictionary)))
                CheckKeys(value, type.GenericTypeArguments[1], place + "." + name);
            else if (type.GetField(name) is { } field)
                CheckKeys(value, field.FieldType, place + "." + name);
            else if (type != typeof(object))
                Problems.Add($"{place}.{name}: {type.Name} has no such key");
        }
    }

    /// <summary>
    /// Goes through a record and all that hangs on it, depth first. Only public instance fields are
    /// followed, so what a record holds in properties isn't reached from here.
    /// </summary>
    void Visit(object? value, string place)
    {
        m_place = place;
        // Texts, numbers, enums and other value types are the ends of the walk and have no rules.
        if (value == null || value is string || value.GetType().IsValueType)
            return;
        // Must stand before the test for maps, which it would pass as well. Parameters are read by
        // the rules of their owners, and conditions by VisitConditions.
        if (value is Parameters)
            return;
        if (value is IDictionary map)
        {
            foreach (DictionaryEntry entry in map)
                Visit(entry.Value, $"{place}.{entry.Key}");
            return;
        }
        if (value is IList list)
        {
            for (var i = 0; i < list.Count; i++)
                Visit(list[i], $"{place}[{i}]");
            return;
        }
        // Runs before the fields are visited, as each visit below moves m_place away from this
        // record.
        if (m_rules.TryGetValue(value.GetType(), out var rule))
            Use(() => rule(value));
        foreach (var field in value.GetType().GetFields().Where(field => !field.IsStatic))
        {
            var member = field.GetValue(value);
            Visit(member, place + "." + field.Name);
            // Visit passes over the single conditions, so they get their turn here. The name of
            // the field is all that tells objectives from prerequisites.
            if (member is List<Parameters> conditions)
                VisitConditions(conditions, place + "." + field.Name, field.Name == "objectives");
        }
    }

    /// <summary>
    /// Tries each condition out, then goes into those it is made of: "list" holds them for an
    /// objective, "prerequisites" for a prerequisite. These are still raw JSON, so they are written
    /// out and read back as parameters. The second child of the first condition is then placed at
    /// "prereqs[0][1]".
    /// </summary>
    void VisitConditions(List<Parameters> conditions, string place, bool areObjectives)
    {
        for (var i = 0; i < conditions.Count; i++)
        {
            m_place = $"{place}[{i}]";
            var condition = conditions[i];
            // An end date must be yearly, except below a field named schedules, where a run may
            // end for good.
            Expect(DictParserUtil.ParseType(condition) != PrerequisiteType.END || DictParserUtil.IsYearly(condition) || place.Contains(".schedules["), "is over one day: let it come every year");
            // An objective has to give a result. For a prerequisite, met or not is both fine, and
            // only what is logged counts.
            if (areObjectives)
                Use(() => Expect(ObjectiveHelper.EvaluateObjective(condition) != null, "is no objective"));
            else
                Use(() => PrerequisiteHelper.CheckPrerequisite(condition));
            // Those that it is made of may not have had their turn.
            if (condition.GetValueOrDefault(areObjectives ? "list" : "prerequisites") is JsonArray children)
                VisitConditions(JsonUtil.Deserialize<List<Parameters>>(children.ToJsonString())!, m_place, areObjectives);
        }
    }

    /// <summary>Whatever the game has to say about it is a problem.</summary>
    void Use(Action use)
    {
        // The lines have to be read before the capture is disposed of. An exception isn't caught
        // here and ends the whole check.
        using var log = new LogCapture();
        use();
        // Info lines are no complaints, and those about an unhandled reward type are let pass as
        // well.
        foreach (var line in log.Lines.Where(line => !line.StartsWith(nameof(LogKind.Info)) && !line.Contains("Unhandled reward type")))
            Problems.Add($"{m_place}: {line}");
    }

    /// <summary>Effects that are given anew after every restart must be ones that can be taken back, and can be told apart by their type.</summary>
    void Lasting(List<EffectConfig>? effects)
    {
        // No list counts as an empty one, which passes both checks.
        var types = effects?.Select(effect => effect.effectType).ToList() ?? [];
        Expect(types.Distinct().Count() == types.Count, "has two effects of one type");
        Expect(!types.Exists(type => type is "GrantCandidateLevels" or "ProgressToLevel" or "ModifyGameplayStatBase"), "has an effect that would add up at every restart");
    }

    /// <summary>Without an end and an event of its own it would be on everywhere.</summary>
    void EventSale(UserEventSaleConfig sale, string type)
    {
        // What both kinds of event sale need; each rule calls it with the type that its record
        // must have.
        Text(LocalizationManager.instance.GetUserEventSaleName(sale.name!));
        Picture(SpriteManager.instance.GetUserEventSaleSprite(sale.name));
        sale.saleItems!.ForEach(item => Text(LocalizationManager.instance.GetText("UserEventSaleItemName_" + item!.name)));
        Expect(sale.type == type && sale.endAt > sale.startAt && !string.IsNullOrEmpty(sale.userEventTemplateName), "is another kind of sale, or has no time or place");
        // The quotes around the name keep a longer name that only begins with it from counting.
        Expect(JsonUtil.Serialize(sale.prereqs).Contains($"\"{sale.userEventTemplateName}\""), "would be seen in other events");
    }

    /// <summary>Its row adds up what waits, so all tiers have to pay the same thing.</summary>
    void Goal(GoalItemConfig config, GoalEntry goal)
    {
        // Tiers are counted from 1, and the last one is included.
        for (var tier = 1; tier <= goal.GetMaxTier(); tier++)
            Text(goal.GetLocalizedTitle(tier));
        Text(goal.GetLocalizedDescription());
        Picture(SpriteManager.instance.GetTrophyIcon(config.name));
        // Rewards are compared by type and, if they have one, by resource. Two of gold make one
        // pair and pass; gold and an item make two and don't. Having no rewards is reported as
        // well.
        Expect(config.rewards?.Select(reward => (reward.type, reward.parameters?.GetValueOrDefault("resourceType"))).Distinct().Count() == 1, "pays different things");
    }

    /// <summary>
    /// Lets rules for different types lie in one dictionary. The cast holds as long as an entry's
    /// key is the same type as its T, because Visit looks up by the object's own type.
    /// </summary>
    static Action<object> Rule<T>(Action<T> rule) => value => rule((T)value);

    /// <summary>The key of a missing text is shown in its place, in brackets as a tag is.</summary>
    void Text(string? text) => Expect(!string.IsNullOrEmpty(text) && !Regex.IsMatch(text, @"<\w{2,}>"), "lacks a text: " + text);

    /// <summary>
    /// Having a name isn't enough: the sprite must exist too, so a manager that only puts a name
    /// together is checked as well.
    /// </summary>
    void Picture(string? sprite) => Expect(!string.IsNullOrEmpty(sprite) && Sprites.Exists(sprite), "lacks a picture");

    /// <summary>
    /// The trouble is written to follow the place, as in "items[3] is free". It doesn't throw, so
    /// the code after a failed check still runs and has to cope with what was just reported.
    /// </summary>
    void Expect(bool holds, string trouble)
    {
        if (!holds)
            Problems.Add($"{m_place} {trouble}");
    }
}
