using System.Collections;
using Corvane.Platform;

namespace Corvane.Data.Bundles;

/// <summary>Loads bundles one after the other, and hands out the assets in them. A bundle stays until somebody unloads it.</summary>
public sealed class AssetManager : ComponentSingleton<AssetManager>
{
    private const string InAppAssetBundleCatalogueFilename = "inapp_catalogue";
    private const string DownloadAssetBundleCatalogueFilename = "download_catalogue";
    private const string AutonomousBundlesVersion = "v1";

    private readonly AssetBundleConfiguration? m_bundleConfiguration;
    private readonly AssetBundleCatalogue m_assetBundleCatalogue = new();
    private readonly Dictionary<string, Bundle> m_loadedBundles = [];
    private readonly HashSet<string> m_loadingFailedBundles = [];
    private readonly HashSet<string> m_dontUnloadBundles = [];

    /// <summary>Taken from its end: what was asked for last comes first.</summary>
    private readonly List<string> m_bundleLoadQueue = [];
    private string m_activeVariant = "hd";
    private string m_autonomousBundlesUrl = "";
    private string m_bundleLoading = "";
    private bool m_unloadWhenDone;
    private bool m_isProcessing;

    public enum BundleSet
    {
        Preboot,
        AppLoad,
        Download,
    }

    /// <summary>No bundle is on its way.</summary>
    public bool AreAllBundlesLoaded => !m_isProcessing;

    private static string InAppBundlesFolder => Path.Combine(Paths.Shipped, "AssetBundles", PlatformUtils.GetActivePlatformIdentifier()) + "/";

    /// <summary>Names the server from which further bundles come, and reads the catalogue of them.</summary>
    public void SetDependentBundlesUrl(string dependentBundlesBaseUrl) => LoadCatalogue(DownloadAssetBundleCatalogueFilename,
        $"{dependentBundlesBaseUrl}{PlatformUtils.GetActivePlatformIdentifier()}/{MasterManifest.VersionNumber}/", bundlesAreLocal: false);

    /// <summary>Names the server from which bundles come that stand in no catalogue; empty for none.</summary>
    public void SetAutonomousBundlesUrl(string autonomousBundlesBaseUrl) => m_autonomousBundlesUrl =
        autonomousBundlesBaseUrl.Length == 0 ? "" : $"{autonomousBundlesBaseUrl}{PlatformUtils.GetActivePlatformIdentifier()}/{AutonomousBundlesVersion}/";

    /// <summary>Makes a bundle known that stands in no catalogue. Only what this game does not bring with it comes from the server.</summary>
    public void RegisterAutonomousBundle(string bundleName, string bundleHash)
    {
        bool isRemote = m_autonomousBundlesUrl.Length > 0 && !Path.Exists(InAppBundlesFolder + bundleName);
        m_assetBundleCatalogue.RegisterBundle(bundleName, isRemote ? m_autonomousBundlesUrl : InAppBundlesFolder, bundleHash, !isRemote, m_activeVariant);
    }

    /// <summary>Whether a bundle lists an asset of this name.</summary>
    public bool HasAsset(string assetName) => m_assetBundleCatalogue.GetAssetInfo(assetName) is not null;

    /// <summary>An asset by its name in the catalogue; null and an error when no loaded bundle has it.</summary>
    public T? LoadAsset<T>(string assetName) where T : class => LoadObject<T>(assetName, "");

    /// <summary>An asset by its name in the catalogue, else by the name of its file in a bundle; null and an error when there is none.</summary>
    public T? LoadObject<T>(string assetName, string bundleName) where T : class
    {
        if (FindBundleForAsset(assetName, suppressMissingAssetError: bundleName.Length > 0) is var (bundle, path))
        {
            return bundle.Load<T>(path);
        }
        return bundleName.Length > 0 && GetAssetPathInBundle(bundleName, assetName) is { } file ? m_loadedBundles[bundleName].Load<T>(file) : null;
    }

    /// <summary>The path of the first file of a name in a loaded bundle, or null and an error.</summary>
    public string? GetAssetPathInBundle(string bundleName, string assetName)
    {
        if (!m_loadedBundles.TryGetValue(bundleName, out Bundle? bundle))
        {
            QXOutput.LogError($"AssetManager: Could not find bundle {bundleName} - has it been registered with RegisterAutonomousBundle, and loaded?");
            return null;
        }
        string? found = bundle.AssetPaths.FirstOrDefault(path => Path.GetFileNameWithoutExtension(path).Equals(assetName, StringComparison.OrdinalIgnoreCase));
        if (found is null)
        {
            QXOutput.LogError($"AssetManager: Could not find asset {assetName} in bundle {bundleName}");
        }
        return found;
    }

