using System.Collections;
using System.Reflection;
using ContentBuilder.Records;
using Corvane.Race.Ai;
using Quillon;

namespace ContentBuilder.Kinds;

/// <summary>Checks the trees of computer drivers. The game passes over names that it does not know, so that a slip would only show as odd driving.</summary>
internal sealed class BehaviourTrees : IContentKind
{
    private const string Class = "typeOf";

    private readonly List<string> m_mistakes = [];
    private string m_folder = "";
    private string m_root = "";

    public IEnumerable<string> Build(string source, string output)
    {
        m_folder = Path.Combine(source, "ai");
        foreach (string file in Directory.GetFiles(m_folder, "*.json", SearchOption.AllDirectories))
        {
            try
            {
                SourceNode tree = SourceNode.Parse(file);
                m_root = RootOf(tree);
                CheckValue(tree, typeof(AIBehaviourTree));
            }
            catch (SourceException mistake)
            {
                m_mistakes.Add(mistake.Message);
            }
        }
        return m_mistakes;
    }

    private void CheckValue(SourceNode value, Type type)
    {
        type = Nullable.GetUnderlyingType(type) ?? type;
        if (type.IsAssignableTo(typeof(IList)))
        {
            CheckList(value.Items ?? throw value.Mistake("a list is wanted"), type.GetGenericArguments()[0]);
        }
        else if (value.Members is { } members)
        {
            CheckObject(value, members, type);
        }
        else if (!Fits(value.Value, type))
        {
            Report(value, $"{value.Value ?? "a list"} is no {type.Name}");
        }
    }

    private void CheckList(List<SourceNode> list, Type elementType)
    {
        var names = new HashSet<string>();
        foreach (SourceNode element in list)
        {
            CheckValue(element, elementType);
            if (elementType == typeof(Behaviour_Base) && !names.Add(NameOf(element)))
            {
                Report(element, "two siblings of one class share their memory unless their Branch differs");
            }
        }
    }

    private void CheckObject(SourceNode element, OrderedDictionary<string, SourceNode> members, Type type)
    {
        if (Text(element, Class) is { } name)
        {
            Type? named = JSONSerializer.GetTypeFromName(name, type);
            if (named is null)
            {
                Report(members[Class], $"there is no {type.Name} called {name}");
                return;
            }
            type = named;
        }
        foreach ((string member, SourceNode value) in members.Where(member => member.Key != Class))
        {
            FieldInfo? field = type.GetField(member);
            if (field is null)
            {
                Report(value, $"{type.Name} has no {member}");
                continue;
            }
            CheckValue(value, field.FieldType);
            if (member == nameof(Behaviour_NestedTree.JSONFile))
            {
                CheckNestedTree(value, Path.Combine(m_folder, value.Value as string ?? ""));
            }
        }
    }

    private void CheckNestedTree(SourceNode name, string file)
    {
        if (!File.Exists(file))
        {
            Report(name, $"there is no tree {name.Value}");
        }
        else if (RootOf(SourceNode.Parse(file)) == m_root)
        {
            Report(name, "a tree shares its memory with one of the same class that it runs, unless their Branch differs");
        }
    }

    private static string RootOf(SourceNode tree) => tree.Members?.GetValueOrDefault(nameof(AIBehaviourTree.Behaviour)) is { } root ? NameOf(root) : "";

    private static string NameOf(SourceNode node) => $"{Text(node, "Branch")}/{Text(node, "Weighting")}/{Text(node, Class)}";

    private static bool Fits(object? value, Type type) => value switch
    {
        string text => type == typeof(string) || (type.IsEnum && Enum.TryParse(type, text, out _)),
        bool => type == typeof(bool),
        double number => type == typeof(float) || (type == typeof(int) && number == (int)number),
        _ => false,
    };

    private static string? Text(SourceNode element, string member) => element.Members?.GetValueOrDefault(member)?.Value?.ToString();

    private void Report(SourceNode place, string mistake) => m_mistakes.Add($"{place}: {mistake}");
}
