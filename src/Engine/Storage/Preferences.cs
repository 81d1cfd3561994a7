using System.Globalization;
using System.Text.Json;

namespace Bandwagon.Engine;

/// <summary>
/// Small settings of this device, by name: whole numbers, numbers, texts and switches (kept as 1 and 0). They are read from memory; every change goes
/// to the disk at once, on another thread. A value asked for as another kind is converted where that makes sense, otherwise the given value holds.
/// </summary>
public static class Preferences
{
    private static readonly Lock s_gate = new();
    private static Dictionary<string, string> s_values = [];
    private static SafeFile? s_file;

    public static bool Has(string name) => Find(name) is not null;

    public static int GetInt(string name, int otherwise = 0) =>
        int.TryParse(Find(name), NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var value) ? value : otherwise;

    public static float GetFloat(string name, float otherwise = 0) =>
        float.TryParse(Find(name), NumberStyles.Float, CultureInfo.InvariantCulture, out var value) ? value : otherwise;

    public static string GetText(string name, string otherwise = "") => Find(name) ?? otherwise;

    public static bool GetBool(string name, bool otherwise = false) => GetInt(name, otherwise ? 1 : 0) != 0;

    public static void SetInt(string name, int value) => SetText(name, value.ToString(CultureInfo.InvariantCulture));

    public static void SetFloat(string name, float value) => SetText(name, value.ToString(CultureInfo.InvariantCulture));

    public static void SetBool(string name, bool value) => SetInt(name, value ? 1 : 0);

    public static void SetText(string name, string value)
    {
        lock (s_gate)
        {
            var file = Open();
            if (s_values.TryGetValue(name, out var old) && old == value)
                return;
            s_values[name] = value;
            Save(file);
        }
    }

    public static void Delete(string name)
    {
        lock (s_gate)
        {
            var file = Open();
            if (s_values.Remove(name))
                Save(file);
        }
    }

    public static void DeleteAll()
    {
        lock (s_gate)
        {
            var file = Open();
            s_values.Clear();
            Save(file);
        }
    }

    private static string? Find(string name)
    {
        lock (s_gate)
        {
            Open();
            return s_values.GetValueOrDefault(name);
        }
    }

    /// <summary>The file in the data folder of now; its values are read when the folder is new.</summary>
    private static SafeFile Open()
    {
        var path = DataFolder.File("preferences");
        if (s_file?.FullPath != path)
        {
            s_file?.Flush();
            s_file = new SafeFile(path, data => Parse(data) is not null);
            s_values = [];
        }
        else if (!s_file.IsUnread)
        {
            return s_file;
        }
        // What was changed while the file couldn't be read stays changed.
        foreach (var (name, value) in s_file.Read() is { } data ? Parse(data)! : [])
            s_values.TryAdd(name, value);
        return s_file;
    }

    /// <summary>Read and written by hand, for it happens before the first picture, and a serializer takes its time to get going.</summary>
    private static Dictionary<string, string>? Parse(byte[] data)
    {
        try
        {
            using var document = JsonDocument.Parse(data);
            return document.RootElement.EnumerateObject().ToDictionary(p => p.Name, p => p.Value.ToString());
        }
        catch (Exception e) when (e is JsonException or InvalidOperationException or ArgumentException)
        {
            return null;
        }
    }

    private static void Save(SafeFile file)
    {
        if (file.IsUnread)
            return;
        using var data = new MemoryStream();
        using (var writer = new Utf8JsonWriter(data))
        {
            writer.WriteStartObject();
            foreach (var (name, value) in s_values)
                writer.WriteString(name, value);
            writer.WriteEndObject();
        }
        file.WriteSoon(data.ToArray());
    }
}
