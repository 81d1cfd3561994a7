using System.Text;
using System.Text.Json;

namespace Quillfen;

/// <summary>
/// The format of the save file: one JSON object with a member for each of the player's records, for people to read. Only files have it, not the backend.
/// </summary>
static class RecordDocument
{
    /// <param name="records">JSON objects by key.</param>
    public static byte[] Write(IReadOnlyDictionary<string, string> records)
    {
        var document = new MemoryStream(records.Sum(record => record.Key.Length + record.Value.Length + 10));
        using (var writer = new StreamWriter(document))
        {
            writer.Write("{\n");
            var between = "";
            foreach (var (key, text) in records)
            {
                writer.Write(between);
                writer.Write(JsonUtil.Serialize(key));
                writer.Write(": ");
                writer.Write(text);
                between = ",\n";
            }
            writer.Write("\n}\n");
        }
        return document.ToArray();
    }

    /// <summary>The records of a file, up to the first damaged one.</summary>
    public static Dictionary<string, string> Read(byte[] document)
    {
        var records = new Dictionary<string, string>();
        try
        {
            var reader = new Utf8JsonReader(document);
            reader.Read();
            while (reader.Read() && reader.TokenType == JsonTokenType.PropertyName)
            {
                var key = reader.GetString()!;
                reader.Read();
                var start = (int)reader.TokenStartIndex;
                reader.Skip();
                records[key] = Encoding.UTF8.GetString(document.AsSpan(start..(int)reader.BytesConsumed));
            }
        }
        catch (Exception failure) when (failure is JsonException or InvalidOperationException)
        {
            Log.Warning($"The saved records can be read up to {records.Count}: {failure.Message}");
        }
        // In old versions the file was the campaign's profile itself.
        return records.ContainsKey(SessionManager.USER) ? records : new() { [SessionManager.USER] = Encoding.UTF8.GetString(document) };
    }

    /// <summary>Whether it is a whole JSON object. Any other text would make the file unreadable.</summary>
    public static bool IsRecord(string text)
    {
        try
        {
            using var document = JsonDocument.Parse(text);
            return document.RootElement.ValueKind == JsonValueKind.Object;
        }
        catch (JsonException)
        {
            return false;
        }
    }
}
