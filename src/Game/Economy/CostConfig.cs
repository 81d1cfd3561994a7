namespace Quillfen;

public enum CostType
{
    None = 0,
    Resource = 1,
    Item = 2,
}

/// <summary>A price: an amount of a resource or a number of items.</summary>
public sealed class CostConfig
{
    public CostType type;
    public Parameters? parameters;
}
