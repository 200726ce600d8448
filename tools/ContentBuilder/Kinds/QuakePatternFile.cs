using ContentBuilder.Records;

namespace ContentBuilder.Kinds;

/// <summary>Checks the patterns in which a quake throws up the road: rows of equally many lanes, all whole numbers.</summary>
internal sealed class QuakePatternFile : IContentKind
{
    public IEnumerable<string> Build(string source, string output)
    {
        SourceNode root = SourceNode.Parse(Path.Combine(source, "weapons", "quake_patterns.json"));
        SourceNode patterns = root.Members is { Count: 1 } members && members.TryGetValue("Patterns", out SourceNode? found) ? found : throw root.Mistake("the file holds Patterns");
        return from pattern in patterns.Items ?? throw patterns.Mistake("a list is wanted")
               where !IsPattern(pattern)
               select $"{pattern}: a pattern has a RowSpacing above 0 and an ObstacleList of rows with equally many whole numbers";
    }

    private static bool IsPattern(SourceNode pattern) =>
        pattern.Members is { Count: 2 } members
        && members.GetValueOrDefault("RowSpacing")?.Value is > 0.0
        && members.GetValueOrDefault("ObstacleList")?.Items is [{ Items: [_, ..] first }, ..] rows
        && rows.TrueForAll(row => row.Items?.Count == first.Count && row.Items.TrueForAll(slot => slot.Value is double number && number == (int)number));
}
