/*
 * Turns the game's dictionaries into JSON text and hands them to abstract overloads of the same
 * name, which a derived class such as LocalAnalytics carries out. The callback for the common
 * properties is the state they share. It is asked anew on the caller's thread for each event,
 * purchase step and update, so what goes out tells of the player at that moment.
 */
namespace Bandwagon.Platform;

/// <summary>Makes texts of what the game tells, with what there is to say of the player in general. Where they go is another matter.</summary>
public abstract class Analytics : IAnalytics
{
    private Func<Dictionary<string, object?>>? _commonProps;

    public void SetCommonPropsCallback(Func<Dictionary<string, object?>> callback)
    {
        Tell("Setting common props callback");
        _commonProps = callback;
        // Asks the new callback at once, so it must be able to answer before this call returns.
        UpdateCommonProps();
    }

    public void UpdateCommonProps() => UpdateCommonProps(GetCommonPropsJson());

    /// <summary>
    /// Keys go unchecked here, so "$name" or "a.b" gets through, while the same key in an event
    /// would be dropped.
    /// </summary>
    public void GameUserUpdate(Dictionary<string, object?> props) => GameUserUpdate(AnalyticsJson.Write(props, checkKeys: false));

    public void AddEvent(string collection, Dictionary<string, object?> map)
    {
        Tell("Adding event to collection: " + collection);
        AddEvent(collection, AnalyticsJson.Write(map, checkKeys: true));
    }

    public void AddEvent(string collection, string? jsonMap)
    {
        // Tell looks at the same switch, but only once its argument is built; asking first spares
        // putting the text together.
        if (MarravistaAPI.Settings.Debug) // It is long.
            Tell($"Analytics add event json={collection} map={jsonMap}");
        AddEvent(collection, jsonMap, GetCommonPropsJson());
    }

    public void StartPurchase(string productId, int quantity, Dictionary<string, object?> gameFields)
    {
        if (quantity != 1)
            PlatformLog.Warning("Android doesn't support purchase of more than 1 instance of a productID. Tracking a single attempt.");
        // The purchase overloads take no common properties. Without this step, LocalAnalytics
        // would write the purchase with those of an earlier call.
        UpdateCommonProps();
        StartPurchase(productId, quantity, AnalyticsJson.Write(gameFields, checkKeys: true));
    }

    public void FinishPurchase(string resultCode, string? transactionId, Dictionary<string, object?> gameFields, string? dataSignature = null)
    {
        UpdateCommonProps();
        FinishPurchase(resultCode, transactionId, AnalyticsJson.Write(gameFields, checkKeys: true), dataSignature);
    }

    public abstract void AddFilterType(string filterType);

    public abstract string GetAutoStringProperty(string name);

    public abstract string GetResourceAsString(string resourceId, string attributeId, string defaultValue);

    public abstract int GetResourceAsInt(string resourceId, string attributeId, int defaultValue);

    protected abstract void UpdateCommonProps(string mapJson);

    protected abstract void GameUserUpdate(string propsJson);

    protected abstract void AddEvent(string collection, string? jsonMap, string commonPropsJson);

    protected abstract void StartPurchase(string productId, int quantity, string gameFieldsJson);

    protected abstract void FinishPurchase(string resultCode, string? transactionId, string gameFieldsJson, string? dataSignature);

    private static void Tell(string message)
    {
        if (MarravistaAPI.Settings.Debug)
            PlatformLog.Info(message);
    }

    private string GetCommonPropsJson()
    {
        if (_commonProps is null)
            Tell("common props not set");
        // Without a callback, or when it returns null, an empty map is written, so the overloads
        // get a JSON object in any case.
        return AnalyticsJson.Write(_commonProps?.Invoke() ?? [], checkKeys: true);
    }
}
