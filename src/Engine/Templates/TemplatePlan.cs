using System.Reflection;

namespace Bandwagon.Engine;

/// <summary>A template made ready for quick building: flat lists of what to make and of what to set on it.</summary>
internal sealed class TemplatePlan
{
    public List<PlannedObject> Objects { get; } = [];

    public List<PlannedComponent> Components { get; } = [];

    public List<PlannedPlace> Places { get; } = [];

    public List<PlannedValue> Values { get; } = [];

    /// <summary>What ties objects together: bound fields, references and methods.</summary>
    public List<PlannedLink> Links { get; } = [];

    public SceneObject Build(SceneObject? parent, bool active)
    {
        var root = new SceneObject(Objects[0].Name, parent, false);
        Fill(root);
        if (active && Objects[0].Active)
            root.SetActive(true);
        return root;
    }

    /// <summary>The root alone, in its place.</summary>
    public SceneObject Reserve(SceneObject parent)
    {
        var root = new SceneObject(Objects[0].Name, parent);
        foreach (var place in Places.TakeWhile(place => place.Object == 0))
            place.Set(root);
        return root;
    }

    /// <summary>Makes all but the root, which is inactive.</summary>
    public void Fill(SceneObject root)
    {
        var objects = new SceneObject[Objects.Count];
        objects[0] = root;
        for (var i = 1; i < objects.Length; i++)
            objects[i] = new SceneObject(Objects[i].Name, objects[Objects[i].Parent], Objects[i].Active);
        foreach (var place in Places)
            place.Set(objects[place.Object]);
        var components = new Component[Components.Count];
        for (var i = 0; i < components.Length; i++)
            components[i] = Make(i, objects[Components[i].Object]);
        SetValues(components);
        foreach (var link in Links)
        {
            try
            {
                link.Set(components[link.Component], components, objects);
            }
            catch (Exception e)
            {
                Log.Exception(e.InnerException ?? e, link.Line);
            }
        }
        foreach (var component in components)
            component.Create();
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
        foreach (var value in Values)
        {
            if (value.Component >= components.Length)
                return;
            try
            {
                value.Set(components[value.Component]);
            }
            catch (Exception e)
            {
                Log.Exception(e.InnerException ?? e, value.Line);
            }
        }
    }
}

internal sealed record PlannedObject(string Name, int Parent, bool Active);

internal sealed record PlannedComponent(Type Type, int Index, int Object);

internal sealed record PlannedPlace(int Object, Action<SceneObject> Set);

internal sealed record PlannedValue(int Component, Action<Component> Set, string Line);

internal sealed record PlannedLink(int Component, Action<Component, Component[], SceneObject[]> Set, string Line);

/// <summary>A text that a component is given, which may be the name of something.</summary>
internal sealed record PlannedText(int Component, MemberInfo Member, string Value, string Line);

/// <summary>A method that is to answer an event of a component.</summary>
internal sealed record PlannedMethod(string Name, Type Signature, string Event, string Line);
