using Quillon.Texts;

namespace Quillon;

/// <summary>What the build has written down about itself: which version it is, and of which state of the sources.</summary>
public sealed class BuildMetaData
{
    public const string FileName = "BuildMetaData/BuildMetaData.txt";

    private Dictionary<string, string?>? m_data;

    private BuildMetaData()
    {
    }

    /// <summary>Reads the shipped file; without one there are no values.</summary>
    public static BuildMetaData Create()
    {
        var made = new BuildMetaData();
        string path = Path.Combine(Paths.Shipped, FileName);
        if (File.Exists(path))
        {
            made.m_data = new KeyValueParser().Parse(File.ReadAllText(path));
        }
        return made;
    }

    /// <summary>The value, or null.</summary>
    public string? GetValue(string key) => m_data?.GetValueOrDefault(key);
}
