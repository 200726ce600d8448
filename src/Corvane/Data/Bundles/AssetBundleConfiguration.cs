/*
 * Maps each bundle set to its list of bundle names, which AssetManager queues for loading and
 * later checks for failures.
 */
namespace Corvane.Data.Bundles;

/// <summary>Which bundles are loaded when.</summary>
public sealed class AssetBundleConfiguration : DataAsset
{
    private readonly string[] m_assetBundles_Preboot = [];
    private readonly string[] m_assetBundles_AppLoad = [];
    private readonly string[] m_assetBundles_Downloaded = [];

    /// <summary>
    /// Download and undefined values share the last arm, so none throws.
    /// </summary>
    public IReadOnlyList<string> GetBundles(AssetManager.BundleSet bundleSet) => bundleSet switch
    {
        AssetManager.BundleSet.Preboot => m_assetBundles_Preboot,
        AssetManager.BundleSet.AppLoad => m_assetBundles_AppLoad,
        _ => m_assetBundles_Downloaded,
    };
}
