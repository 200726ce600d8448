namespace Quillon;

/// <summary>Settings that belong together.</summary>
public interface ISystemConfigurationAssetCollection
{
    IReadOnlyList<SystemConfigurationAsset?> Assets { get; }
}

/// <summary>A set of settings; of two for the same service the later one counts.</summary>
public sealed class RuntimeConfiguration : DataAsset, ISystemConfigurationAssetCollection
{
    private readonly SystemConfigurationAsset?[] m_configurationAssets = [];

    public IReadOnlyList<SystemConfigurationAsset?> Assets => m_configurationAssets;
}

/// <summary>The choice of a set, and where content keeps it.</summary>
public interface IActiveConfiguration
{
    RuntimeConfiguration? Config { get; }

    string AssetLocation { get; }

    string GetFileName();
}

/// <summary>Names the set of settings that is in force.</summary>
public sealed class ActiveRuntimeConfiguration : SingleDataAsset, IActiveConfiguration
{
    public const string DefaultLocation = "Assets/Configuration/Resources/";
    public const string FileName = "ActiveRuntimeConfiguration";
    public const string ActiveConfigFieldName = nameof(ActiveConfig);

    public RuntimeConfiguration? ActiveConfig { get; private set; }

    public RuntimeConfiguration? Config => ActiveConfig;

    public string AssetLocation => DefaultLocation;

    public string GetFileName() => FileName;
}
