namespace Quillfen;

/// <summary>A step of the prize ladder: its places, its name, and all that is in it.</summary>
public sealed class EventLeaderboardRewardGridItem : Component
{
    [Missing("Unable to refresh tier title. Null label reference")]
    public Text labelTierTitle = null!;
    public Text labelPrize = null!;
    public Image prizeIcon = null!;
    public List<EventLeaderboardRewardComponent> rewardComponents = null!;

    [Missing("Unable to highlight this item. Null image reference")]
    public Image imageBackgound = null!;

    /// <summary>What the prize stands on. The higher the step, the rarer.</summary>
    public Image tile = null!;

    /// <summary>On the step where the player is.</summary>
    public SceneObject ownMark = null!;

    [Names(NameKind.Sprite)]
    public string[] tiles = ["hero-legendary", "hero-epic", "hero-rare", "hero-uncommon"];

    /// <summary>Faces of an ordinary step and of one's own.</summary>
    [Names(NameKind.Sprite)]
    public string[] backgrounds = ["card-race", "card-race-on"];

    public void Populate(int tierIndex, bool highlight)
    {
        TryToHighlight(highlight);
        RefreshTierTitle(tierIndex);
        RefreshRewards(tierIndex);
    }

    public bool TryToHighlight(bool highlight)
    {
        imageBackgound.Sprite = backgrounds[highlight ? 1 : 0];
        ownMark.SetActive(highlight);
        return highlight;
    }

    public void RefreshTierTitle(int index)
    {
        labelTierTitle.Value = LocalizationManager.instance.GetEventLeaderboardRewardTierTitle(index);
        labelPrize.Value = EventLeaderboardPrize.GetName(index);
        labelPrize.Object.SetActive(labelPrize.Value != labelTierTitle.Value);
        tile.Sprite = tiles[Math.Clamp(index, 0, tiles.Length - 1)];
        prizeIcon.Sprite = EventLeaderboardPrize.GetIcon(index);
    }

    /// <summary>As many as it has room for.</summary>
    public void RefreshRewards(int index)
    {
        var run = UserEventManager.instance.activatedSchedule;
        var rewards = run?.GetProgressionLeaderboardRewardGroup(requestDefaultVersion: false)?.ElementAtOrDefault(index);
        for (var i = 0; i < rewardComponents.Count; i++)
            rewardComponents[i].Populate(rewards?.ElementAtOrDefault(i), run?.templateName);
    }
}
