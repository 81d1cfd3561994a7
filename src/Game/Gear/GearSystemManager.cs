namespace Quillfen;

/// <summary>
/// The candidate's wardrobe: what is owned and worn, and what it does. One wardrobe serves all modes. What there is to wear is in GearSystemManager.Content.cs,
/// how pieces come and go in GearSystemManager.Items.cs, what wearing and collecting them brings in GearSystemManager.Wearing.cs and GearSystemManager.Badges.cs,
/// and what the shop has to offer in GearSystemManager.Offer.cs.
/// </summary>
public sealed partial class GearSystemManager : ManagerSingleton<GearSystemManager>
{
    /// <summary>The wardrobe is open: its config was found and its conditions held at the last start.</summary>
    public bool isActive { get; private set; }

    public GearSystemConfig? config { get; private set; }
    public GearSystemContent? gearContent { get; private set; }
    public GearButtonConfig? button { get; private set; }

    public GearComponent[]? Items { get; private set; }
    public GearComponent[]? Badges { get; private set; }
    public GearComponent[]? Bonuses { get; private set; }

    /// <summary>The player's clothes; null while the wardrobe is closed.</summary>
    public GearModel? Model => isActive ? UserManager.instance.GetGearModel() : null;

    // ---- The button on the main screen ----

    public bool IsButtonActive() => HasButton() && isActive && PrerequisiteHelper.CheckPrerequisites(button!.prereqs);

    /// <summary>The player hasn't come far enough to know of it.</summary>
    public bool IsButtonHide() => !HasButton() || GetReachedLevel() < button!.showAt;

    public bool IsButtonLock() => !HasButton() || GetReachedLevel() < button!.unlockAt;

    protected override string alreadyInitialized => "GearSystem its already initialized";

    protected override void SetUp()
    {
        config = GetGearConfig();
        if (config == null)
        {
            Log.Error("(GearSystem)Unable to initialize gear system. Null system configuration file");
            return;
        }
        if (!PrerequisiteHelper.CheckPrerequisites(config.prereqs) || UserManager.instance.GetGearModel() == null)
            return;
        isActive = true;
        gearContent = GetGearContent();
        button = GetGearButtonConfig();
        (Items, Badges, Bonuses) = (Cut(GearComponentType.item), Cut(GearComponentType.badge), Cut(GearComponentType.bonus));
        InitializeGearBoxes();
        Listen();
        ApplyEffectForAllEquipedItems();
        LoopGearSetsAndCheckForCompletion();
        LoopAndCheckForFullyEquipedSet(null);
    }

    protected override void TearDown() => ResetContent();

    /// <summary>Takes back all that clothes do, and forgets what they are.</summary>
    public void ResetContent()
    {
        ClearAppliedEffects();
        isActive = false;
        (config, gearContent, button) = (null, null, null);
        (Items, Badges, Bonuses) = (null, null, null);
        StopListening();
    }

    GearComponent[] Cut(GearComponentType type) => gearContent == null ? [] : [.. GetGearContentByType(type) ?? []];

    bool HasButton()
    {
        if (button == null)
            Log.Warning("Unable to active gear button. Null Config");
        return button != null;
    }

    int GetReachedLevel() => CandidateManager.instance.GetAlltimeMaxCandidateLevel(button!.gameMode);

    void Listen()
    {
        Events.OnGearItemAddedToModel.Add(TrySetLeftItemForSetInPriorityTargetBox);
        RewardHelper.OnRandomGearItemObtained.Add(GrantGearItems);
        Events.OnGearItemEquiped.Add(ApplyItemEffect);
        Events.OnGearItemEquiped.Add(LoopAndCheckForFullyEquipedSet);
        Events.OnGearItemEquiped.Add(TrackEquipedItem);
        Events.OnGearItemUnequiped.Add(RemoveGearItemEffect);
        Events.OnGearItemUnequiped.Add(TryRemoveBonusEffect);
        Events.OnGearItemUnequiped.Add(LoopAndCheckForFullyEquipedSet);
        Events.OnEquipItem.Add(TryToEquipGearItem);
        Events.OnGrantGearComplete.Add(RevealGrantedItems);
        RetirementManager.Events.OnRetire.Add(LeaveStage);
        AscensionManager.Events.OnAscension.Add(LeaveStage);
    }

    void StopListening()
    {
        Events.OnGearItemAddedToModel.Remove(TrySetLeftItemForSetInPriorityTargetBox);
        RewardHelper.OnRandomGearItemObtained.Remove(GrantGearItems);
        Events.OnGearItemEquiped.Remove(ApplyItemEffect);
        Events.OnGearItemEquiped.Remove(LoopAndCheckForFullyEquipedSet);
        Events.OnGearItemEquiped.Remove(TrackEquipedItem);
        Events.OnGearItemUnequiped.Remove(RemoveGearItemEffect);
        Events.OnGearItemUnequiped.Remove(TryRemoveBonusEffect);
        Events.OnGearItemUnequiped.Remove(LoopAndCheckForFullyEquipedSet);
        Events.OnEquipItem.Remove(TryToEquipGearItem);
        Events.OnGrantGearComplete.Remove(RevealGrantedItems);
        RetirementManager.Events.OnRetire.Remove(LeaveStage);
        AscensionManager.Events.OnAscension.Remove(LeaveStage);
    }
}
