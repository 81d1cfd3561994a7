namespace Bandwagon.Engine;

/// <summary>A component with content that has a size of its own: a text, an image, a stack of children.</summary>
public interface IMeasured
{
    Vector2 Measure(Vector2 room);
}

/// <summary>A component that places the children of its object (but for those that ignore layouts) with <see cref="SceneObject.Put"/>.</summary>
public interface ILayout : IMeasured
{
    void Arrange(Vector2 size);
}
