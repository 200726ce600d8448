namespace Quillon;

/// <summary>Settings that belong together.</summary>
public interface ISystemConfigurationAssetCollection
{
    IReadOnlyList<SystemConfigurationAsset?> Assets { get; }
}
