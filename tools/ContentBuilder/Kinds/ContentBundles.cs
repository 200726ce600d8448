using System.Security.Cryptography;
using System.Text.Json;
using Quillon;

namespace ContentBuilder.Kinds;

/// <summary>
/// Builds what comes and goes apart from the rest: each folder in bundles/ is a small content folder of its own. "ui.hd" and "ui.sd"
/// are variants of one bundle. A file "needs.txt" in it names the bundles that it needs. The catalogue lists them with their assets.
/// </summary>
internal sealed class ContentBundles : IContentKind
{
    public IEnumerable<string> Build(string source, string output)
    {
        string target = Path.Combine(output, "AssetBundles", PlatformUtils.GetActivePlatformIdentifier()), bundles = Path.Combine(source, "bundles");
        var mistakes = new List<string>();
        var catalogue = new List<object>();
        foreach (string bundle in Directory.Exists(bundles) ? [.. Directory.GetDirectories(bundles).Order(StringComparer.Ordinal)] : Array.Empty<string>())
        {
            string built = Path.Combine(target, Path.GetFileName(bundle));
            mistakes.AddRange(new CopiedFiles("templates", "assets", "sounds", "films").Build(bundle, built));
            if (Directory.Exists(Path.Combine(bundle, "sprites")))
            {
                mistakes.AddRange(new Sprites().Build(bundle, built));
            }
            catalogue.Add(Describe(bundle, built));
        }
        Directory.CreateDirectory(target);
        File.WriteAllText(Path.Combine(target, "inapp_catalogue"), JsonSerializer.Serialize(new { m_bundleInfo = catalogue }));
        return mistakes;
    }

    private static object Describe(string bundle, string built)
    {
        string[] files = [.. Directory.GetFiles(built, "*", SearchOption.AllDirectories).Order(StringComparer.Ordinal)];
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        Array.ForEach(files, file => hash.AppendData(File.ReadAllBytes(file)));
        string needs = Path.Combine(bundle, "needs.txt");
        return new
        {
            name = Path.GetFileName(bundle),
            hash = Convert.ToHexStringLower(hash.GetHashAndReset())[..32],
            dependencies = File.Exists(needs) ? File.ReadAllLines(needs) : [],
            assetList = files.Select(file => new { name = Path.GetFileNameWithoutExtension(file), path = Path.GetRelativePath(built, file).Replace('\\', '/') }),
        };
    }
}
