namespace Quillon;

/// <summary>A set of settings; of two for the same service the later one counts.</summary>
public sealed class RuntimeConfiguration : DataAsset, ISystemConfigurationAssetCollection
{
    private readonly SystemConfigurationAsset?[] m_configurationAssets = [];

    public IReadOnlyList<SystemConfigurationAsset?> Assets => m_configurationAssets;
}
