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
