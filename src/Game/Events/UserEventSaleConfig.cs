namespace Quillfen;

/// <summary>A sale during a live event.</summary>
public sealed class UserEventSaleConfig
{
    public string? name;
    public string? type;
    public List<UserEventSaleItemConfig?>? saleItems;
}

public sealed partial class UserEventSaleItemConfig
{
    public string? name;
}
