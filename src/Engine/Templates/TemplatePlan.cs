namespace Bandwagon.Engine;

/// <summary>A template made ready for quick building: flat lists of what to make and of what to set on it.</summary>
internal sealed class TemplatePlan
{
    public List<(string Name, int Parent, bool Active)> Objects { get; } = [];

    public List<(Type Type, int Object)> Components { get; } = [];

    public List<(int Object, Action<SceneObject> Set)> Places { get; } = [];

    public List<(int Component, Action<Component> Set, string Place)> Values { get; } = [];

    /// <summary>What ties objects together: bound fields, references and methods.</summary>
    public List<(int Component, Action<Component, Component[], SceneObject[]> Set, string Place)> Links { get; } = [];

    public SceneObject Build(SceneObject? parent, bool active)
    {
        var objects = new SceneObject[Objects.Count];
        objects[0] = new SceneObject(Objects[0].Name, parent, false);
        for (var i = 1; i < objects.Length; i++)
            objects[i] = new SceneObject(Objects[i].Name, objects[Objects[i].Parent], Objects[i].Active);
        foreach (var (index, set) in Places)
            set(objects[index]);
        var components = new Component[Components.Count];
        for (var i = 0; i < components.Length; i++)
            components[i] = Make(i, objects[Components[i].Object]);
        SetValues(components);
        foreach (var (index, set, place) in Links)
        {
            try
            {
                set(components[index], components, objects);
            }
            catch (Exception e)
            {
                Log.Exception(e.InnerException ?? e, place);
            }
        }
        foreach (var component in components)
            component.Create();
        if (active && Objects[0].Active)
            objects[0].SetActive(true);
        return objects[0];
    }

    /// <summary>The root's components with their values, outside the world: none of their hooks ever runs.</summary>
    public SceneObject Prototype()
    {
        var root = SceneObject.Loose(Objects[0].Name);
        var components = new Component[Components.Count(c => c.Object == 0)];
        for (var i = 0; i < components.Length; i++)
            components[i] = Make(i, root);
        SetValues(components);
        return root;
    }

    private Component Make(int index, SceneObject owner) => owner.Attach((Component)Activator.CreateInstance(Components[index].Type)!);

    /// <summary>Values stand in the order of their components, the root's first.</summary>
    private void SetValues(Component[] components)
    {
        foreach (var (index, set, place) in Values)
        {
            if (index >= components.Length)
                return;
            try
            {
                set(components[index]);
            }
            catch (Exception e)
            {
                Log.Exception(e.InnerException ?? e, place);
            }
        }
    }
}
