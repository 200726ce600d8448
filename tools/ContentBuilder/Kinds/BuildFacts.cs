using System.Reflection;
using Quillon;

namespace ContentBuilder.Kinds;

/// <summary>Writes down which version this is, and of which state of the sources.</summary>
internal sealed class BuildFacts : IContentKind
{
    public IEnumerable<string> Build(string source, string output)
    {
        string[] version = (typeof(BuildMetaData).Assembly.GetCustomAttribute<AssemblyInformationalVersionAttribute>()?.InformationalVersion ?? "").Split('+');
        string path = Path.Combine(output, BuildMetaData.FileName);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllText(path, $"Version={version[0]}\nRevision={version.ElementAtOrDefault(1)}\n");
        return [];
    }
}
