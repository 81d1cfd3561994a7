/*
 * Shows one office of an event's track with the medals it awards, with icon and colours telling
 * whether they were already given.
 */
namespace Quillfen;

/// <summary>An office on the way through an event that brings medals.</summary>
public sealed class EpicPointsProgressGridItem : IconAndLabelBehaviour
{
    const string FILLED_ICON = "EpicPointsFilled";
    const string EMPTY_ICON = "EpicPointsEmpty";

    public Text awardLabel = null!;
    public SKColor filledColor = SKColors.White;

    public void Populate(int requiredLevel, BigInteger awardedPoints, bool arePointsAwarded)
    {
        iconSprite = arePointsAwarded ? FILLED_ICON : EMPTY_ICON;
        labelText = LocalizationManager.instance.GetText("epic_points_office", new() { ["level"] = StringUtil.AddCommasAtThousands(requiredLevel) });
        awardLabel.Value = "+" + BigIntegerUtil.Abbreviate(awardedPoints);
        // Colours are touched only for awarded points; otherwise the labels keep those they have.
        if (arePointsAwarded)
            labelColor = awardLabel.Color = filledColor;
    }
}
