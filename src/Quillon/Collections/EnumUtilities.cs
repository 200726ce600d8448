using System.Globalization;

namespace Quillon.Collections;

/// <summary>Enumerations as lists, numbers and texts. Members come in the order of their numbers, negative ones last.</summary>
public static class EnumUtilities
{
    public static string[] GetNames<T>() where T : struct, Enum => Enum.GetNames<T>();

    public static T[] GetValues<T>() where T : struct, Enum => Enum.GetValues<T>();

    public static int[] GetValuesAsInt<T>() where T : struct, Enum => Array.ConvertAll(Enum.GetValues<T>(), ToInt);

    public static bool IsDefined<T>(T value) where T : struct, Enum => Enum.IsDefined(value);

    public static T Parse<T>(string enumName) where T : struct, Enum => Enum.Parse<T>(enumName);

    public static T SafeParse<T>(string? enumName, T fallback) where T : struct, Enum => Enum.TryParse(enumName, out T value) ? value : fallback;

    /// <summary>The member with the same number in another enumeration; false when it has none.</summary>
    public static bool TryConvertEnum<T>(Enum enumValue, out T convertedEnum) where T : struct, Enum
    {
        var converted = (T)Enum.ToObject(typeof(T), Convert.ToInt64(enumValue, CultureInfo.InvariantCulture));
        convertedEnum = Enum.IsDefined(converted) ? converted : default;
        return Enum.IsDefined(converted);
    }

    internal static int ToInt<T>(T value) where T : struct, Enum => unchecked((int)Convert.ToInt64(value, CultureInfo.InvariantCulture));
}
