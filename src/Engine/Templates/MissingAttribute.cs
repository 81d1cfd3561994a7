namespace Bandwagon.Engine;

/// <summary>What the log says, once, when a template lacks this element: <c>[Missing("Title Text reference is null.")]</c></summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class MissingAttribute(string words, LogKind kind = LogKind.Warning) : Attribute
{
    public string Words { get; } = words;

    /// <summary>A warning or an error.</summary>
    public LogKind Kind { get; } = kind;
}
