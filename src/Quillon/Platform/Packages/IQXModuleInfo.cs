namespace Quillon;

/// <summary>Where a module of the framework lies, and what its package says of it.</summary>
public interface IQXModuleInfo
{
    bool IsEnginePackage { get; }

    string ModulePath { get; }

    string AssetPath { get; }

    string AbsolutePath { get; }

    string RealPath { get; }

    EnginePackageManifest Manifest { get; }
}
