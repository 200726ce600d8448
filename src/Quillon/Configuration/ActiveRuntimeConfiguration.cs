namespace Quillon;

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
