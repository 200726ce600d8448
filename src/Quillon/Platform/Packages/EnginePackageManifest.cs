namespace Quillon;

/// <summary>What a package says of itself. Nothing of it has to be there.</summary>
public sealed class EnginePackageManifest(JSONHashtable json)
{
    public string? Name { get; } = json.GetString("name");

    public string? Version { get; } = json.GetString("version");

    public string? DisplayName { get; } = json.GetString("displayName");

    public string? Description { get; } = json.GetString("description");

    /// <summary>The oldest engine that it runs with.</summary>
    public string? Engine { get; } = json.GetString("engine");

    public EnginePackageAuthor Author { get; } = new(json.GetObject("author"));

    /// <summary>The versions of the packages that it needs, by their names.</summary>
    public IReadOnlyDictionary<string, string?> Dependencies { get; } = new OrderedDictionary<string, string?>(
        (json.GetObject("dependencies")?.Keys ?? []).Select(name => KeyValuePair.Create(name, json.GetObject("dependencies")!.GetString(name))));
}
