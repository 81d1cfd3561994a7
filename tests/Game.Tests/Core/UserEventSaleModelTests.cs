/*
 * Checks that a sale model read from JSON keeps one entry per name, finds it by exact case and
 * answers empty or null names with a warning.
 */
using Xunit;

namespace Quillfen.Tests;

public class UserEventSaleModelTests
{
    [Fact]
    public void An_item_is_kept_once_and_found_by_its_exact_name()
    {
        using var log = new LogCapture();
        var sale = JsonUtil.Deserialize<UserEventSaleModel>("""{"saleItems":null}""")!;

        Assert.False(sale.TryGetSaleItemModel("crate", out _));
        // The JSON set the list to null, so adding has to cope without one.
        sale.AddSaleItemModel(new() { name = "crate" });
        sale.AddSaleItemModel(new() { name = "crate", purchased = true });

        Assert.True(sale.TryGetSaleItemModel("crate", out var item));
        // The first entry stays; the second, marked as purchased, was turned away.
        Assert.False(item.purchased);
        Assert.False(sale.ContainItem("Crate"));
        Assert.False(sale.ContainItem(""));
        Assert.False(sale.TryGetSaleItemModel(null, out _));
        Assert.Equal(
        [
            "Warning: Unable to add item to user event sale model. Item already 'crate' present",
            "Warning: Fail trying to check content. Null or empty item name",
            "Warning: Unable to get sale item model. Null or empty item name",
        ], log.Lines);
    }
}
