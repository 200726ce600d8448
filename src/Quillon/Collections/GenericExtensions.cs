using System.Reflection;

namespace Quillon.Collections;

public static class GenericExtensions
{
    /// <summary>Whether every name of a value is marked obsolete.</summary>
    public static bool IsObsolete<T>(this T value) where T : struct, Enum
    {
        FieldInfo[] names = [.. typeof(T).GetFields(BindingFlags.Public | BindingFlags.Static).Where(field => EqualityComparer<T>.Default.Equals((T)field.GetValue(null)!, value))];
        return names.Length > 0 && Array.TrueForAll(names, field => field.IsDefined(typeof(ObsoleteAttribute)));
    }
}
