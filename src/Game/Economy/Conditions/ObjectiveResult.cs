/*
 * Holds the two amounts of a goal and compares them, by default as "at least"; while either is
 * null, the goal counts as unmet.
 */
namespace Quillfen;

/// <summary>How far the player has come towards a goal.</summary>
public sealed class ObjectiveResult
{
    public BigInteger? haveAmount;
    public BigInteger? requiredAmount;
    public string? comparisonType = ComparisonType.GE;

    public bool IsMet()
    {
        if (haveAmount is { } have && requiredAmount is { } required)
            return ComparisonUtil.Holds(have.CompareTo(required), comparisonType);
        Log.Warning("Invalid haveAmount or requiredAmount.");
        return false;
    }
}
