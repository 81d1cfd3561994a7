using System.Text.Json.Nodes;

namespace Quillfen;

/// <summary>
/// On the web real money is paid in the publisher's own currency. This is the game's side of that store: the backend lists the products, knows which ones were bought
/// and not yet received, and grants them. Anywhere else nobody asks for it.
/// </summary>
public sealed class MarravistaVontsManager : ManagerSingleton<MarravistaVontsManager>
{
    /// <summary>The coin of that currency.</summary>
    public const string VONTS_SPRITE_NAME = "vont_single";

    const string NO_PRODUCTS = "Could not retrieve marravista products";

    /// <summary>Seconds between two looks at what is awaited.</summary>
    const float CHECK_INTERVAL = 0.2f;

    public static readonly Callbacks<List<MarravistaProduct>> productListReceivedEvent = new();
    public static readonly Callbacks<string> productListRequestFailedEvent = new();
    public static readonly Callbacks<string> purchaseSuccessfulEvent = new();
    public static readonly Callbacks<string> purchaseFailedEvent = new();

    /// <summary>What was bought and hasn't been received.</summary>
    public static readonly Callbacks<List<MarravistaProduct>> unusedProductListReceivedEvent = new();

    List<MarravistaProduct> m_products = [];
    bool m_MaviApiInitialized;
    bool m_MaviProductsReceived;

    /// <summary>
    /// Waits until the publisher's page has loaded and the request for products was answered, if only with a failure. Whoever builds the store of the web
    /// page asks for the products.
    /// </summary>
    public override Steps Initialize()
    {
        while (!m_MaviApiInitialized || !m_MaviProductsReceived)
            yield return Wait.RealSeconds(CHECK_INTERVAL);
        initialized = true;
    }

    public void OnMarravistaAPILoaded() => m_MaviApiInitialized = true;

    /// <summary>The backend answers with all products of the game, whichever are asked for.</summary>
    public void RequestProductData(List<string> productIds) => PlayFabManager.instance.ExecuteCloudScript("getWebProducts", GetCloudScriptParameters(null),
        result => OnProducts(GetItems(result)),
        _ => OnProducts([]));

    public void RequestUnusedProductData()
    {
        if (!PlayFabManager.instance.IsEnabled())
        {
            Log.Warning("PlayFab is disabled, not getting unused web products.");
            return;
        }
        PlayFabManager.instance.ExecuteCloudScript("getUnusedWebProducts", GetCloudScriptParameters(null), result =>
        {
            var unused = GetItems(result).Select(item => GetMarravistaProductWithId(item.Member("identifier").Text())).OfType<MarravistaProduct>().ToList();
            if (unused.Count > 0)
                unusedProductListReceivedEvent.Raise(unused);
        }, null);
    }

    /// <summary>Has a product granted that was bought. The callback hears whether it was, and what the backend says to it.</summary>
    public void ProvisionRewards(Parameters? extra, Action<bool, Parameters?>? callback) => PlayFabManager.instance.ExecuteCloudScript(
        "provisionRewards", GetCloudScriptParameters(extra),
        result => callback?.Invoke(true, result),
        error => callback?.Invoke(false, new() { ["ErrorCode"] = error.Error, ["ErrorMessage"] = error.ErrorMessage }));

    /// <summary>The answer of the publisher's page to a purchase.</summary>
    public void OnPurchaseProductResult(string status)
    {
        if (status == "SUCCESS")
            purchaseSuccessfulEvent.Raise("");
        else
            purchaseFailedEvent.Raise("Purchase failed, not able to finalize purchase");
    }

    public MarravistaProduct? GetMarravistaProductWithId(string? identifier) => m_products.Find(product => product.identifier == identifier);

    public Parameters GetCloudScriptParameters(Parameters? extra)
    {
        var publisher = MarravistaManager.instance;
        Parameters parameters = new() { ["gameId"] = publisher.gameId };
        if (!publisher.isGuest)
            (parameters["mid"], parameters["token"]) = (publisher.userId, publisher.authToken);
        foreach (var (key, value) in extra ?? [])
        {
            if (!parameters.TryAdd(key, value))
                Log.Warning($"The web store has its own \"{key}\"; another one is left out.");
        }
        return parameters;
    }

    static IEnumerable<JsonNode?> GetItems(Parameters? result) =>
        result != null && JsonNode.Parse(JsonUtil.Serialize(result)).Member("items") is JsonArray items ? items : [];

    void OnProducts(IEnumerable<JsonNode?> items)
    {
        m_products = [.. items.Select(MarravistaProductTypeConverter.Convert).OfType<MarravistaProduct>()];
        m_MaviProductsReceived = true;
        if (m_products.Count > 0)
            productListReceivedEvent.Raise(m_products);
        else
            productListRequestFailedEvent.Raise(NO_PRODUCTS);
    }
}
