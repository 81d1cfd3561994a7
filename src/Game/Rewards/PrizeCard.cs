namespace Quillfen;

/// <summary>Makes a cell a large card: who or what it is, how rare, and light in the colour of that.</summary>
public sealed class PrizeCard : Component
{
    public Text nameLabel = null!;
    public Text infoLabel = null!;
    public Text rarityLabel = null!;
    public Image rarityPlate = null!;

    /// <summary>Somebody who can move stands here in place of the icon.</summary>
    public SceneObject figurePlace = null!;
    public Image icon = null!;

    /// <summary>Behind the card.</summary>
    public Rays rays = null!;
    public Light light = null!;

    /// <summary>Only legends have them.</summary>
    public SceneObject sparks = null!;

    public void Populate(RewardConfig? reward, string rarity)
    {
        Populate(RewardHelper.LocalizeRewardName(reward) ?? "", Describe(reward), rarity);
        icon.Object.SetActive(!ShowFigure(reward));
    }

    public void Populate(string name, string info, string rarity)
    {
        var kind = rarity.ToLowerInvariant();
        var color = Theme.Color(kind);
        (nameLabel.Value, infoLabel.Value, rarityLabel.Value) = (name, info, LocalizationManager.instance.GetText("rarity_" + kind));
        rarityPlate.Color = color;
        var glow = Lighter(color);
        rays.RayColor = glow.WithAlpha(rays.RayColor.Alpha);
        light.Color = glow.WithAlpha(light.Color.Alpha);
        sparks.SetActive(kind == "legendary");
        figurePlace.DestroyChildren();
    }

    static SKColor Lighter(SKColor color)
    {
        static byte Lift(byte part) => (byte)(part + ((byte.MaxValue - part) * 0.6f));
        return new(Lift(color.Red), Lift(color.Green), Lift(color.Blue));
    }

    static string Describe(RewardConfig? reward) => reward?.type switch
    {
        null => "",
        RewardType.Item => LocalizationManager.instance.GetItemDescription(RewardHelper.GetItemRewardName(reward) ?? ""),
        _ => RewardHelper.LocalizeRewardDescription(reward) ?? "",
    };

    /// <summary>Friends come themselves. What is worn at an event comes on whoever runs there.</summary>
    bool ShowFigure(RewardConfig? reward)
    {
        if (reward is not { type: RewardType.Item } || RewardHelper.GetItemRewardName(reward) is not { } item)
            return false;
        if (TemplateManager.instance.GetTemplateObject("politician_" + item, suppressDebugLog: true)?.Build(figurePlace) is not null)
            return true;
        if (GameManager.instance.gameMode != GameMode.UserEvent || CandidateDialog.GetFigureTemplate()?.Build(figurePlace).GetComponent<Figure>() is not { } wearer)
            return false;
        wearer.Skin = item;
        if (FigureRig.Get(wearer.Rig)?.SkinNames.Contains(item) == true)
            return true;
        figurePlace.DestroyChildren();
        return false;
    }
}
