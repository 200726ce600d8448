/*
 * Describes the native part of the iOS build: source files, frameworks, linker flags and the code
 * folder. Required and included names are kept apart and joined only when read, so the required
 * ones are in the result whatever is included. Linker flags are handed out as they stand.
 */
using System.Diagnostics.CodeAnalysis;

namespace Quillon;

[SuppressMessage("Style", "IDE1006", Justification = "Assets name the class like this")]
public sealed class iOSConfigurationAsset : SystemConfigurationAsset, IModuleConfigurationWithFileList
{
    private readonly string[] m_requiredNativeFiles =
    [
        "QXEngineCoreBridge.h", "QXEngineCoreBridge.mm", "QXOutputBridge.h", "QXOutputBridge.mm", "QXCoreUtils.h", "QXCoreUtils.mm",
        "QXAppCore.h", "QXAppCore.mm", "QXAppModule.h", "QXAppModule.mm", "QXHealthMonitor.h", "QXHealthMonitor.mm",
    ];

    private readonly string[] m_requiredFrameworks = ["GameKit.framework", "StoreKit.framework"];
    private readonly string[] m_includedNativeFiles = [];
    private readonly string[] m_includedFrameworks = [];
    private readonly string[] m_mainTargetOtherLdflags = [];
    private readonly string m_nativeCodePath = "/NativeiOS~/";

    /// <summary>
    /// Repeats are dropped by exact name: the twelve required plus "QXAppCore.h" and "Extra.mm"
    /// give thirteen, with "Extra.mm" last.
    /// </summary>
    public IReadOnlyCollection<string> IncludedNativeFiles => [.. m_requiredNativeFiles.Union(m_includedNativeFiles)];

    public IReadOnlyCollection<string> IncludedFrameworks => [.. m_requiredFrameworks.Union(m_includedFrameworks)];

    public IReadOnlyList<string> MainTargetOtherLdflags => m_mainTargetOtherLdflags;

    public IReadOnlyCollection<string> GetIncludedNativeFiles() => IncludedNativeFiles;

    public string GetNativeCodePath() => m_nativeCodePath;

    public override void Validate() { }
}
