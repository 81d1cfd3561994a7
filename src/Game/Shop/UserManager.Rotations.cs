namespace Quillfen;

/// <summary>What the shop's rotating offers have shown already, in the player's profile.</summary>
public sealed partial class UserManager
{
    public Dictionary<string, bool>? GetRotatedPoliticianShopItems(GameMode gameMode) =>
        GetUser(gameMode) is { } user ? user.rotatedPoliticianShopItem ??= [] : null;

    public bool IsPoliticianItemOnRotationList(string key, GameMode gameMode) => GetRotatedPoliticianShopItems(gameMode)?.ContainsKey(key) ?? false;

    public bool GetRotatedPoliticianShopItemValue(string politician, GameMode gameMode) =>
        GetRotatedPoliticianShopItems(gameMode)?.GetValueOrDefault(politician) ?? false;

    public void SetRotatedPoliticianShopItem(string politician, bool value, GameMode gameMode) =>
        Store(GetRotatedPoliticianShopItems(gameMode), politician, value);

    public Dictionary<string, ScalableRotationModel>? GetScalableRotationModels(GameMode gameMode) =>
        GetUser(gameMode) is { } user ? user.scalableRotationModels ??= [] : null;

    /// <summary>A new record, not yet part of the profile, where there is none.</summary>
    public ScalableRotationModel GetScalableRotationModel(string boxName, GameMode gameMode) =>
        GetScalableRotationModels(gameMode)?.GetValueOrDefault(boxName) ?? new ScalableRotationModel();

    public void SetScalableRotationModel(string boxName, ScalableRotationModel value, GameMode gameMode) =>
        Store(GetScalableRotationModels(gameMode), boxName, value);
}
