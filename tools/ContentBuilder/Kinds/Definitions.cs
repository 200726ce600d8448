using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.Json.Serialization;
using ClientDataApi;
using Corvane.Data;

namespace ContentBuilder.Kinds;

/// <summary>
/// What designers tune, from JSON with the field names of the schema. An element may be "like" another one of its table,
/// named by its first field, and then says only what differs.
/// </summary>
internal sealed class Definitions : IContentKind
{
    private static readonly JsonSerializerOptions s_json = new()
    {
        Converters = { new JsonStringEnumConverter() },
        UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow,
    };

    public static GameDefinitions Read(string source)
    {
        var all = new JsonObject();
        foreach (string file in Directory.GetFiles(Path.Combine(source, "definitions"), "*.json").Order(StringComparer.Ordinal))
        {
            foreach ((string table, JsonNode? content) in ReadFile(file))
            {
                all.Add(table, content is JsonArray array ? Resolve(array) : content?.DeepClone());
            }
        }
        return all.Deserialize<GameDefinitions>(s_json)!;
    }

    public IEnumerable<string> Build(string source, string output)
    {
        GameDefinitions definitions;
        try
        {
            definitions = Read(source);
        }
        catch (Exception failure) when (failure is JsonException or InvalidDataException)
        {
            return [failure.Message];
        }
        string target = Path.Combine(output, GameDefinitionsLoader.FileName);
        Directory.CreateDirectory(Path.GetDirectoryName(target)!);
        File.WriteAllBytes(target, definitions.encode());
        return [];
    }

    private static JsonObject ReadFile(string file)
    {
        try
        {
            return JsonNode.Parse(File.ReadAllText(file))!.AsObject();
        }
        catch (JsonException failure)
        {
            throw new InvalidDataException($"{file}({failure.LineNumber + 1}): {failure.Message}");
        }
    }

    private static JsonArray Resolve(JsonArray table)
    {
        var resolved = new JsonArray();
        foreach (JsonNode? element in table)
        {
            if (element is not JsonObject own || !own.TryGetPropertyValue("like", out JsonNode? like))
            {
                resolved.Add(element?.DeepClone());
                continue;
            }
            string name = like!.GetValue<string>();
            JsonObject model = resolved.OfType<JsonObject>().FirstOrDefault(other => other.First().Value?.ToString() == name)
                ?? throw new InvalidDataException($"there is no '{name}' that another element could be like");
            var copy = (JsonObject)model.DeepClone();
            Merge(copy, own);
            copy.Remove("like");
            resolved.Add(copy);
        }
        return resolved;
    }

    private static void Merge(JsonObject into, JsonObject changes)
    {
        foreach ((string name, JsonNode? change) in changes)
        {
            switch (into[name], change)
            {
                case (JsonObject old, JsonObject next):
                    Merge(old, next);
                    break;
                case (JsonArray old, JsonArray next) when old.FirstOrDefault() is JsonObject:
                    for (int i = 0; i < next.Count; i++)
                    {
                        Merge((JsonObject)old[i]!, (JsonObject)next[i]!);
                    }
                    break;
                default:
                    into[name] = change?.DeepClone();
                    break;
            }
        }
    }
}
