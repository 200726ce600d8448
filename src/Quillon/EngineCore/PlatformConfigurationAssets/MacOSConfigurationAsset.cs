/*
 * Lists the native sources of the macOS build and their folder for callers that know only
 * IModuleConfigurationWithFileList.
 */
namespace Quillon;

public sealed class MacOSConfigurationAsset : SystemConfigurationAsset, IModuleConfigurationWithFileList
{
    private readonly string[] m_requiredNativeFiles =
        ["QXCoreUtils.h", "QXCoreUtils.mm", "QXMacCoreBridge.h", "QXMacCoreBridge.mm", "QXMacOutputBridge.h", "QXMacOutputBridge.mm"];

    private readonly string[] m_includedNativeFiles = [];
    private readonly string m_nativeCodePath = "/NativeMacOS~/QXMacCore/";

    /// <summary>
    /// Union keeps the six required names first and adds included ones not yet there, compared
    /// case-sensitively.
    /// </summary>
    public IReadOnlyCollection<string> GetIncludedNativeFiles() => [.. m_requiredNativeFiles.Union(m_includedNativeFiles)];

    public string GetNativeCodePath() => m_nativeCodePath;

    public override void Validate() { }
}
