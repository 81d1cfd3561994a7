namespace Quillfen;

/// <summary>The layout that keeps every field of a model as a record of its own: field name to the JSON of its value.</summary>
static class FieldRecords
{
    public static Dictionary<string, string> Pack<T>(T? model) where T : BaseModel =>
        model == null ? [] : typeof(T).GetFields().ToDictionary(field => field.Name, field => JsonUtil.Serialize(field.GetValue(model)));

    /// <summary>A new model with the fields that the records name. A value that cannot be read is logged and costs only itself.</summary>
    public static T? UnPack<T>(IReadOnlyDictionary<string, string>? records) where T : BaseModel, new()
    {
        if (records == null || records.Count == 0)
            return null;
        var model = new T();
        foreach (var (key, text) in records)
        {
            if (ReflectionUtil.GetFieldOrPropertyType(model, key, suppressDebug: true) is { } type)
                Read(model, key, type, text);
        }
        return model;
    }

    static void Read(BaseModel model, string field, Type type, string text)
    {
        void Tell(string trouble) => Log.Error($"Failed to deserialize {model.GetType().Name}.{field}: {trouble}");
        try
        {
            ReflectionUtil.SetFieldOrPropertyValue(model, field, JsonUtil.Salvage(text, type, Tell));
        }
        catch (Exception failure)
        {
            Tell(failure.Message);
        }
    }
}
