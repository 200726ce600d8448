/*
 * Wraps System.Text.Json with one shared set of options, so that what Write produces can be read
 * again by Read. The indented options differ only in layout, and both use the nested converter for
 * vectors.
 */
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Quillon;

/// <summary>Reads and writes plain objects: fields by their exact names, vectors as x, y and z. What is missing keeps its default.</summary>
internal static class PlainJson
{
    private static readonly JsonSerializerOptions s_compact = new() { IncludeFields = true, IgnoreReadOnlyProperties = true, Converters = { new VectorConverter() } };
    /// <summary>
    /// Copies s_compact, so it must stay below it: static fields are initialised in the order of
    /// the text.
    /// </summary>
    private static readonly JsonSerializerOptions s_indented = new(s_compact) { WriteIndented = true };

    /// <exception cref="JsonException">The text holds no such record.</exception>
    public static T Read<T>(string text) where T : class => JsonSerializer.Deserialize<T>(text, s_compact) ?? throw new JsonException("The text holds nothing");

    /// <summary>
    /// Unlike the generic Read, this returns null for the text "null" instead of throwing.
    /// </summary>
    public static object? Read(string text, Type type) => JsonSerializer.Deserialize(text, type, s_compact);

    public static string Write<T>(T record, bool isIndented = false) => JsonSerializer.Serialize(record, isIndented ? s_indented : s_compact);

    public static string Write(object record, Type type) => JsonSerializer.Serialize(record, type, s_compact);

    private sealed class VectorConverter : JsonConverter<Vector3>
    {
        public override Vector3 Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options)
        {
            // Parsing the whole value leaves the reader on its last token, as a converter must.
            using var document = JsonDocument.ParseValue(ref reader);
            JsonElement vector = document.RootElement;
            return new Vector3(Part("x"), Part("y"), Part("z"));

            // A missing part counts as 0, so {"y":2} gives (0, 2, 0); a part that is not a number
            // throws.
            float Part(string name) => vector.TryGetProperty(name, out JsonElement part) ? part.GetSingle() : 0;
        }

        public override void Write(Utf8JsonWriter writer, Vector3 value, JsonSerializerOptions options)
        {
            writer.WriteStartObject();
            writer.WriteNumber("x", value.X);
            writer.WriteNumber("y", value.Y);
            writer.WriteNumber("z", value.Z);
            writer.WriteEndObject();
        }
    }
}