    /// <summary>The asset's bundle and all that it needs; null and an error when no bundle lists the asset.</summary>
    public IReadOnlyList<string>? GetAllBundlesForAsset(string assetName) =>
        GetAssetInfo(assetName) is { } info ? m_assetBundleCatalogue.GetBundleInfo(info.BundleName)?.Dependencies : null;

    public bool IsBundleLoaded(string bundleName) => m_loadedBundles.ContainsKey(bundleName);

    public bool HasBundleFailedToLoad(string bundleName) => m_loadingFailedBundles.Contains(bundleName);

    public bool AreBundlesLoaded(IEnumerable<string> bundleList) => bundleList.All(IsBundleLoaded);

    public void LoadBundleSet(BundleSet bundleSet, bool lowPriority = false, bool dontUnload = false) =>
        LoadBundleList(m_bundleConfiguration == null ? [] : m_bundleConfiguration.GetBundles(bundleSet), lowPriority, dontUnload);

    /// <summary>Refuses to go on without a bundle that the game cannot do without.</summary>
    /// <exception cref="DamagedContentException">One of the set could not be loaded.</exception>
    public void RequireBundleSet(BundleSet bundleSet)
    {
        if (m_bundleConfiguration!.GetBundles(bundleSet).FirstOrDefault(HasBundleFailedToLoad) is { } missing)
        {
            throw new DamagedContentException(InAppAssetBundleCatalogueFilename, new InvalidDataException($"it leads to no '{missing}'"));
        }
    }

    public void LoadBundleList(IEnumerable<string> bundleList, bool lowPriority = false, bool dontUnload = false)
    {
        foreach (string bundleName in bundleList)
        {
            LoadBundle(bundleName, lowPriority, dontUnload);
        }
    }

    /// <summary>Steps that load bundles and end at once if they are there. One that cannot be had holds nobody up.</summary>
    public IEnumerator LoadBundles(IReadOnlyList<string> bundleList)
    {
        if (AreBundlesLoaded(bundleList))
        {
            yield break;
        }
        LoadBundleList(bundleList);
        while (!bundleList.All(bundle => IsBundleLoaded(bundle) || HasBundleFailedToLoad(bundle)))
        {
            yield return null;
        }
    }

    /// <summary>Loads a bundle as soon as it is its turn: the latest wish first, those of low priority at the end.</summary>
    public void LoadBundle(string bundleName, bool lowPriority = false, bool dontUnload = false)
    {
        if (dontUnload)
        {
            m_dontUnloadBundles.Add(bundleName);
        }
        if (IsBundleLoaded(bundleName))
        {
            return;
        }
        if (bundleName == m_bundleLoading)
        {
            m_unloadWhenDone = false;
            return;
        }
        m_bundleLoadQueue.Remove(bundleName);
        m_loadingFailedBundles.Remove(bundleName);
        m_bundleLoadQueue.Insert(lowPriority ? 0 : m_bundleLoadQueue.Count, bundleName);
        if (!m_isProcessing)
        {
            m_isProcessing = true;
            StartRoutine(ProcessBundleRoutine());
        }
    }

    /// <summary>Lets go of a bundle and of all that came from it, unless it is to stay.</summary>
    public void UnloadBundle(string bundleName)
    {
        if (m_dontUnloadBundles.Contains(bundleName))
        {
            return;
        }
        if (bundleName == m_bundleLoading)
        {
            QXOutput.LogError($"AssetManager: Bundle {bundleName} is currently loading and will be unloaded when complete");
            m_unloadWhenDone = true;
        }
        else if (m_bundleLoadQueue.Remove(bundleName))
        {
            QXOutput.LogError($"AssetManager: Bundle {bundleName} has been taken off the load queue");
        }
        else if (m_loadedBundles.Remove(bundleName, out Bundle? bundle))
        {
            bundle.Unload(destroyAssets: true);
            QXOutput.Breadcrumb($"Bundle unloaded {bundleName}");
        }
        else
        {
            QXOutput.LogError($"AssetManager: Attempting to unload bundle {bundleName} which is not loaded");
        }
    }

    public void UnloadBundleList(IEnumerable<string> bundleList)
    {
        foreach (string bundleName in bundleList)
        {
            UnloadBundle(bundleName);
        }
    }

