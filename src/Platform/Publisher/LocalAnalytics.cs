using System.Globalization;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Bandwagon.Platform;

/// <summary>
/// Writes every event into a file on this computer, as one line of JSON, and tells nobody else. The values "from afar" come from a file too:
/// <code>{ "shop": { "button": "blue", "discount": 20 } }</code>
/// </summary>
/// <param name="log">Where the lines go.</param>
/// <param name="readValues">Gives the text of the file with the values; null without one.</param>
/// <param name="utcNow">The time that the lines tell.</param>
public sealed class LocalAnalytics(EventLog log, Func<string?> readValues, Func<DateTime> utcNow) : Analytics
{
    private readonly string _sessionId = Guid.NewGuid().ToString();
    private readonly HashSet<string> _filterTypes = [];
    private string? _valuesText;
    private JsonObject? _values;
    private string _commonProps = "{}";

    /// <summary>Looks whether the values have changed since they were read last.</summary>
    public bool ReadValues()
    {
        var text = readValues();
        if (text == _valuesText)
            return false;
        _valuesText = text;
        try
        {
            _values = text is null ? null : OutsideJson.Parse(text) as JsonObject;
        }
        catch (JsonException e)
        {
            PlatformLog.Warning("The remote values can't be read, the last ones hold: " + e.Message);
            return false;
        }
        return true;
    }

    public void Flush() => log.Flush();

    public void SubmitStat(string name, long value) => Write("stat", new Dictionary<string, object?> { [name] = value });

    public override void AddFilterType(string filterType)
    {
        if (_filterTypes.Add(filterType))
            Write("filter", new Dictionary<string, object?> { ["types"] = _filterTypes.ToArray() });
    }

    public override string GetAutoStringProperty(string name) => name == "session_id" ? _sessionId : "";

    public override string GetResourceAsString(string resourceId, string attributeId, string defaultValue) =>
        Find(resourceId, attributeId)?.ToString() ?? defaultValue;

    public override int GetResourceAsInt(string resourceId, string attributeId, int defaultValue) =>
        int.TryParse(Find(resourceId, attributeId)?.ToString(), CultureInfo.InvariantCulture, out var value) ? value : defaultValue;

    protected override void UpdateCommonProps(string mapJson) => _commonProps = mapJson;

    protected override void GameUserUpdate(string propsJson) => Write("user", propsJson);

    protected override void AddEvent(string collection, string? jsonMap, string commonPropsJson)
    {
        _commonProps = commonPropsJson;
        Write(collection, jsonMap);
    }

    protected override void StartPurchase(string productId, int quantity, string gameFieldsJson) =>
        WritePurchase("START", gameFieldsJson, new() { ["product_id"] = productId, ["quantity"] = quantity });

    /// <summary>The store's proof is nothing to read, so it stays out.</summary>
    protected override void FinishPurchase(string resultCode, string? transactionId, string gameFieldsJson, string? dataSignature) =>
        WritePurchase(resultCode, gameFieldsJson, new() { ["transaction_id"] = transactionId });

    private void WritePurchase(string result, string gameFieldsJson, Dictionary<string, object?> facts)
    {
        facts["result"] = result;
        Write("purchase", $"{{ \"purchase\" : {AnalyticsJson.Write(facts, checkKeys: true)},\"game\" : {gameFieldsJson} }}");
    }

    private void Write(string name, Dictionary<string, object?> data) => Write(name, AnalyticsJson.Write(data, checkKeys: true));

    /// <summary>What a player is like stands at the end: it is long, and mostly the same.</summary>
    private void Write(string name, string? data) => log.Add(
        $"{{\"time\":\"{utcNow():yyyy-MM-ddTHH:mm:ssZ}\",\"session\":\"{_sessionId}\",\"event\":{JsonValue.Create(name).ToJsonString()}"
        + $",\"data\":{data ?? "null"},\"player\":{_commonProps}}}");

    private JsonNode? Find(string resourceId, string attributeId) => (_values?[resourceId] as JsonObject)?[attributeId];
}
