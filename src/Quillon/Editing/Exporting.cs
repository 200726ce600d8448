namespace Quillon.Editing;

/// <summary>Where the pieces of a track are exported to, by the name of their scene.</summary>
public sealed class Paths(string basePath)
{
    private const string Pieces = "_chunks";

    /// <summary>The track, as the last fitting scene names it.</summary>
    public string Arg { get; private set; } = "";

    /// <summary>A path in which "{0}" stands for the track until a scene has told which one it is.</summary>
    public string StandardExportPath { get; private set; } = basePath;

    /// <summary>Looks at the active scene; one that does not hold the pieces of a track changes nothing.</summary>
    public void Generate(string suffix)
    {
        string name = Scenes.Active.Name;
        name = name[(name.LastIndexOfAny(['/', '\\']) + 1)..];
        int end = name.IndexOf(Pieces, StringComparison.Ordinal);
        if (end >= 0)
        {
            Arg = end == 0 ? "" : char.ToUpperInvariant(name[0]) + name[1..end];
            StandardExportPath = string.Format(null, StandardExportPath, Arg);
        }
    }
}

/// <summary>Which materials an exported scene gets in place of its own.</summary>
public sealed class MultiExporterMaterials : Component
{
    private readonly string m_suffix = "";
    private readonly Material[] m_originalMaterials = [];
    private readonly Material[] m_replacementMaterials = [];

    public (string Suffix, IReadOnlyList<Material> Originals, IReadOnlyList<Material> Replacements) Settings => (m_suffix, m_originalMaterials, m_replacementMaterials);
}

/// <summary>Marks what is exported in a file of its own.</summary>
public sealed class MultiExporterObjects : Component
{
    private readonly string m_suffix = "";

    public string Suffix => m_suffix;
}
