using System.Globalization;
using System.Reflection;

namespace Bandwagon.Engine;

/// <summary>Turns the text of a template's value into what a member wants.</summary>
internal static class TemplateValue
{
    private static readonly CultureInfo s_culture = CultureInfo.InvariantCulture;

    /// <summary>False if the text is none of this type.</summary>
    public static bool TryRead(Type type, string text, out object? value)
    {
        type = Nullable.GetUnderlyingType(type) ?? type;
        value = null;
        if (type == typeof(string) || type == typeof(object))
            value = text;
        else if (type == typeof(bool))
            value = text switch { "on" or "true" => true, "off" or "false" => false, _ => null };
        else if (type.IsEnum)
            value = char.IsLetter(text.FirstOrDefault()) && Enum.TryParse(type, text, true, out var named) ? named : null;
        else if (type == typeof(Vector2))
            value = TryVector(text, out var vector) ? vector : null;
        else if (type == typeof(Vector3))
            value = TryNumbers(text, 3, out var three) ? new Vector3(three[0], three[1], three[2]) : null;
        else if (type == typeof(Vector4))
            value = TryNumbers(text, 4, out var four) ? new Vector4(four[0], four[1], four[2], four[3]) : null;
        else if (type == typeof(SKColor))
            value = Theme.TryColor(text, out var color) ? color : null;
        else if (type == typeof(SKRect))
            value = TryNumbers(text, 4, out var n) ? new SKRect(n[0], n[1], n[2], n[3]) : null;
        else if (type == typeof(Curve))
            value = typeof(Ease).GetField(text)?.GetValue(null);
        else if (type == typeof(Type))
            value = ComponentTypes.Find(text);
        else if (type == typeof(Template))
            value = Template.Exists(text.TrimStart('@')) ? Template.Get(text.TrimStart('@')) : null;
        else if (type.IsPrimitive || type == typeof(decimal))
            value = TryNumber(type, text);
        else if (type.IsArray)
            return TryList(type.GetElementType()!, text, out value);
        else
            value = TryParse(type, text);
        return value is not null;
    }

    /// <summary>One number stands for both axes.</summary>
    public static bool TryVector(string text, out Vector2 value)
    {
        var read = TryNumbers(text, 2, out var n);
        value = read ? new Vector2(n[0], n[1]) : default;
        return read;
    }

    /// <summary>So many numbers with commas between them, or one that stands for all.</summary>
    public static bool TryNumbers(string text, int count, out float[] numbers)
    {
        var parts = text.Split(',');
        numbers = new float[count];
        if (parts.Length != count && parts.Length != 1)
            return false;
        for (var i = 0; i < count; i++)
        {
            if (!float.TryParse(parts[parts.Length == 1 ? 0 : i], NumberStyles.Float, s_culture, out numbers[i]))
                return false;
        }
        return true;
    }

    private static object? TryNumber(Type type, string text)
    {
        try
        {
            return Convert.ChangeType(text, type, s_culture);
        }
        catch (Exception e) when (e is FormatException or OverflowException)
        {
            return null;
        }
    }

    private static bool TryList(Type element, string text, out object? value)
    {
        var parts = text == "" ? [] : text.Split(',');
        var list = Array.CreateInstance(element, parts.Length);
        value = list;
        for (var i = 0; i < parts.Length; i++)
        {
            if (!TryRead(element, parts[i].Trim(), out var item))
                return false;
            list.SetValue(item, i);
        }
        return true;
    }

    /// <summary>Types of the game, such as its big numbers, read themselves.</summary>
    private static object? TryParse(Type type, string text)
    {
        try
        {
            return type.GetMethod("Parse", BindingFlags.Public | BindingFlags.Static, [typeof(string)])?.Invoke(null, [text]);
        }
        catch (TargetInvocationException)
        {
            return null;
        }
    }
}
