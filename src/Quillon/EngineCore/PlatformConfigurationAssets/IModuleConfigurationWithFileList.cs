namespace Quillon;

/// <summary>Settings that name source files of the system's own language.</summary>
public interface IModuleConfigurationWithFileList
{
    IReadOnlyCollection<string> GetIncludedNativeFiles();

    string GetNativeCodePath();
}
