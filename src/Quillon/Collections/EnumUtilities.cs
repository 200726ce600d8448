using System.Globalization;
using System.Reflection;

namespace Quillon.Collections;

/// <summary>Enumerations as masks, numbers and texts.</summary>
public static class EnumUtilities
{
    /// <summary>All members of an enumeration of flags in one mask.</summary>
    public static int AllSelected<T>() where T : struct, Enum => Enum.GetValues<T>().Aggregate(0, (mask, value) => mask | ToInt(value));

    /// <summary>One bit for each member, at the place of its number modulo 32.</summary>
    public static int AllSelectedNonFlags<T>() where T : struct, Enum => Enum.GetValues<T>().Aggregate(0, (mask, value) => mask | SelectFlag(value));

    public static int SelectFlag<T>(T val) where T : struct, Enum => 1 << ToInt(val);

    public static int[] GetValuesAsInt<T>() where T : struct, Enum => Array.ConvertAll(Enum.GetValues<T>(), ToInt);

    public static T SafeParse<T>(string? enumName, T fallback) where T : struct, Enum => Enum.TryParse(enumName, out T value) ? value : fallback;

    /// <summary>The member with the same number in another enumeration; false when it has none.</summary>
    public static bool TryConvertEnum<T>(Enum enumValue, out T convertedEnum) where T : struct, Enum
    {
        var converted = (T)Enum.ToObject(typeof(T), Convert.ToInt64(enumValue, CultureInfo.InvariantCulture));
        convertedEnum = Enum.IsDefined(converted) ? converted : default;
        return Enum.IsDefined(converted);
    }

    /// <summary>Whether every name of a value is marked obsolete.</summary>
    public static bool IsObsolete<T>(this T value) where T : struct, Enum
    {
        FieldInfo[] names = [.. typeof(T).GetFields(BindingFlags.Public | BindingFlags.Static).Where(field => EqualityComparer<T>.Default.Equals((T)field.GetValue(null)!, value))];
        return names.Length > 0 && Array.TrueForAll(names, field => field.IsDefined(typeof(ObsoleteAttribute)));
    }

    private static int ToInt<T>(T value) where T : struct, Enum => unchecked((int)Convert.ToInt64(value, CultureInfo.InvariantCulture));
}
