namespace Quillfen;

public static class ComparisonUtil
{
    /// <summary>The first value stands left of the sign: Compare(5, 3, "gt") is true.</summary>
    public static bool Compare<T>(T value1, T value2, string? comparisonType) where T : IComparable<T>
    {
        if (!string.IsNullOrEmpty(comparisonType))
            return Holds(value1.CompareTo(value2), comparisonType);
        Log.Warning("Comparison type is null or empty.");
        return false;
    }

    /// <summary>Whether an order of two values, as CompareTo gives it, is the one asked for.</summary>
    internal static bool Holds(int order, string? comparisonType)
    {
        switch (comparisonType)
        {
            case ComparisonType.EQ:
                return order == 0;
            case ComparisonType.NE:
                return order != 0;
            case ComparisonType.GT:
                return order > 0;
            case ComparisonType.GE:
                return order >= 0;
            case ComparisonType.LT:
                return order < 0;
            case ComparisonType.LE:
                return order <= 0;
            default:
                Log.Warning("Unsupported comparison type " + comparisonType);
                return false;
        }
    }
}
