using System.Globalization;

namespace Corvane.Race.Net;

/// <summary>Typed reading and writing of untyped JSON objects. An absent value reads as the type's default; one of another kind is an error.</summary>
public static class JsonUtil
{
    public static bool getBoolean(IReadOnlyDictionary<string, object?> json, string key) => Get(json, key, ToBoolean);

    public static int getInt32(IReadOnlyDictionary<string, object?> json, string key) => Get(json, key, ToInt32);

    public static long getInt64(IReadOnlyDictionary<string, object?> json, string key) => Get(json, key, ToInt64);

    public static float getFloat(IReadOnlyDictionary<string, object?> json, string key) => Get(json, key, ToFloat);

    public static double getDouble(IReadOnlyDictionary<string, object?> json, string key) => Get(json, key, ToDouble);

    public static string? getString(IReadOnlyDictionary<string, object?> json, string key) => Get(json, key, value => (string)value);

    /// <summary>Bytes that stand as Base64 text.</summary>
    public static byte[]? getBytes(IReadOnlyDictionary<string, object?> json, string key) => Get(json, key, value => Convert.FromBase64String((string)value));

    public static IReadOnlyDictionary<string, object?>? getHashtable(IReadOnlyDictionary<string, object?> json, string key) =>
        Get(json, key, value => (IReadOnlyDictionary<string, object?>)value);

    public static IReadOnlyList<object?>? getArrayList(IReadOnlyDictionary<string, object?> json, string key) => Get(json, key, value => (IReadOnlyList<object?>)value);

    public static bool[]? getBooleanArray(IReadOnlyDictionary<string, object?> json, string key) => GetArray(json, key, ToBoolean);

    public static int[]? getInt32Array(IReadOnlyDictionary<string, object?> json, string key) => GetArray(json, key, ToInt32);

    public static long[]? getInt64Array(IReadOnlyDictionary<string, object?> json, string key) => GetArray(json, key, ToInt64);

    public static float[]? getFloatArray(IReadOnlyDictionary<string, object?> json, string key) => GetArray(json, key, ToFloat);

    public static double[]? getDoubleArray(IReadOnlyDictionary<string, object?> json, string key) => GetArray(json, key, ToDouble);

    public static string[]? getStringArray(IReadOnlyDictionary<string, object?> json, string key) => GetArray(json, key, value => (string)value);

    public static void putBytes(IDictionary<string, object?> json, string key, byte[] bytes) => json.Add(key, Convert.ToBase64String(bytes));

    /// <summary>Adds a list of the values; none when there is no array.</summary>
    public static void putArray<M>(IDictionary<string, object?> json, string key, M[]? values)
    {
        if (values is not null)
        {
            json.Add(key, values.Cast<object?>().ToList());
        }
    }

    private static T? Get<T>(IReadOnlyDictionary<string, object?> json, string key, Func<object, T> convert) =>
        json.GetValueOrDefault(key) is { } value ? convert(value) : default;

    private static T[]? GetArray<T>(IReadOnlyDictionary<string, object?> json, string key, Func<object, T> convert) =>
        getArrayList(json, key)?.Select(value => convert(value ?? throw new InvalidCastException($"'{key}' holds an empty element"))).ToArray();

    private static bool ToBoolean(object value) => (bool)value;

    private static int ToInt32(object value) => checked((int)ToInt64(value));

    private static long ToInt64(object value) => value is int or long or uint ? Convert.ToInt64(value, CultureInfo.InvariantCulture) : throw Refuse(value);

    private static float ToFloat(object value) => (float)ToDouble(value);

    private static double ToDouble(object value) => value is float or double or int or long ? Convert.ToDouble(value, CultureInfo.InvariantCulture) : throw Refuse(value);

    private static InvalidCastException Refuse(object value) => new($"A number cannot be read from {value.GetType().Name}");
}
