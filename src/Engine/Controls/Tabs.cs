namespace Bandwagon.Engine;

/// <summary>
/// One of several chosen: by a tap, with the arrow keys, or by code. The choices are the <see cref="Tab"/>s below it, and go by the names of their objects.
/// </summary>
public sealed class Tabs : Component, IKeyInput
{
    private string _chosen = "";

    /// <summary>Name of the chosen tab; "" while there is none.</summary>
    public string Chosen { get => _chosen; set => Choose(value); }

    /// <summary>Raised with the name of the tab that is chosen now, whoever chose it.</summary>
    public Callbacks<string> OnChosen { get; } = new();

    /// <summary>Chooses a tab and tells of it. The one that is chosen already changes nothing.</summary>
    public void Choose(string name)
    {
        if (name == _chosen)
            return;
        _chosen = name;
        Show();
        OnChosen.Raise(name);
    }

    /// <summary>The arrow keys go on to the next tab, and from the last one to other controls.</summary>
    public bool OnKey(Key key)
    {
        if (key is not (Key.Left or Key.Right))
            return false;
        var tabs = All().Where(tab => tab.IsInteractable).ToList();
        var next = tabs.FindIndex(tab => tab.IsOn) + (key == Key.Left ? -1 : 1);
        if (next < 0 || next >= tabs.Count)
            return false;
        if (Object.Holds(World.Current.Input.Selected))
            World.Current.Input.Selected = tabs[next].Object;
        tabs[next].Click();
        return true;
    }

    protected internal override void OnCreate() => Show();

    private IEnumerable<Tab> All() => Object.GetComponentsInChildren<Tab>(includeInactive: true);

    private void Show()
    {
        foreach (var tab in All())
            tab.IsOn = tab.Object.Name == _chosen;
    }
}
