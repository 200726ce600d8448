using System.Globalization;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Protocol.Tests;

/// <summary>Holds the generated messages against the byte examples of <c>examples.txt</c>; its heading tells how they are written.</summary>
public class ExampleTests
{
    private static readonly JsonSerializerOptions s_json = new()
    {
        Converters = { new JsonStringEnumConverter(), new HexadecimalConverter() },
        DefaultIgnoreCondition = JsonIgnoreCondition.WhenWritingDefault,
        UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow,
    };

    public static IEnumerable<TheoryDataRow<string>> Lines()
    {
        using var reader = new StreamReader(typeof(ExampleTests).Assembly.GetManifestResourceStream("examples.txt")!);
        while (reader.ReadLine() is { } line)
        {
            if (line.Length > 0 && line[0] != '#')
            {
                yield return line;
            }
        }
    }

    [Theory]
    [MemberData(nameof(Lines))]
    public void Bytes_and_values_agree(string line)
    {
        string[] name = line.Split(' ', 2);
        Type type = TypeOf(name[0]);
        string rest = name[1];
        bool framed = rest.StartsWith("frame ", StringComparison.Ordinal);
        int arrow = rest.IndexOf("->", StringComparison.Ordinal);
        if (arrow >= 0)
        {
            Decodes(type, Bytes(rest[..arrow]), rest[(arrow + 2)..].Trim());
            return;
        }
        int equals = rest.LastIndexOf('=');
        string values = rest[(framed ? 6 : 0)..equals].Trim(), bytes = rest[(equals + 1)..].Trim();
        var message = (EncodableMessage)JsonSerializer.Deserialize(values, type, s_json)!;
        if (bytes == "fails")
        {
            Assert.ThrowsAny<Exception>(() => message.encode());
            return;
        }
        byte[] body = message.encode();
        Assert.Equal(bytes, Hex(framed ? [.. Frame(message.MessageId), .. body] : body));
        Assert.Equal(WithoutAbsentTexts(Json(message, type)), WithoutAbsentTexts(Json(Decode(type, body), type)));
    }

    private static void Decodes(Type type, byte[] bytes, string expected)
    {
        if (expected == "fails")
        {
            Assert.Throws<IndexOutOfRangeException>(() => Decode(type, bytes));
            return;
        }
        object wanted = JsonSerializer.Deserialize(expected, type, s_json)!;
        Assert.Equal(Json(wanted, type), Json(Decode(type, bytes), type));
    }

    /// <summary>Texts that are absent from an array come back empty.</summary>
    private static string WithoutAbsentTexts(string json) => json.Replace("null", "\"\"", StringComparison.Ordinal);

    private static string Json(object message, Type type) => JsonSerializer.Serialize(message, type, s_json);

    private static object Decode(Type type, byte[] bytes)
    {
        object message = Activator.CreateInstance(type)!;
        var buffer = new NetworkBuffer(bytes);
        ((DecodableMessage)message).decodeInto(ref buffer);
        return message;
    }

    private static byte[] Frame(int id)
    {
        var frame = new byte[NetworkBuffer.varInt32Length(id)];
        new NetworkBuffer(frame).writeInt32(id);
        return frame;
    }

    private static Type TypeOf(string name)
    {
        string space = name[0] switch { 'S' => "StateServerApi", 'R' => "RaceServerAPI", _ => "ClientDataApi" };
        return typeof(NetworkBuffer).Assembly.GetType($"{space}.{name[2..]}", throwOnError: true)!;
    }

    private static byte[] Bytes(string text) =>
        [.. text.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(two => byte.Parse(two, NumberStyles.HexNumber, CultureInfo.InvariantCulture))];

    private static string Hex(byte[] bytes) => string.Join(' ', bytes.Select(b => b.ToString("X2", CultureInfo.InvariantCulture)));

    /// <summary>The examples write byte fields in hexadecimal.</summary>
    private sealed class HexadecimalConverter : JsonConverter<byte[]>
    {
        public override byte[] Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options) => Convert.FromHexString(reader.GetString()!);

        public override void Write(Utf8JsonWriter writer, byte[] value, JsonSerializerOptions options) => writer.WriteStringValue(Convert.ToHexString(value));
    }
}
