/*
 * Find looks a name up on the object's runtime type, and the type, value and set methods each
 * branch on whether it returned a field or a property. Names must match in case. An unknown name
 * gives null or no write, with a warning unless suppressDebug is set. GetCopy and GetDefaultValue
 * work without Find.
 */
using System.Collections;
using System.Reflection;

namespace Quillfen;

/// <summary>Reads and writes public members of a record by their name. A field comes before a property of the same name.</summary>
public static class ReflectionUtil
{
    public static Type? GetFieldOrPropertyType(object obj, string fieldOrPropertyName, bool suppressDebug = false) =>
        Find(obj, fieldOrPropertyName, suppressDebug) switch
        {
            FieldInfo field => field.FieldType,
            PropertyInfo property => property.PropertyType,
            _ => null,
        };

    /// <summary>
    /// Null can mean a missing member or a member that holds null; GetFieldOrPropertyType tells the
    /// two apart.
    /// </summary>
    public static object? GetFieldOrPropertyValue(object obj, string fieldOrPropertyName, bool suppressDebug = false) =>
        Find(obj, fieldOrPropertyName, suppressDebug) switch
        {
            FieldInfo field => field.GetValue(obj),
            PropertyInfo property => property.GetValue(obj),
            _ => null,
        };

    public static void SetFieldOrPropertyValue(object obj, string fieldOrPropertyName, object? value, bool suppressDebug = false)
    {
        switch (Find(obj, fieldOrPropertyName, suppressDebug))
        {
            case FieldInfo field:
                // A value of the wrong type throws here; FieldRecords.Read catches that and logs
                // it.
                field.SetValue(obj, value);
                break;
            // A property without a setter matches no case, so it stays unchanged and no warning is
            // logged.
            case PropertyInfo { CanWrite: true } property:
                property.SetValue(obj, value);
                break;
        }
    }

    public static object? GetDefaultValue(FieldInfo field) => GetDefaultValue(field.FieldType);

    public static object? GetDefaultValue(PropertyInfo property) => GetDefaultValue(property.PropertyType);

    /// <summary>A copy one level deep of a list or of what can clone itself; everything else is given back as it is.</summary>
    public static object? GetCopy(object? value)
    {
        switch (value)
        {
            case null or ValueType:
                return value;
            // Must stay ahead of IList: an array is both, and could be neither created without a
            // length nor grown by Add below.
            case ICloneable cloneable:
                return cloneable.Clone();
            case IList list:
                // Needs a list type with a parameterless constructor. The elements themselves are
                // shared with the source.
                var copy = (IList)Activator.CreateInstance(list.GetType())!;
                foreach (var element in list)
                    copy.Add(element);
                return copy;
            default:
                return value;
        }
    }

    /// <summary>
    /// An int gives 0, a string gives null.
    /// </summary>
    static object? GetDefaultValue(Type type) => type.IsValueType ? Activator.CreateInstance(type) : null;

    static MemberInfo? Find(object obj, string name, bool suppressDebug)
    {
        var type = obj.GetType();
        var member = (MemberInfo?)type.GetField(name) ?? type.GetProperty(name);
        if (member is null && !suppressDebug)
            Log.Warning(type.Name + " Type does not have a Field or Property named \"" + name + "\"");
        return member;
    }
}
