namespace Quillfen;

/// <summary>The prize that a place pays, by name and picture. Those of each event have names of their own.</summary>
public sealed class EventLeaderboardPrize : Component
{
    public Image icon = null!;
    public Text label = null!;

    /// <summary>The tier is counted from 0, and the event, named by its template, is the one being played where none is given.</summary>
    public static string GetName(int tier, string? template = null) => GetOwn(tier, template, LocalizationManager.instance.HasText) is { } key
        ? LocalizationManager.instance.GetText(key)
        : LocalizationManager.instance.GetEventLeaderboardRewardTierTitle(tier);

    public static string GetIcon(int tier, string? template = null) => SpriteManager.instance.GetSpriteName(
        GetOwn(tier, template, key => SpriteManager.instance.GetSpriteName(key, suppressDebugLog: true) != "") ?? $"event_prize_{tier}");

    public void Show(int tier, string? template = null) => (icon.Sprite, label.Value) = (GetIcon(tier, template), GetName(tier, template));

    /// <summary>Shows what the player would get now; nothing for who isn't on the board.</summary>
    public void Populate(PlayerLeaderboardEntry? entry) => Show(entry, tier => GetName(tier), tier => tier);

    /// <summary>Shows the next better one, and how many places it is away.</summary>
    public void PopulateNext(PlayerLeaderboardEntry? entry) =>
        Show(entry, tier => LeaderboardTexts.Get("event_board_away", "places", LeaderboardTexts.FormatNumber(entry!.Position + 1 - GetBounds()[tier])), tier => tier - 1);

    void Show(PlayerLeaderboardEntry? entry, Func<int, string> describe, Func<int, int> choose)
    {
        var tier = entry != null && LeaderboardV2Manager.instance.TryGetTierIndexFromPosition(entry.Position, out var own) ? choose(own) : -1;
        var isThere = tier >= 0 && tier < GetBounds().Count;
        Object.SetActive(isThere);
        if (isThere)
            (icon.Sprite, label.Value) = (GetIcon(tier), describe(tier));
    }

    static List<int> GetBounds() => LeaderboardV2Manager.instance.TryGetEventLeaderboardTiers(out var bounds) ? bounds : [];

    static string? GetOwn(int tier, string? template, Func<string, bool> exists)
    {
        var key = $"event_prize_{template ?? UserEventManager.instance.GetActivatedTemplateName()}_{tier}";
        return exists(key) ? key : null;
    }
}
