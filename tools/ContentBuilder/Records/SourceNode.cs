using System.Text.Json;

namespace ContentBuilder.Records;

/// <summary>A value in a JSON file that knows where it stands, so that whatever is wrong with it can be found.</summary>
internal sealed class SourceNode(string file, int line)
{
    /// <summary>A text, a number, a truth value or null; for lists and objects see the other two.</summary>
    public object? Value { get; init; }

    public List<SourceNode>? Items { get; init; }

    public OrderedDictionary<string, SourceNode>? Members { get; init; }

    /// <summary>The number comes from a series and may be rounded.</summary>
    public bool IsComputed { get; init; }

    public override string ToString() => $"{file}({line})";

    public static SourceNode Parse(string file)
    {
        byte[] text = File.ReadAllBytes(file);
        try
        {
            var reader = new Utf8JsonReader(text, new JsonReaderOptions { CommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true });
            (int line, long counted) = (1, 0);
            reader.Read();
            return Read(ref reader, file, text, ref line, ref counted);
        }
        catch (JsonException failure)
        {
            throw new SourceException($"{file}({failure.LineNumber + 1}): {failure.Message.Split(" LineNumber")[0]}");
        }
    }

    /// <summary>The same place with another value.</summary>
    public SourceNode With(object? value, bool isComputed = false) => new(file, line) { Value = value, IsComputed = isComputed };

    public SourceNode With(List<SourceNode> items) => new(file, line) { Items = items };

    public SourceNode With(OrderedDictionary<string, SourceNode> members) => new(file, line) { Members = members };

    public SourceException Mistake(string text) => new($"{this}: {text}");

    private static SourceNode Read(ref Utf8JsonReader reader, string file, byte[] text, ref int line, ref long counted)
    {
        line += text.AsSpan((int)counted, (int)(reader.TokenStartIndex - counted)).Count((byte)'\n');
        counted = reader.TokenStartIndex;
        int start = line;
        switch (reader.TokenType)
        {
            case JsonTokenType.StartArray:
                var items = new List<SourceNode>();
                while (reader.Read() && reader.TokenType != JsonTokenType.EndArray)
                {
                    items.Add(Read(ref reader, file, text, ref line, ref counted));
                }
                return new SourceNode(file, start) { Items = items };
            case JsonTokenType.StartObject:
                var members = new OrderedDictionary<string, SourceNode>();
                while (reader.Read() && reader.TokenType != JsonTokenType.EndObject)
                {
                    string name = reader.GetString()!;
                    reader.Read();
                    SourceNode member = Read(ref reader, file, text, ref line, ref counted);
                    if (!members.TryAdd(name, member))
                    {
                        throw member.Mistake($"'{name}' stands here twice");
                    }
                }
                return new SourceNode(file, start) { Members = members };
            default:
                return new SourceNode(file, start)
                {
                    Value = reader.TokenType switch
                    {
                        JsonTokenType.String => reader.GetString(),
                        JsonTokenType.Number => reader.GetDouble(),
                        JsonTokenType.True => true,
                        JsonTokenType.False => false,
                        _ => null,
                    },
                };
        }
    }
}
