namespace Quillfen;

/// <summary>The player's place on the board of an event, before the banner of that event. Who isn't on it yet finds only the banner.</summary>
public sealed class EventLeaderboardPlayerInfoPanel : LeaderboardPlayerInfoPanel
{
    [Missing("Unable to populate background image. Null inspector reference")]
    public Image imageBackground = null!;
    public SceneObject completionTimeContainer = null!;
    public SceneObject levelContainer = null!;

    /// <summary>In place of all that is missing.</summary>
    public SceneObject unrankedNote = null!;

    public override void Populate(PlayerLeaderboardEntry? entry, int lastPosition)
    {
        var isRanked = entry != null;
        foreach (var part in new[] { nameInfoButton.Object, nameLabel.Object, positionLabel.Object, positionChangeContainer, completionTimeContainer, levelContainer })
            part.SetActive(isRanked);
        unrankedNote.SetActive(!isRanked);
        base.Populate(entry, lastPosition);
        if (UserEventManager.instance.GetActivatedTemplateName() is { } template)
            imageBackground.Sprite = SpriteManager.instance.GetEventPromoBanner(template);
    }
}