    /// <param name="forceUnloadAll">Also those that were to stay.</param>
    public void UnloadAllBundles(bool forceUnloadAll)
    {
        if (forceUnloadAll)
        {
            m_dontUnloadBundles.Clear();
        }
        m_unloadWhenDone = m_bundleLoading.Length > 0 && !m_dontUnloadBundles.Contains(m_bundleLoading);
        UnloadBundleList([.. m_loadedBundles.Keys]);
    }

    protected override void Awake()
    {
        base.Awake();
        m_activeVariant = SupportedFeatures.IsFeatureSupported(SupportedFeatures.FeatureType.HDTextureUI) ? "hd" : "sd";
        LoadCatalogue(InAppAssetBundleCatalogueFilename, InAppBundlesFolder, bundlesAreLocal: true);
        LoadBundleSet(BundleSet.Preboot, dontUnload: true);
    }

    protected override void OnDestroy()
    {
        UnloadAllBundles(forceUnloadAll: true);
        base.OnDestroy();
    }

    private AssetBundleCatalogue.AssetInfo? GetAssetInfo(string assetName, bool suppressMissingAssetError = false)
    {
        AssetBundleCatalogue.AssetInfo? info = m_assetBundleCatalogue.GetAssetInfo(assetName);
        if (info is null && !suppressMissingAssetError)
        {
            QXOutput.LogError($"AssetManager: Could not find asset with name '{assetName}'");
        }
        return info;
    }

    private (Bundle Bundle, string Path)? FindBundleForAsset(string assetName, bool suppressMissingAssetError)
    {
        if (GetAssetInfo(assetName, suppressMissingAssetError) is not { } info)
        {
            return null;
        }
        if (!m_loadedBundles.TryGetValue(info.BundleName, out Bundle? bundle))
        {
            QXOutput.LogError($"AssetManager: Attempting to find asset {assetName} in bundle {info.BundleName} which is not loaded");
            return null;
        }
        return (bundle, info.AssetPath);
    }

    /// <summary>Without a catalogue there are no bundles.</summary>
    private void LoadCatalogue(string fileName, string bundlePath, bool bundlesAreLocal)
    {
        string file = InAppBundlesFolder + fileName;
        try
        {
            if (File.Exists(file))
            {
                m_assetBundleCatalogue.DeserializeFromJSON(File.ReadAllText(file), bundlePath, bundlesAreLocal, m_activeVariant);
            }
        }
        catch (Exception failure) when (failure is IOException or System.Text.Json.JsonException)
        {
            QXOutput.LogError($"AssetManager: The catalogue '{file}' cannot be read: {failure.Message}");
        }
    }

    private IEnumerator ProcessBundleRoutine()
    {
        while (m_bundleLoadQueue.Count > 0)
        {
            m_bundleLoading = m_bundleLoadQueue[^1];
            m_bundleLoadQueue.RemoveAt(m_bundleLoadQueue.Count - 1);
            yield return LoadBundleInternal(m_bundleLoading);
            string loaded = m_bundleLoading;
            m_bundleLoading = "";
            if (!IsBundleLoaded(loaded))
            {
                m_loadingFailedBundles.Add(loaded);
            }
            else if (m_unloadWhenDone)
            {
                UnloadBundle(loaded);
            }
            m_unloadWhenDone = false;
        }
        m_isProcessing = false;
    }

    private IEnumerator LoadBundleInternal(string bundleName)
    {
        if (m_assetBundleCatalogue.GetBundleInfo(bundleName) is not { } info)
        {
            yield break;
        }
        string file = info.Path + info.NameWithVariant;
        if (!info.IsLocal)
        {
            Task<string> download = Task.Run(() => BundleDownload.Fetch(file, info.Hash));
            while (!download.IsCompleted)
            {
                yield return null;
            }
            if (download.Exception is { } failure)
            {
                QXOutput.LogError($"AssetManager: AssetBundle downloading error: {failure.InnerException?.Message}");
                yield break;
            }
            file = download.GetAwaiter().GetResult();
        }
        BundleLoad load = Bundle.LoadAsync(file);
        yield return load;
        if (load.Bundle is { } bundle)
        {
            m_loadedBundles[bundleName] = bundle;
            m_assetBundleCatalogue.RegisterAssets(bundleName, bundle.AssetPaths);
            QXOutput.Breadcrumb($"Bundle loaded {bundleName}");
        }
        else
        {
            QXOutput.LogError($"AssetManager: Failed to load AssetBundle {bundleName}");
        }
    }
}
