namespace Quillfen;

public sealed class SpriteManager : ManagerSingleton<SpriteManager>
{
    public void UpdateCSV(string table)
    {
    }

    public string GetSpriteName(string key, bool suppressDebugLog = false) => Sprites.Exists(key) ? key : "";

    public string GetSprite(string? spriteName, string defaultSpriteName = "") =>
        !string.IsNullOrEmpty(spriteName) && Sprites.Exists(spriteName) ? spriteName : defaultSpriteName;

    public string GetItemIcon(string itemName) => GetSpriteName("item_icon_" + itemName);

    public string GetResourceIcon(string resourceType) => GetSpriteName("resource_icon_" + resourceType);
}
