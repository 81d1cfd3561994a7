namespace Quillfen;

/// <summary>A piece of clothing on the stage of the reveal.</summary>
public sealed class GearSystemRevealComponentGridItem : IconAndLabelBehaviour, IRevealCell
{
    public Image background = null!;
    public RarityStars? rarityStars;

    /// <summary>The player didn't have it.</summary>
    public SceneObject newMark = null!;

    /// <summary>What it does, where there is room for that.</summary>
    public Text? bonusText;

    /// <summary>How rare it is, also for who can't tell the colours.</summary>
    public Text? rarityLabel;
    public Image? rarityPlate;

    /// <summary>Seconds from one shimmer to the next, and of coming and going.</summary>
    public float shimmerInterval = 4;
    public float revealTweenTime = 1;

    public void Populate(GearComponent? item, bool isNew)
    {
        if (item == null)
        {
            Log.Warning("Unable to populate reveal gear component. Null gear item");
            return;
        }
        RevealMotion.LetShimmer(Object, background, shimmerInterval);
        GearLook.Show(background, icon!, item, stars: rarityStars);
        labelText = LocalizationManager.instance.GetGearComponentName(item.name);
        if (bonusText != null)
            bonusText.Value = LocalizationManager.instance.GetGearItemBonus(item.name);
        if (rarityLabel != null && rarityPlate != null)
            (rarityLabel.Value, rarityPlate.Color) = (GearLook.Name(item.rarity), Theme.Color(item.rarity.ToString()));
        newMark.SetActive(isNew);
    }

    public void RevealIn() => RevealMotion.Appear(Object, revealTweenTime);

    public void RevealOut()
    {
        labelText = "";
        RevealMotion.ShrinkAway(Object, revealTweenTime);
    }
}
