using System.Text.Json;

namespace Corvane.Data.Bundles;

/// <summary>Tells which bundle holds an asset, where each bundle lies, and what else it needs.</summary>
public sealed class AssetBundleCatalogue
{
    private static readonly JsonSerializerOptions s_json = new() { IncludeFields = true };

    private readonly Dictionary<string, AssetInfo> m_assetLookup = [];
    private readonly Dictionary<string, BundleInfo> m_bundleLookup = [];

    /// <summary>Adds the bundles of a catalogue file and their assets. Of bundles in variants only the active one counts.</summary>
    /// <param name="json">The file's text.</param>
    /// <param name="bundlePath">What stands before the names of the bundles: a folder, or an address.</param>
    /// <param name="bundlesAreLocal">The bundles lie on this device.</param>
    /// <param name="activeVariant">The variant in force, such as "hd".</param>
    public void DeserializeFromJSON(string json, string bundlePath, bool bundlesAreLocal, string activeVariant)
    {
        foreach (BundleEntry entry in JsonSerializer.Deserialize<CatalogueFile>(json, s_json)?.m_bundleInfo ?? [])
        {
            if (!IsOfVariant(entry.name, activeVariant, out string name))
            {
                continue;
            }
            string[] dependencies = [name, .. entry.dependencies.Where(other => IsOfVariant(other, activeVariant, out _)).Select(NameWithoutVariant)];
            m_bundleLookup[name] = new BundleInfo(entry.name, bundlePath, bundlesAreLocal, entry.hash, dependencies);
            foreach (AssetEntry asset in entry.assetList)
            {
                m_assetLookup[asset.name] = new AssetInfo(asset.path, name);
            }
        }
    }

    /// <summary>Adds a single bundle, unless it is known already or of another variant.</summary>
    public void RegisterBundle(string bundleName, string bundlePath, string bundleHash, bool bundlesAreLocal, string activeVariant)
    {
        if (IsOfVariant(bundleName, activeVariant, out string name) && !m_bundleLookup.ContainsKey(name))
        {
            m_bundleLookup[bundleName] = new BundleInfo(bundleName, bundlePath, bundlesAreLocal, bundleHash, []);
        }
    }

    /// <summary>Adds the files of a bundle that stands in no catalogue, by their names. What is known by such a name already stays.</summary>
    public void RegisterAssets(string bundleName, IEnumerable<string> paths)
    {
        foreach (string path in paths)
        {
            m_assetLookup.TryAdd(Path.GetFileNameWithoutExtension(path), new AssetInfo(path, bundleName));
        }
    }

    /// <summary>Where an asset lies, or null.</summary>
    public AssetInfo? GetAssetInfo(string assetName) => m_assetLookup.GetValueOrDefault(assetName);

    /// <summary>Where a bundle lies, or null and an error.</summary>
    public BundleInfo? GetBundleInfo(string bundleName)
    {
        if (!m_bundleLookup.TryGetValue(bundleName, out BundleInfo? info))
        {
            QXOutput.LogError($"Attempting to get info for unknown bundle {bundleName}");
        }
        return info;
    }

    public List<string> GetBundleNames() => [.. m_bundleLookup.Keys];

    /// <summary>Parts "ui.hd" into "ui" and "hd". Tells whether there is a variant.</summary>
    public static bool SplitBundleNameAndVariant(string bundleNameWithVariant, out string bundleName, out string? variant)
    {
        int dot = bundleNameWithVariant.LastIndexOf('.');
        (bundleName, variant) = dot < 0 ? (bundleNameWithVariant, null) : (bundleNameWithVariant[..dot], bundleNameWithVariant[(dot + 1)..]);
        return variant is not null;
    }

    private static string NameWithoutVariant(string bundleNameWithVariant)
    {
        SplitBundleNameAndVariant(bundleNameWithVariant, out string name, out _);
        return name;
    }

    /// <summary>Names become parts of file names, and some come from outside: one that leads elsewhere is refused.</summary>
    private static bool IsOfVariant(string bundleNameWithVariant, string activeVariant, out string name)
    {
        bool isOfVariant = !SplitBundleNameAndVariant(bundleNameWithVariant, out name, out string? variant) || variant == activeVariant;
        if (name.Length > 0 && name.All(letter => char.IsAsciiLetterOrDigit(letter) || letter is '_' or '-' or '.') && !bundleNameWithVariant.Contains("..", StringComparison.Ordinal))
        {
            return isOfVariant;
        }
        QXOutput.LogError($"'{bundleNameWithVariant}' is no name for a bundle");
        return false;
    }

    /// <summary>The path of an asset in its bundle.</summary>
    public sealed record AssetInfo(string AssetPath, string BundleName);

    /// <param name="NameWithVariant">The name of the file.</param>
    /// <param name="Path">What stands before it.</param>
    /// <param name="IsLocal">It lies on this device.</param>
    /// <param name="Hash">The hash of its content: the first 32 digits of its SHA-256.</param>
    /// <param name="Dependencies">The bundle itself, and those that it needs.</param>
    public sealed record BundleInfo(string NameWithVariant, string Path, bool IsLocal, string Hash, string[] Dependencies);

    private sealed class CatalogueFile
    {
        public BundleEntry[] m_bundleInfo = [];
    }

    private sealed class BundleEntry
    {
        public string name = "";
        public string hash = "";
        public string[] dependencies = [];
        public AssetEntry[] assetList = [];
    }

    private sealed class AssetEntry
    {
        public string name = "";
        public string path = "";
    }
}
