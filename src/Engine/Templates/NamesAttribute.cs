namespace Bandwagon.Engine;

/// <summary>Kinds of content that is found by its name.</summary>
public enum NameKind
{
    Sprite,
    TextStyle,
    TextKey,
    Figure,
    Animation,
    Effect,
    Sound,
}

/// <summary>
/// Tells <see cref="TemplateCheck"/> that a text of a component, or each in an array, is the name of something:
/// <c>[Names(NameKind.Sprite)] public string[] tabFaces = [];</c>
/// </summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class NamesAttribute(NameKind kind) : Attribute
{
    public NameKind Kind { get; } = kind;
}
