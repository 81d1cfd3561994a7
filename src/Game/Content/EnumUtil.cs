namespace Quillfen;

public static class EnumUtil
{
    public static IEnumerable<T> GetValues<T>() where T : struct, Enum => Enum.GetValues<T>();

    /// <summary>The member of that exact name; the zero value for an empty text and, with a warning, for an unknown name.</summary>
    public static T Parse<T>(string? value) where T : struct, Enum
    {
        if (string.IsNullOrEmpty(value))
            return default;
        if (Enum.TryParse<T>(value, out var member))
            return member;
        Log.Warning($"{value} is not a member of the {typeof(T).FullName} enumerator.");
        return default;
    }
}
