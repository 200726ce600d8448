using System.Collections;
using System.Globalization;
using System.Reflection;
using System.Runtime.CompilerServices;
using System.Text;

namespace Quillon;

/// <summary>The studio's JSON: reads text into nodes, writes any value as text, and fills records from nodes.</summary>
public static partial class JSONSerializer
{
    /// <summary>Objects that hold each other in a circle end here with an error, not with the program.</summary>
    private const int MaxDepth = 256;
    private const BindingFlags PublicInstance = BindingFlags.Instance | BindingFlags.Public;

    private static readonly StringBuilder s_tempStringBuilder = new(10240);
    private static int s_depth;

    [Flags]
    public enum EncodeOptions { None = 0, SkipNull = 1 }

    public static IJsonObject? Decode(string? json) => Decode(json, out _);

    /// <summary>The nodes of a text. The text "null" gives none with success, a faulty one none without it.</summary>
    public static IJsonObject? Decode(string? json, out bool success)
    {
        if (json is null)
        {
            QXOutput.LogError("Failed to decode json.");
            success = false;
            return null;
        }
        success = new JSONReader(json).ParseValue(out IJsonObject? value);
        return value;
    }

    public static IJsonObject? Decode(byte[] json) => Decode(Encoding.UTF8.GetString(json));

    /// <summary>A new record filled from a text, or null and an error in the log.</summary>
    public static T? Decode<T>(string? json, BindingFlags bindingFlags = PublicInstance) where T : class
    {
        IJsonObject? node = Decode(json, out bool success);
        if (!success)
        {
            QXOutput.LogError($"Failed to decode json: {json}");
            return null;
        }
        if (node is T fitting)
        {
            return fitting;
        }
        object? filled = new RecordFiller(bindingFlags, treeIsReleased: true).Fill(typeof(T), node, null);
        node?.Release();
        return filled as T;
    }

    /// <summary>Fills an existing record from a text.</summary>
    public static void Decode(object instance, string json, BindingFlags bindingFlags = PublicInstance)
    {
        IJsonObject? node = Decode(json);
        new RecordFiller(bindingFlags, treeIsReleased: true).Fill(instance.GetType(), node, instance);
        node?.Release();
    }

    /// <summary>The text of a value, or null when a part of it cannot be written.</summary>
    public static string? Encode(object? json, BindingFlags bindingFlags = PublicInstance, EncodeOptions options = EncodeOptions.None)
    {
        s_tempStringBuilder.Clear();
        s_depth = 0;
        return SerializeValue(json, s_tempStringBuilder, bindingFlags, options) ? s_tempStringBuilder.ToString() : null;
    }

    public static bool SerializeValue(object? value, StringBuilder builder, BindingFlags bindingFlags = PublicInstance, EncodeOptions options = EncodeOptions.None)
    {
        switch (value)
        {
            case null: return Write(builder, "null");
            case IJsonObject node: return node.Encode(builder);
            case string text: return SerializeString(text, builder);
            case bool truth: return Write(builder, truth ? "true" : "false");
            case DateTime time: return SerializeString(time.ToString("o", CultureInfo.InvariantCulture), builder);
            case Enum name: return Write(builder, $"\"{name}\"");
            case float number: return SerializeNumber(number, builder);
            case double number: return SerializeNumber(number, builder);
            case decimal or sbyte or byte or short or ushort or int or uint or long or ulong:
                return Write(builder, Convert.ToString(value, CultureInfo.InvariantCulture)!);
        }
        if (s_depth == MaxDepth)
        {
            return false;
        }
        s_depth++;
        bool isWhole = value switch
        {
            Hashtable table => SerializeTable(table, builder, bindingFlags, options),
            IDictionary map => SerializeMap(map, builder, bindingFlags, options),
            IEnumerable sequence => SerializeArray(sequence, builder, bindingFlags, options),
            _ => SerializeRecord(value, builder, bindingFlags, options),
        };
        s_depth--;
        return isWhole;
    }

    public static bool SerializeString(string text, StringBuilder builder)
    {
        builder.Append('"');
        foreach (char letter in text)
        {
            int escape = "\b\t\n\f\r\"\\".IndexOf(letter, StringComparison.Ordinal);
            if (escape >= 0)
            {
                builder.Append('\\').Append("btnfr\"\\"[escape]);
            }
            else if (letter is >= ' ' and <= '~')
            {
                builder.Append(letter);
            }
            else
            {
                builder.Append(CultureInfo.InvariantCulture, $"\\u{(int)letter:x4}");
            }
        }
        return Write(builder, "\"");
    }

