using System.Globalization;
using System.Text.Json;
using System.Text.RegularExpressions;
using Bandwagon.Engine;
using Quillfen;

namespace Bandwagon.Drive;

/// <summary>All that a player has, value by value: "user/resources/Premium" is "20". A moment in time only counts as one.</summary>
public sealed partial class SavedState
{
    /// <summary>No amount that the trials know is as large and has as many digits.</summary>
    private const long FirstMoment = 1_700_000_000;
    private const long LastMoment = 2_000_000_000;

    /// <summary>What is known of the account belongs to the device, and each start notes it anew.</summary>
    private const string Account = "account";

    private readonly Dictionary<string, string> _values = [];

    /// <summary>Of the running game.</summary>
    public SavedState()
    {
        var records = SessionManager.instance.CollectRecords();
        foreach (var (name, text) in records)
        {
            if (name != Account)
                Add(name, JsonDocument.Parse(text).RootElement);
        }
        _values["member"] = $"{!MarravistaManager.instance.isGuest}";
        // The player is still to be asked about them.
        var others = JsonDocument.Parse(records[Account]).RootElement.GetProperty("other").EnumerateArray();
        _values["other campaigns"] = $"{others.Count(file => File.Exists(DataFolder.File(file.GetString()!)))}";
        _values["mode"] = $"{GameManager.instance.gameMode}";
    }

    /// <summary>Names of the values that differ.</summary>
    public IEnumerable<string> Compare(SavedState other) => _values.Keys.Union(other._values.Keys).Where(name => this[name] != other[name]);

    public string this[string name] => _values.GetValueOrDefault(name, "");

    /// <summary>Each play has others.</summary>
    [GeneratedRegex("[0-9a-f]{32}")]
    private static partial Regex Id();

    private void Add(string name, JsonElement value)
    {
        if (value.ValueKind == JsonValueKind.Object)
        {
            foreach (var member in value.EnumerateObject())
                Add($"{name}/{Id().Replace(member.Name, "ID")}", member.Value);
        }
        else if (value.ValueKind == JsonValueKind.Array)
        {
            foreach (var (i, element) in value.EnumerateArray().Index())
                Add($"{name}/{i}", element);
        }
        else if (value.ToString() is var text && text is not ("" or "0" or "False"))
        {
            _values[name] = long.TryParse(text, CultureInfo.InvariantCulture, out var number) && number is > FirstMoment and < LastMoment ? "a moment" : text;
        }
    }
}
