using System.Text.RegularExpressions;

namespace Quillfen;

/// <summary>How clothes look on all screens: on a tile in the colours of their rarity, or as a shadow.</summary>
static partial class GearLook
{
    /// <summary>The colour of what is missing.</summary>
    public static readonly SKColor shadow = Theme.Color("night");

    /// <param name="background">The tile.</param>
    /// <param name="icon">What lies on it.</param>
    /// <param name="item">The piece; null, with the reason logged before, for one that there isn't.</param>
    /// <param name="enabled">It is owned, or may be worn.</param>
    /// <param name="stars">Where there is room for them.</param>
    public static void Show(Image background, Image icon, GearComponent? item, bool enabled = true, RarityStars? stars = null)
    {
        if (stars != null)
            stars.Show(enabled ? item?.rarity.ToString() : null);
        background.Sprite = enabled && item is { rarity: not GearRarity.none } ? "gear-" + item.rarity : "gear-none";
        icon.Sprite = item == null ? "" : SpriteManager.WithoutBadge(SpriteManager.instance.GetGearItemIconUi(item.name));
        icon.Color = enabled ? SKColors.White : shadow;
    }

    /// <summary>A few words beside a picture.</summary>
    public static void Tell(SceneObject picture, string componentName, string words) => ToolTipManager.instance.ShowToolTip(
        picture, $"<b>{LocalizationManager.instance.GetGearComponentName(componentName)}</b>\n{words}", ToolTipAlignment.Top);

    /// <summary>"EPIC".</summary>
    public static string Name(GearRarity rarity) => rarity == GearRarity.none ? "" : LocalizationManager.instance.GetText("rarity_" + rarity);

    /// <summary>"All income +10%" is shown as a large "+10%" above "All income".</summary>
    public static (string number, string what) Split(string bonus)
    {
        var number = Number().Match(bonus);
        return number.Success ? (number.Value, bonus[..number.Index].TrimEnd()) : (bonus, "");
    }

    [GeneratedRegex(@"([+-]|\bx)[\d.,]+.*$")]
    private static partial Regex Number();
}
