using System.Security.Cryptography;
using System.Text.Json;
using Corvane.Race.Simulation;
using Engine;
using Quillon;

namespace ContentBuilder.Kinds;

/// <summary>
/// Builds what comes and goes apart from the rest: each folder in bundles/ is a small content folder of its own. "ui.hd" and "ui.sd"
/// are variants of one bundle. A file "needs.txt" in it names the bundles that it needs. The catalogue lists them with their assets,
/// and those that other kinds of content have written before.
/// </summary>
internal sealed class ContentBundles : IContentKind
{
    /// <summary>Where bundles are written, or a part of one, such as its templates.</summary>
    public static string FolderOf(string output, params ReadOnlySpan<string> place) => Path.Combine([output, "AssetBundles", PlatformUtils.GetActivePlatformIdentifier(), .. place]);

    public IEnumerable<string> Build(string source, string output)
    {
        string target = FolderOf(output), bundles = Path.Combine(source, "bundles"), characters = Path.Combine(target, CharacterLoader.CharactersAssetBundle);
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
        if (Directory.Exists(characters))
        {
            catalogue.Add(Describe(characters, characters));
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
            assetList = files.Select(file => Path.GetRelativePath(built, file).Replace('\\', '/')).Select(path => new { name = Bundle.NameOf(path), path }).DistinctBy(asset => asset.name),
        };
    }
}
