using System.Reflection;
using System.Text.RegularExpressions;
using ClientDataApi;
using Quillon;
using Tarvo.Enums;

namespace ContentBuilder.Records;

/// <summary>Makes messages from nodes whose members bear the names of the schema. It goes on after a mistake, to find them all.</summary>
internal sealed partial class RecordReader(List<string> mistakes)
{
    /// <summary>Content may name new values of these; their numbers follow from the names.</summary>
    private static readonly Type[] s_openEnumerations = [typeof(Tarvo.Enums.Tracks), typeof(Events), typeof(Strings)];

    /// <summary>Where each message comes from.</summary>
    public Dictionary<object, SourceNode> Places { get; } = new(ReferenceEqualityComparer.Instance);

    public T Read<T>(SourceNode node) where T : class, new() => (T)ReadRecord(typeof(T), node);

    private object ReadRecord(Type type, SourceNode node)
    {
        object record = Activator.CreateInstance(type)!;
        Places[record] = node;
        foreach ((string name, SourceNode member) in node.Members ?? throw node.Mistake($"{type.Name} wants an object"))
        {
            try
            {
                PropertyInfo property = type.GetProperty(name) is { CanWrite: true } found ? found : throw member.Mistake($"{type.Name} has no field {name}");
                property.SetValue(record, IsBelowZero(member) && !MayBeBelowZero(type, name) ? throw member.Mistake($"{name} cannot be below 0") : ReadValue(property.PropertyType, member));
                type.GetProperty(name + "IsSet")?.SetValue(record, true);
            }
            catch (SourceException mistake)
            {
                mistakes.Add(mistake.Message);
            }
        }
        return record;
    }

    private static bool IsBelowZero(SourceNode node) => node.Value is double and < 0 || node.Items?.Exists(IsBelowZero) == true;

    /// <summary>Amounts, prices and durations cannot. But a kart part may take some away, and a lesson says "at once" like this.</summary>
    private static bool MayBeBelowZero(Type type, string field) => !Measure().IsMatch(field) || type == typeof(CarPartDefinition) || type == typeof(FTUECommand);

    [GeneratedRegex("Amount|Quantity|Coins|Trophies|Limit|Time|Duration|Secs?$|Seconds|Minutes|Hours|Days")]
    private static partial Regex Measure();

    private object? ReadValue(Type type, SourceNode node)
    {
        if (type.IsArray)
        {
            Type element = type.GetElementType()!;
            List<SourceNode> items = node.Items ?? throw node.Mistake("a list is wanted");
            var array = Array.CreateInstance(element, items.Count);
            for (int i = 0; i < items.Count; i++)
            {
                array.SetValue(ReadValue(element, items[i]), i);
            }
            return array;
        }
        if (type.IsEnum)
        {
            return node.Value is string name ? Enum.ToObject(type, ValueOf(type, name, node)) : throw node.Mistake($"a name of {type.Name} is wanted");
        }
        return Type.GetTypeCode(type) switch
        {
            TypeCode.Int32 when node.Value is string name => ValueOfAny(name, node),
            TypeCode.Int32 => (int)WholeNumber(node, int.MinValue, int.MaxValue),
            TypeCode.Int64 => (long)WholeNumber(node, long.MinValue, long.MaxValue),
            TypeCode.Single => (float)Number(node),
            TypeCode.Double => Number(node),
            TypeCode.Boolean => node.Value as bool? ?? throw node.Mistake("true or false is wanted"),
            TypeCode.String => node.Value as string ?? throw node.Mistake("a text is wanted"),
            _ => ReadRecord(type, node),
        };
    }

    private static int ValueOf(Type enumeration, string name, SourceNode node)
    {
        if (Enum.GetNames(enumeration).Contains(name))
        {
            return (int)Enum.Parse(enumeration, name);
        }
        return s_openEnumerations.Contains(enumeration) ? QXCRC32.GenerateInt(name) : throw node.Mistake($"{enumeration.Name} has no {name}; its names stand in src/Protocol/schema/enums");
    }

    /// <summary>A field that holds values of several enumerations names them in full, such as "Characters.Zephro".</summary>
    private static int ValueOfAny(string name, SourceNode node) =>
        name.Split('.') is [{ } enumeration, { } member] && typeof(Tarvo.Enums.Tracks).Assembly.GetType($"Tarvo.Enums.{enumeration}") is { } type
            ? ValueOf(type, member, node)
            : throw node.Mistake("a number is wanted, or a name such as \"Characters.Zephro\"");

    private static double WholeNumber(SourceNode node, double least, double most)
    {
        double number = node.IsComputed ? Math.Round(Number(node)) : Number(node);
        return number == Math.Floor(number) && number >= least && number <= most ? number : throw node.Mistake(FormattableString.Invariant($"{number} is no whole number that fits here"));
    }

    private static double Number(SourceNode node) => node.Value as double? ?? throw node.Mistake("a number is wanted");
}
