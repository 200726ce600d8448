using System.Globalization;

namespace Quillon;

/// <summary>Turns JSON nodes into plain values and back, by fixed rules.</summary>
public static class JSONHelper
{
    private static readonly Dictionary<Type, int> s_poolSizeLookup = new()
    {
        [typeof(JSONBool)] = 150,
        [typeof(JSONDouble)] = 100,
        [typeof(JSONHashtable)] = 200,
        [typeof(JSONLong)] = 500,
        [typeof(JSONString)] = 1000,
        [typeof(JSONArray)] = 200,
    };

    public static int GetPoolSizeForType(Type type) => s_poolSizeLookup.GetValueOrDefault(type, 100);

    /// <summary>Converts a node; false when it is missing or of a kind that the type does not take. An integer takes no number with decimals.</summary>
    public static bool TryConvertToType<T>(IJsonObject? node, out T? value)
    {
        object? converted = Convert(node, typeof(T));
        value = converted is T fitting ? fitting : default;
        return converted is T || (node is JSONString && typeof(T) == typeof(string));
    }

    public static T ConvertToType<T>(IJsonObject? node, T defaultIfIncompatible) => TryConvertToType(node, out T? value) ? value! : defaultIfIncompatible;

    /// <summary>Converts a node to the type of a field, enumerations by their names included; null when it does not fit.</summary>
    public static object? GetBasicTypeFromJsonObject(IJsonObject? node, Type requiredType)
    {
        Type type = Nullable.GetUnderlyingType(requiredType) ?? requiredType;
        if (!type.IsEnum)
        {
            return Convert(node, type);
        }
        try
        {
            return node is JSONString { Value: { } name } ? Enum.Parse(type, name) : null;
        }
        catch (Exception failure) when (failure is ArgumentException or OverflowException)
        {
            QXOutput.LogError(failure.Message);
            return null;
        }
    }

    /// <summary>A record for each member of an object; null for a member that is neither an object nor a list.</summary>
    public static Dictionary<string, T?>? JsonToDictionary<T>(JSONHashtable? json) where T : class => json?.ToDictionary(
        member => member.Key, member => JSONSerializer.PopulateObject(typeof(T), member.Value is JSONHashtable or JSONArray ? member.Value : null) as T);

    /// <summary>The node for a plain value; null for null.</summary>
    internal static IJsonObject? ToNode(object? value) => value switch
    {
        null => null,
        IJsonObject node => node,
        string text => JSONString.Create(text),
        bool truth => JSONBool.Create(truth),
        float or double or decimal => JSONDouble.Create(System.Convert.ToDouble(value, CultureInfo.InvariantCulture)),
        _ => JSONLong.Create(System.Convert.ToInt64(value, CultureInfo.InvariantCulture)),
    };

    private static object? Convert(IJsonObject? node, Type type) => node switch
    {
        JSONString text => type == typeof(string) ? text.Value : type == typeof(bool) && bool.TryParse(text.Value, out bool truth) ? truth : null,
        JSONBool truth => type == typeof(bool) ? truth.Value : null,
        JSONDouble number => type == typeof(float) ? (float)number.Value : type == typeof(double) ? number.Value : type == typeof(decimal) ? ToDecimal(number.Value) : null,
        JSONLong number => FromLong(number.Value, type),
        _ => null,
    };

    private static object? FromLong(long value, Type type) => Type.GetTypeCode(type) switch
    {
        TypeCode.Single => (float)value,
        TypeCode.Double => (double)value,
        TypeCode.Decimal => (decimal)value,
        TypeCode.Int64 => value,
        TypeCode.UInt64 => (ulong)value,
        TypeCode.Int32 => (int)value,
        TypeCode.UInt32 => (uint)value,
        TypeCode.Int16 => (short)value,
        TypeCode.UInt16 => (ushort)value,
        TypeCode.SByte => (sbyte)value,
        TypeCode.Byte => (byte)value,
        _ => null,
    };

    private static object? ToDecimal(double value) => Math.Abs(value) < (double)decimal.MaxValue ? (decimal)value : null;
}
