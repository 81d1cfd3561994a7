namespace Quillfen;

/// <summary>All that the player owns for one place, to choose from.</summary>
public sealed class GearCarouselFilter : Component
{
    /// <summary>One for each place, called like it.</summary>
    public Tabs pieceTabs = null!;

    /// <summary>Leaves out what this candidate may not wear; there is none while everybody may wear everything.</summary>
    public ToggleButton equipableButton = null!;
    public CellList carouselContent = null!;

    Action<string> m_callback = _ => { };
    string m_selected = "";

    public GearSetPiece currentSelection { get; private set; }
    public bool showOnlyEquipable { get; private set; }

    static GearSystemManager gear => GearSystemManager.instance;

    /// <param name="callback">Called with the name of the piece that is tapped.</param>
    public void Populate(Action<string> callback)
    {
        m_callback = callback;
        GearSystemManager.Events.OnGearItemAddedToModel.Add(OnItemAdded);
        GearSystemManager.Events.OnGearItemEquiped.Add(OnItemChanged);
        equipableButton.Object.SetActive(gear.Items?.Any(item => item.prereqs is { Count: > 0 }) == true);
        pieceTabs.Chosen = nameof(GearSetPiece.head);
        equipableButton.Populate(OnToggleSelectedCallback);
    }

    /// <summary>Goes to a place, and to what is worn there.</summary>
    public void Show(GearSetPiece piece)
    {
        pieceTabs.Chosen = piece.ToString();
        var worn = gear.Items?.FirstOrDefault(item => item.gearPiece == piece && gear.Model!.equiped!.Contains(item.name));
        if (worn == null || carouselContent.CellOf<GearCarouselItem>(worn) is not { } cell)
            return;
        Select(worn.name);
        carouselContent.GetComponent<ScrollView>()?.Show(cell.Object);
    }

    /// <summary>Bound to the tabs.</summary>
    public void OnSelectionCallback(string piece)
    {
        currentSelection = Enum.Parse<GearSetPiece>(piece);
        Refresh();
    }

    public void OnToggleSelectedCallback(bool onlyEquipable)
    {
        showOnlyEquipable = onlyEquipable;
        Refresh();
    }

    /// <summary>Whoever stands before an empty shelf sees what he got.</summary>
    void OnItemAdded(GearComponent item)
    {
        if (carouselContent.Count == 0)
            pieceTabs.Chosen = item.gearPiece.ToString();
        Refresh();
    }

    void OnItemChanged(GearComponent item) => Refresh();

    void Refresh()
    {
        var items = (gear.Items ?? []).Where(item => item.gearPiece == currentSelection && gear.GetGearItemAmount(item.name) > 0
            && (!showOnlyEquipable || PrerequisiteHelper.CheckPrerequisites(item.prereqs)));
        carouselContent.Fill<GearCarouselItem, GearComponent>(items, (cell, item) => cell.Populate(item, item.name == m_selected, Select));
    }

    void Select(string itemName)
    {
        m_selected = itemName;
        foreach (var cell in carouselContent.Cells<GearCarouselItem>())
            cell.SetSelected(cell.componentName == itemName);
        m_callback(itemName);
    }
}
