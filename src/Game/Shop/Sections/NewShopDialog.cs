namespace Quillfen;

/// <summary>A section of the shop, unfolded below its banner for as long as that is open. Those that sell from cells are <see cref="ShopSection"/>s.</summary>
public abstract class NewShopDialog : BaseDialog
{
    /// <summary>The page or dialog that it stands on.</summary>
    public IShopCounter shopDialog { get; private set; } = null!;

    public virtual void Populate(IShopCounter shopDialog) => this.shopDialog = shopDialog;

    /// <summary>The candidate has changed sides.</summary>
    public virtual void OnAlignmentChangedRefresh()
    {
    }
}
