using System.Diagnostics.CodeAnalysis;

namespace Quillfen;

/// <summary>All offers of all events.</summary>
public sealed class UserEventSalesSystemConfig
{
    public List<Parameters>? prereqs;
    /// <summary>Seconds between two times that the offers open by themselves.</summary>
    public int popupTimer;
    /// <summary>Seconds between two looks at the offers.</summary>
    public int refreshTime;
    public List<UserEventDynamicSaleConfig?>? dynamicSales;
    public List<UserEventTierSaleConfig?>? tierSales;
    /// <summary>Offers that are no longer made. What profiles know of them is thrown away.</summary>
    public List<string>? expiredSales;

    IEnumerable<UserEventSaleConfig> all => [.. (dynamicSales ?? []).OfType<UserEventSaleConfig>(), .. (tierSales ?? []).OfType<UserEventSaleConfig>()];

    /// <summary>In the order in which they are shown.</summary>
    public bool TryGetEligibleUserEventSales(out List<UserEventSaleConfig> sales)
    {
        sales = [.. all.Where(sale => expiredSales?.Contains(sale.name ?? "") != true).Order()];
        return sales.Count > 0;
    }

    public bool TryGetDynamicEventSales([NotNullWhen(true)] out List<UserEventDynamicSaleConfig?>? sales) => (sales = dynamicSales) != null;

    public bool TryGetTierEventSales([NotNullWhen(true)] out List<UserEventTierSaleConfig?>? sales) => (sales = tierSales) != null;

    public bool TryGetExpiredSales([NotNullWhen(true)] out List<string>? sales) => (sales = expiredSales) != null;

    public static bool IsSaleAlreadyActive(UserEventSaleConfig? sale)
    {
        if (sale != null)
            return TimeManager.instance.serverTime >= sale.GetSaleStartTime();
        Log.Warning("Unable to check if sale its already active. Null sale parameter");
        return false;
    }

    /// <summary>The one that begins soonest.</summary>
    public bool TryGetNextAvaliableOffer([NotNullWhen(true)] out UserEventSaleConfig? sale)
    {
        sale = all.Where(sale => !IsSaleAlreadyActive(sale)).MinBy(sale => sale.GetSaleStartTime());
        return sale != null;
    }
}
