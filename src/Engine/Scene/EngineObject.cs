namespace Bandwagon.Engine;

/// <summary>
/// What lives in a <see cref="World"/> and can die there. A destroyed object compares equal to null while its C# object stays callable,
/// so write <c>== null</c> on engine objects, never <c>?.</c>, <c>??</c> or <c>is null</c>.
/// </summary>
public abstract class EngineObject
{
    public string Name = "";

    /// <summary>True from the moment its destroyed hook has run.</summary>
    public bool IsDestroyed { get; internal set; }

    public static bool operator ==(EngineObject? a, EngineObject? b) => ReferenceEquals(a, b) || (Gone(a) && Gone(b));

    public static bool operator !=(EngineObject? a, EngineObject? b) => !(a == b);

    public static implicit operator bool(EngineObject? o) => !Gone(o);

    public override bool Equals(object? other) => other is null ? IsDestroyed : ReferenceEquals(this, other);

    public override int GetHashCode() => System.Runtime.CompilerServices.RuntimeHelpers.GetHashCode(this);

    public override string ToString() => $"{Name} ({GetType().Name})";

    private static bool Gone(EngineObject? o) => o is null || o.IsDestroyed;
}
