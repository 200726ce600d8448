using System.Collections;
using System.Reflection;
using System.Text.Json;
using Corvane.Race.Ai;
using Quillon;

namespace ContentBuilder.Kinds;

/// <summary>Checks the trees of computer drivers. The game passes over names that it does not know, so that a slip would only show as odd driving.</summary>
internal sealed class BehaviourTrees : IContentKind
{
    private const string Class = "typeOf";

    private readonly List<string> m_mistakes = [];
    private string m_folder = "";
    private string m_file = "";

    public IEnumerable<string> Build(string source, string output)
    {
        m_folder = Path.Combine(source, "ai");
        foreach (string file in Directory.GetFiles(m_folder, "*.json", SearchOption.AllDirectories))
        {
            m_file = file;
            try
            {
                using JsonDocument document = JsonDocument.Parse(File.ReadAllText(file));
                CheckValue(document.RootElement, typeof(AIBehaviourTree), "");
            }
            catch (JsonException failure)
            {
                m_mistakes.Add($"{file}({failure.LineNumber + 1}): {failure.Message}");
            }
        }
        return m_mistakes;
    }

    private void CheckValue(JsonElement value, Type type, string place)
    {
        type = Nullable.GetUnderlyingType(type) ?? type;
        if (type.IsAssignableTo(typeof(IList)))
        {
            CheckList(value, type.GetGenericArguments()[0], place);
        }
        else if (value.ValueKind == JsonValueKind.Object)
        {
            CheckObject(value, type, place);
        }
        else if (!Fits(value, type))
        {
            Report(place, $"{value.GetRawText()} is no {type.Name}");
        }
    }

    private void CheckList(JsonElement list, Type elementType, string place)
    {
        var names = new HashSet<string>();
        foreach ((int i, JsonElement element) in list.EnumerateArray().Index())
        {
            CheckValue(element, elementType, $"{place}[{i}]");
            if (elementType == typeof(Behaviour_Base) && !names.Add($"{Text(element, "Branch")}/{Text(element, "Weighting")}/{Text(element, Class)}"))
            {
                Report($"{place}[{i}]", "two siblings of one class share their memory unless their Branch differs");
            }
        }
    }

    private void CheckObject(JsonElement element, Type type, string place)
    {
        if (Text(element, Class) is { } name)
        {
            Type? named = JSONSerializer.GetTypeFromName(name, type);
            if (named is null)
            {
                Report(place, $"there is no {type.Name} called {name}");
                return;
            }
            type = named;
        }
        foreach (JsonProperty member in element.EnumerateObject().Where(member => member.Name != Class))
        {
            FieldInfo? field = type.GetField(member.Name);
            if (field is null)
            {
                Report(place, $"{type.Name} has no {member.Name}");
                continue;
            }
            CheckValue(member.Value, field.FieldType, $"{place}.{member.Name}");
            if (member.Name == nameof(Behaviour_NestedTree.JSONFile) && !File.Exists(Path.Combine(m_folder, member.Value.GetString()!)))
            {
                Report(place, $"there is no tree {member.Value}");
            }
        }
    }

    private static bool Fits(JsonElement value, Type type) => value.ValueKind switch
    {
        JsonValueKind.String => type == typeof(string) || (type.IsEnum && Enum.TryParse(type, value.GetString(), out _)),
        JsonValueKind.True or JsonValueKind.False => type == typeof(bool),
        JsonValueKind.Number => type == typeof(float) || (type == typeof(int) && value.TryGetInt32(out _)),
        _ => false,
    };

    private static string? Text(JsonElement element, string member) => element.TryGetProperty(member, out JsonElement value) ? value.GetString() : null;

    private void Report(string place, string mistake) => m_mistakes.Add($"{m_file}: at {place.TrimStart('.')}: {mistake}");
}
