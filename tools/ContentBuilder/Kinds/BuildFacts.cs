using System.Globalization;
using System.Reflection;
using Corvane.Backend;
using Quillon;

namespace ContentBuilder.Kinds;

/// <summary>Writes down which version this is, of which state of the sources, and when it was built.</summary>
internal sealed class BuildFacts : IContentKind
{
    public IEnumerable<string> Build(string source, string output)
    {
        string[] version = (typeof(BuildMetaData).Assembly.GetCustomAttribute<AssemblyInformationalVersionAttribute>()?.InformationalVersion ?? "").Split('+');
        string path = Path.Combine(output, BuildMetaData.FileName);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllText(path, $"Version={version[0]}\nRevision={version.ElementAtOrDefault(1)}\n");
        File.WriteAllText(Path.Combine(output, BuildTime.BuildTimeFilename), DateTimeOffset.UtcNow.ToUnixTimeMilliseconds().ToString(CultureInfo.InvariantCulture));
        return [];
    }
}
