namespace Quillfen;

/// <summary>How what the player has is compared with what is wanted.</summary>
public static class ComparisonType
{
    public const string EQ = "eq";
    public const string NE = "ne";
    public const string GT = "gt";
    public const string GE = "ge";
    public const string LT = "lt";
    public const string LE = "le";
}

/// <summary>How several conditions make one.</summary>
public static class OperatorType
{
    public const string AND = "and";
    public const string OR = "or";
}
