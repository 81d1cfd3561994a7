/*
 * Keeps the upper half of the wardrobe in step with the gear model: the slots, the figure, the set
 * bonus and a line of text. PopulateMirror fills all of it when the dialog is populated. Later
 * SetEquipedItem changes only the slot concerned when a piece is put on, and TryShowSetBonus
 * follows once the check for a full set is over.
 */
namespace Quillfen;

/// <summary>The mirror shows at once what is put on, and has an opinion on it.</summary>
public sealed partial class GearSystemDialog
{
    const string STAGE_VIEW = "stage";

    public SceneObject candidateContainer = null!;
    public GearSlotItem headItem = null!;
    public GearSlotItem bodyItem = null!;
    public GearSlotItem handItem = null!;
    public GearSlotItem legsItem = null!;

    /// <summary>What the mirror says.</summary>
    public Text mirrorText = null!;

    /// <summary>The bonus of the set that is worn, on a plate that is there only with one.</summary>
    public SceneObject setBonusPlate = null!;
    public Text setBonusDescription = null!;

    Figure? m_figure;
    int m_lastReaction;

    GearSlotItem[] slots => [headItem, bodyItem, handItem, legsItem];

    /// <summary>Something was put on.</summary>
    public void SetEquipedItem(GearComponent item)
    {
        Array.Find(slots, slot => slot.piece == item.gearPiece)?.Populate(item.name);
        // Chooses the same piece again, so that the equip button sees it as worn.
        CarouselItemSelectedCallback(m_selectedItemToEquip);
        React();
        if (gear.TryGetGearSetForItem(item.name, out var set))
            mirrorText.Value = texts.GetText("gear_mirror_" + set.name);
    }

    public void TryShowSetBonus()
    {
        // An empty name or one that belongs to no known set hides the plate.
        var name = gear.Model?.complete;
        var isWorn = !string.IsNullOrEmpty(name) && gear.TryGetGearSetByName(out _, name);
        setBonusPlate.SetActive(isWorn);
        setBonusDescription.Value = isWorn ? texts.GetGearSetBonusDescription(name!) : "";
    }

    /// <summary>Once, however many pieces come together.</summary>
    void React()
    {
        // A set is put on piece by piece in one loop, so four pieces in one frame would otherwise
        // play the effects four times.
        if (m_lastReaction == GameTime.Frame)
            return;
        m_lastReaction = GameTime.Frame;
        if (m_figure != null)
            m_figure.Play("click");
        PFXManager.instance.Play("star_burst", candidateContainer);
        AudioManager.instance.Play("reveal_item");
    }

    void PopulateMirror()
    {
        var worn = gear.Model!.equiped!;
        foreach (var slot in slots)
            slot.Populate(worn.Find(name => gear.TryGetGearItemByName(name, out var item) && item.gearPiece == slot.piece) ?? "");
        TryShowSetBonus();
        // Has to come before the text, which depends on whether there is a figure.
        PopulateCandidate();
        mirrorText.Value = texts.GetText(m_figure == null ? "gear_mirror_nobody" : worn.Count > 0 ? "gear_mirror_dressed" : "gear_mirror_plain");
    }

    void PopulateCandidate()
    {
        // Without a template the container and m_figure stay as they were.
        if (EquipGearUtil.GetModel() is not { } template)
            return;
        candidateContainer.DestroyChildren();
        m_figure = template.Build(candidateContainer).GetComponent<Figure>();
        if (m_figure == null)
        {
            Log.Warning("Unable to get skeleton component from candidate");
            return;
        }
        (m_figure.View, m_figure.FitsHat) = (STAGE_VIEW, true);
        if (GameManager.instance.gameMode == GameMode.Default)
            CandidateDialog.DressForOffice(m_figure, m_figure.Skin);
        m_figure.GetComponent<EquipGearUtil>()?.Initialize();
    }
}