    public static bool SerializeNumber(long number, StringBuilder builder) => Write(builder, number.ToString(CultureInfo.InvariantCulture));

    public static bool SerializeNumber(float number, StringBuilder builder) => SerializeNumber(number, "G7", builder);

    public static bool SerializeNumber(double number, StringBuilder builder) => SerializeNumber(number, "G15", builder);

    internal static bool EncodeNode(IJsonObject? node, StringBuilder builder) => node?.Encode(builder) ?? Write(builder, "null");

    internal static bool Write(StringBuilder builder, string text)
    {
        builder.Append(text);
        return true;
    }

    /// <summary>Writes the fields that the flags choose, and the public properties; not the constants that a type has of itself.</summary>
    internal static bool SerializeRecord(object record, StringBuilder builder, BindingFlags bindingFlags = PublicInstance, EncodeOptions options = EncodeOptions.None)
    {
        var members = new Members(builder, bindingFlags, options);
        foreach (FieldInfo field in record.GetType().GetFields(bindingFlags))
        {
            if (!field.IsDefined(typeof(NonSerializedAttribute)) && !field.IsDefined(typeof(CompilerGeneratedAttribute)))
            {
                members.Add(field.Name, field.GetValue(record));
            }
        }
        foreach (PropertyInfo property in record.GetType().GetProperties(PublicInstance | BindingFlags.Static))
        {
            bool isConstant = property.GetMethod?.IsStatic == true && property.PropertyType == property.DeclaringType;
            if (property.CanRead && !isConstant && property.GetIndexParameters().Length == 0)
            {
                members.Add(property.Name, property.GetValue(record));
            }
        }
        return members.Close();
    }

    /// <summary>
    /// JSON has no word for what is not a number, or for one without end: both are written as null.
    /// A number with an exponent keeps its point, without which it would be read as an integer or, if it is none, as a text.
    /// </summary>
    private static bool SerializeNumber(double number, string format, StringBuilder builder)
    {
        string text = double.IsFinite(number) ? number.ToString(format, CultureInfo.InvariantCulture) : "null";
        return Write(builder, text.Contains('.', StringComparison.Ordinal) ? text : text.Replace("E", ".0E", StringComparison.Ordinal));
    }

    private static bool SerializeTable(Hashtable table, StringBuilder builder, BindingFlags bindingFlags, EncodeOptions options)
    {
        var members = new Members(builder, bindingFlags, options);
        foreach (DictionaryEntry entry in table)
        {
            members.Add(Convert.ToString(entry.Key, CultureInfo.InvariantCulture)!, entry.Value);
        }
        return members.Close();
    }

    /// <summary>A map is marked as one, so that it reads back with the keys that it had.</summary>
    private static bool SerializeMap(IDictionary map, StringBuilder builder, BindingFlags bindingFlags, EncodeOptions options)
    {
        builder.Append('{').Append(JSONDictionary.MarkerText);
        foreach (DictionaryEntry entry in map)
        {
            if (entry.Value is null && options.HasFlag(EncodeOptions.SkipNull))
            {
                continue;
            }
            builder.Append(", ");
            if (!SerializeValue(entry.Key, builder, bindingFlags, options) || !Write(builder, ":") || !SerializeValue(entry.Value, builder, bindingFlags, options))
            {
                return false;
            }
        }
        return Write(builder, "}");
    }

    private static bool SerializeArray(IEnumerable sequence, StringBuilder builder, BindingFlags bindingFlags, EncodeOptions options)
    {
        string separator = "[";
        foreach (object? element in sequence)
        {
            builder.Append(separator);
            separator = ", ";
            if (!SerializeValue(element, builder, bindingFlags, options))
            {
                return false;
            }
        }
        return Write(builder, separator == "[" ? "[]" : "]");
    }

    /// <summary>Writes the members of an object one by one; after one that fails it writes no more.</summary>
    private ref struct Members(StringBuilder builder, BindingFlags bindingFlags, EncodeOptions options)
    {
        private string m_separator = "{";
        private bool m_failed;

        public void Add(string name, object? value)
        {
            if (m_failed || (value is null && options.HasFlag(EncodeOptions.SkipNull)))
            {
                return;
            }
            builder.Append(m_separator);
            m_separator = ", ";
            m_failed = !SerializeString(name, builder) || !Write(builder, ":") || !SerializeValue(value, builder, bindingFlags, options);
        }

        public readonly bool Close() => !m_failed && Write(builder, m_separator == "{" ? "{}" : "}");
    }
}
