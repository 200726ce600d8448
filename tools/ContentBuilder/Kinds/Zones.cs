using ContentBuilder.Records;
using Engine;

namespace ContentBuilder.Kinds;

/// <summary>Checks how the zones look: every colour and number must be there, and every model and template that is named.</summary>
internal sealed class Zones : IContentKind
{
    private static readonly Dictionary<string, string[]> s_colours = new()
    {
        ["sky"] = ["zenith", "middle", "horizon", "disc"],
        ["sun"] = ["colour"],
        ["ambient"] = ["sky", "equator", "ground"],
        ["fog"] = ["colour", "towardsSun"],
        ["mirror"] = ["sky", "ground"],
        ["rim"] = ["colour"],
        ["road"] = ["surface", "band", "line", "kerb", "kerbAlternate", "verge", "vergeInner", "wood"],
        ["water"] = ["shallow", "deep"],
    };

    private static readonly Dictionary<string, string[]> s_numbers = new()
    {
        ["sky"] = ["glow", "discSize", "stars"],
        ["sun"] = ["azimuth", "elevation", "power"],
        ["ambient"] = ["power"],
        ["fog"] = ["density", "start", "most"],
        ["rim"] = ["power"],
        ["water"] = ["level"],
    };

    private readonly List<string> m_mistakes = [];

    public IEnumerable<string> Build(string source, string output)
    {
        HashSet<string> models = Models.NamesIn(source);
        SourceNode zones = SourceNode.Parse(Path.Combine(source, "zones.json"));
        foreach ((string _, SourceNode zone) in zones.Members ?? throw zones.Mistake("zones stand by their names"))
        {
            CheckZone(zone, models, name => File.Exists(Path.Combine(source, "templates", name + ".xml")));
        }
        return m_mistakes;
    }

    private void CheckZone(SourceNode zone, HashSet<string> models, Predicate<string> isTemplate)
    {
        OrderedDictionary<string, SourceNode> members = zone.Members ?? throw zone.Mistake("a zone has members");
        foreach (string group in s_colours.Keys.Where(group => group != "water" || members.ContainsKey(group)))
        {
            CheckGroup(group, Member(zone, group) ?? throw zone.Mistake($"a zone has {group}"));
        }
        Require(Member(zone, "soil") is { Items: [var first, var second] } && IsColour(first) && IsColour(second), zone, "soil should be two colours");
        Require(Member(zone, "exposure")?.Value is double, zone, "exposure should be a number");
        Require(Member(zone, "landmark")?.Value is string landmark && models.Contains(landmark), zone, "landmark should be the name of a model");
        foreach ((string name, SourceNode member) in members)
        {
            switch (name)
            {
                case "steep": Require(member.Value is double, member, "steep should be a number"); break;
                case "air": Require(member.Value is string air && isTemplate(air), member, $"there is no template '{member.Value}'"); break;
                case "plants": CheckPlants(member, models); break;
                case "soil" or "exposure" or "landmark": break;
                default: Require(s_colours.ContainsKey(name), member, $"a zone has no '{name}'"); break;
            }
        }
    }

    private void CheckGroup(string group, SourceNode node)
    {
        OrderedDictionary<string, SourceNode> members = node.Members ?? throw node.Mistake($"{group} has members");
        string[] colours = s_colours[group], numbers = s_numbers.GetValueOrDefault(group, []);
        Array.ForEach(colours, name => Require(members.GetValueOrDefault(name) is { } colour && IsColour(colour), members.GetValueOrDefault(name, node), $"{group}.{name} should be a colour such as #FF7D1F"));
        Array.ForEach(numbers, name => Require(members.GetValueOrDefault(name)?.Value is double, members.GetValueOrDefault(name, node), $"{group}.{name} should be a number"));
        Require(group != "road" || members.GetValueOrDefault("luminous")?.Value is bool, node, "road.luminous should be true or false");
        foreach ((string name, SourceNode member) in members)
        {
            Require(colours.Contains(name) || numbers.Contains(name) || (group, name) == ("road", "luminous"), member, $"{group} has no '{name}'");
        }
    }

    /// <summary>What is only a note stands as a text.</summary>
    private void CheckPlants(SourceNode plants, HashSet<string> models)
    {
        foreach ((string model, SourceNode plant) in plants.Members ?? throw plants.Mistake("plants stand by their models"))
        {
            Require(plant.Value is string || models.Contains(model), plant, $"there is no model '{model}'");
            Require(plant.Value is string || (plant.Items is { Count: 3 or 5 } numbers && numbers.TrueForAll(number => number.Value is double)), plant,
                $"{model} should have the nearest and farthest metres, how many in a hundred metres, and for what flies two heights");
        }
    }

    private static SourceNode? Member(SourceNode zone, string name) => zone.Members!.GetValueOrDefault(name);

    private static bool IsColour(SourceNode node)
    {
        try
        {
            return node.Value is string text && Colour.Parse(text).A == 1;
        }
        catch (FormatException)
        {
            return false;
        }
    }

    private void Require(bool isSo, SourceNode where, string mistake)
    {
        if (!isSo)
        {
            m_mistakes.Add($"{where}: {mistake}");
        }
    }
}
