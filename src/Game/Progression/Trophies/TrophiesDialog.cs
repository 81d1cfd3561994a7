using System.Globalization;

namespace Quillfen;

/// <summary>The cabinet: every trophy of a type stands in it, won or not, and below it says how each is won.</summary>
public sealed class TrophiesDialog : BaseDialog
{
    const int FEW = 12;

    /// <summary>Text keys of the title and of the count, by type.</summary>
    static readonly Dictionary<string, (string title, string count)> s_texts = new()
    {
        [TrophyType.TROPHY] = ("DialogTitle_TrophiesDialog", "TrophyCount"),
        [TrophyType.SECRET_UPGRADE] = ("DialogTitle_TrophiesDialog_SecretUpgrade", "SecretUpgradeCount"),
        [TrophyType.USER_EVENT_ACHIEVEMENT] = ("DialogTitle_TrophiesDialog_UserEventAchievements", "UserEventAchievementCount"),
    };

    public Text trophyCount = null!;

    /// <summary>There for whoever would have to collect one after the other.</summary>
    public SceneObject collectAllButton = null!;
    public ResourceGridItem premiumCurrencyContainer = null!;
    public CellList trophies = null!;

    /// <summary>The cabinet for so few that they have room to be large.</summary>
    public CellList fewTrophies = null!;
    public SceneObject cabinet = null!;
    public SceneObject smallCabinet = null!;
    public CellList trophyGridItems = null!;

    CellList? m_shelves;

    public string trophyType { get; private set; } = "";

    static TrophyManager manager => TrophyManager.instance;

    /// <summary>How many of a type the player has, out of how many; "" for a type that has no cabinet.</summary>
    public static string GetCountText(string type) => !s_texts.TryGetValue(type, out var texts) ? Refuse(type) : LocalizationManager.instance.GetText(texts.count, new()
    {
        ["current"] = manager.GetCurrentTrophyCount(type).ToString(CultureInfo.InvariantCulture),
        ["max"] = manager.GetMaxTrophyCount(type).ToString(CultureInfo.InvariantCulture),
    });

    public void Populate(string type)
    {
        trophyType = type;
        SetTitleText(s_texts.TryGetValue(type, out var texts) ? LocalizationManager.instance.GetText(texts.title) : Refuse(type));
        var entries = manager.GetTrophyEntriesByType(type) ?? [];
        var areFew = entries.Count <= FEW;
        cabinet.SetActive(!areFew);
        smallCabinet.SetActive(areFew);
        m_shelves = areFew ? fewTrophies : trophies;
        m_shelves.Fill(entries, (TrophyShelfItem place, TrophyEntry entry) => place.Populate(entry));
        trophyGridItems.Fill(entries.OrderBy(entry => entry.HasUnclaimedRewards() || entry.isNew ? 0 : 1),
            (TrophiesGridItem row, TrophyEntry entry) => row.Populate(entry));
        RefreshHeader();
    }

    public void OnCollectAllClick()
    {
        manager.StartStep(ClaimAll([.. manager.GetTrophyEntriesByType(trophyType)!.Where(entry => entry.HasUnclaimedRewards())]));
        AudioManager.instance.Play("gain_money");
        if (premiumCurrencyContainer.icon is { } gold)
            MoneyFly.Send(collectAllButton, gold.Object, coins: 12, sprite: gold.Sprite);
    }

    public void Refresh()
    {
        RefreshHeader();
        foreach (var place in m_shelves?.Cells<TrophyShelfItem>() ?? [])
            place.Refresh();
        foreach (var row in trophyGridItems.Cells<TrophiesGridItem>())
            row.Refresh();
    }

    protected override void OnCreate() => manager.trophiesUpdatedCallbacks.Add(Refresh);

    /// <summary>One a frame, as each is saved. Who closes the cabinet meanwhile gets all the same.</summary>
    static Steps ClaimAll(TrophyEntry[] entries)
    {
        foreach (var entry in entries)
        {
            manager.ClaimTrophy(entry);
            yield return Wait.Frame;
        }
    }

    static string Refuse(string type)
    {
        Log.Warning("Unsupported trophy type " + type);
        return "";
    }

    void RefreshHeader()
    {
        trophyCount.Value = GetCountText(trophyType);
        collectAllButton.SetActive(manager.GetTrophyEntriesByType(trophyType)?.Count(entry => entry.HasUnclaimedRewards()) > 1);
        premiumCurrencyContainer.Object.SetActive(GameManager.instance.gameMode == GameMode.Default);
    }
}
