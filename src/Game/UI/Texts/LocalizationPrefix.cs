/*
 * Holds the fixed beginnings of text keys, to which the name of a thing is joined: ITEM_NAME and
 * "Sword" give "ItemName_Sword". The values are data shared with the text table, so a change here
 * needs the same change in the table's keys.
 */
namespace Quillfen;

/// <summary>Beginnings of text keys; the name of the thing follows.</summary>
public static class LocalizationPrefix
{
    public const string DIALOG_TITLE = "DialogTitle_";
    public const string ALERT_TITLE = "AlertTitle_";
    public const string ALERT_MESSAGE = "AlertMessage_";
    public const string CONFIRM_TITLE = "ConfirmTitle_";
    public const string CONFIRM_MESSAGE = "ConfirmMessage_";
    public const string LOADING_MESSAGE = "LoadingMessage_";
    public const string RESOURCE_NAME = "ResourceName_";
    public const string RESOURCE_DESCRIPTION = "ResourceDescription_";
    public const string ITEM_NAME = "ItemName_";
    public const string ITEM_DESCRIPTION = "ItemDescription_";
    public const string SPELL_NAME = "SpellName_";
    public const string SPELL_GROUP_NAME = "SpellGroupName_";
    public const string SPELL_GROUP_DESCRIPTION = "SpellGroupDescription_";
    /// <summary>
    /// Lower case with underscores, unlike its neighbours, so the value can't be worked out from
    /// their pattern.
    /// </summary>
    public const string CRAFTING_RECIPE_NAME = "crafting_recipe_title_";
    public const string GACHA_BOX_NAME = "GachaBoxName_";
    public const string GRANT_MESSAGE = "GrantMessage_";
    public const string BANK_ACCOUNT_NAME = "BankAccountName_";
    public const string GAME_SALE_DESCRIPTION = "GameSaleDescription_";
    public const string PROGRESSION_LEADERBOARD_TIER = "ProgressionLeaderboardTier_";
    public const string OFFER_POPUP_DESCRIPTION = "OfferPopupDescription_";
    public const string GEAR_SET_NAME = "GearSetName_";
    public const string GEAR_COMPONENT_NAME = "GearComponentName_";
    public const string GEAR_COMPONENT_DESCRIPTION = "GearComponentDescription_";
    public const string GEAR_SET_PIECE_BONUS = "GearSetPieceBonus_";
    public const string GEAR_SET_EQUIPED_BONUS = "GearSetEquipedBonus_";
    /// <summary>
    /// This contains the whole of ITEM_NAME's value, "ItemName_", but doesn't start with it. Code
    /// that tells keys apart has to compare their beginnings, not search inside them.
    /// </summary>
    public const string SHOP_ITEM_NAME = "ShopItemName_";
    public const string SUB_GROUP_SHOP_ITEM_NAME = "SubGroupShopItemName_";
    public const string SHOP_ITEM_DESCRIPTION = "ShopItemDescription_";
}
