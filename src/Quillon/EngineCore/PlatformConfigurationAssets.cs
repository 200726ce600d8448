/*
 * Holds the inputs of native builds as private fields behind read-only members, with a sealed
 * class for each target or service. The Android class gets default Gradle paths from an interface,
 * while the iOS and macOS ones present their sources through IModuleConfigurationWithFileList, so
 * a caller can treat both alike. Those two join a required list with an included one whenever they
 * are asked. Validate reports Android's Gradle overrides that name no existing file; the other
 * classes accept whatever they hold.
 */
using System.Diagnostics.CodeAnalysis;

namespace Quillon;

// How the game would be built for phones and for one desktop system: settings for build tools. Nothing in the game reads these.

public interface IGradleFileConfig
{
    /// <summary>
    /// A default interface member: an implementing class need not define it, and
    /// AndroidConfigurationAsset does not, so callers reach it through an IGradleFileConfig
    /// reference.
    /// </summary>
    string DefaultGradlePath => "/NativeAndroid~/build.gradle";

    string DefaultGradleTemplatePath => "/NativeAndroid~/build.2020gradle";
}

/// <summary>
/// Gives implementers ready manifest paths, which they may override.
/// </summary>
public interface IManifestFileConfig
{
    string DefaultManifestPath => "/NativeAndroid~/AndroidManifest.xml";

    string DefaultManifestTemplatePath => "/NativeAndroid~/TemplateAndroidManifest.xml";
}

/// <summary>Settings that name source files of the system's own language.</summary>
public interface IModuleConfigurationWithFileList
{
    IReadOnlyCollection<string> GetIncludedNativeFiles();

    string GetNativeCodePath();
}

public sealed class AndroidConfigurationAsset : SystemConfigurationAsset, IGradleFileConfig
{
    private readonly string m_gradleTemplateFileOverride = "";
    private readonly string m_gradleFileOverride = "";
    private readonly string m_pathToEnginePlayerActivitySourceFile = "src/main/java/PlayerActivity.java";
    private readonly string m_enginePlayerActivityFileOverride = "";
    private readonly string m_gradlePluginDependencyImplementation = "implementation project(path: ':Plugin')";

    /// <summary>
    /// Gives the override as it stands; when it is empty, the default from IGradleFileConfig is not
    /// put in its place here.
    /// </summary>
    public string PathToGradleTemplateFile => m_gradleTemplateFileOverride;

    public string PathToGradleFile => m_gradleFileOverride;

    public string PathToEnginePlayerActivitySourceFile => m_pathToEnginePlayerActivitySourceFile;

    public string EnginePlayerActivityFileOverride => m_enginePlayerActivityFileOverride;

    public string GradlePluginDependencyImplementation => m_gradlePluginDependencyImplementation;

    /// <summary>
    /// Each override is checked by itself, so two bad paths give two messages.
    /// </summary>
    public override void Validate()
    {
        QXOutput.LogError(IsMissing(m_gradleTemplateFileOverride), $"Path to QXEngineCore Gradle template file not valid: {m_gradleTemplateFileOverride}");
        QXOutput.LogError(IsMissing(m_gradleFileOverride), $"Path to QXEngineCore Gradle file not valid: {m_gradleFileOverride}");
    }

    /// <summary>
    /// Empty means no override and counts as not missing, so FileExists is asked only about a path
    /// that was set.
    /// </summary>
    private static bool IsMissing(string path) => path.Length > 0 && !FileExists(path, Paths.Shipped);
}

/// <summary>
/// Carries the Firebase choices as plain values; Validate checks nothing, so an empty path passes.
/// </summary>
public sealed class FirebaseConfigurationAsset : SystemConfigurationAsset
{
    private readonly bool m_automaticIntegration = true;
    private readonly string m_googleServicesJsonPath = "";
    private readonly string m_googleServiceInfoPlist = "";
    private readonly bool m_injectFirebaseConfigure = false;

    public bool AutomaticIntegration => m_automaticIntegration;

    public string GoogleServicesJsonPath => m_googleServicesJsonPath;

    public string GoogleServiceInfoPlist => m_googleServiceInfoPlist;

    public bool InjectFirebaseConfigureCall => m_injectFirebaseConfigure;

    public override void Validate() { }
}

[SuppressMessage("Style", "IDE1006", Justification = "Assets name the class like this")]
public sealed class iOSConfigurationAsset : SystemConfigurationAsset, IModuleConfigurationWithFileList
{
    /// <summary>
    /// IncludedNativeFiles starts with these twelve, so the included list can add files but not
    /// take one out.
    /// </summary>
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
    /// Union drops repeats by exact, case-sensitive name and keeps the order of first appearance:
    /// the twelve required plus "QXAppCore.h" and "Extra.mm" give thirteen. The joining is done
    /// again on each read.
    /// </summary>
    public IReadOnlyCollection<string> IncludedNativeFiles => [.. m_requiredNativeFiles.Union(m_includedNativeFiles)];

    public IReadOnlyCollection<string> IncludedFrameworks => [.. m_requiredFrameworks.Union(m_includedFrameworks)];

    public IReadOnlyList<string> MainTargetOtherLdflags => m_mainTargetOtherLdflags;

    public IReadOnlyCollection<string> GetIncludedNativeFiles() => IncludedNativeFiles;

    public string GetNativeCodePath() => m_nativeCodePath;

    public override void Validate() { }
}

public sealed class MacOSConfigurationAsset : SystemConfigurationAsset, IModuleConfigurationWithFileList
{
    private readonly string[] m_requiredNativeFiles =
        ["QXCoreUtils.h", "QXCoreUtils.mm", "QXMacCoreBridge.h", "QXMacCoreBridge.mm", "QXMacOutputBridge.h", "QXMacOutputBridge.mm"];

    private readonly string[] m_includedNativeFiles = [];
    private readonly string m_nativeCodePath = "/NativeMacOS~/QXMacCore/";

    /// <summary>
    /// The six required names come first, then included ones not yet listed; with nothing included
    /// the result is just the six.
    /// </summary>
    public IReadOnlyCollection<string> GetIncludedNativeFiles() => [.. m_requiredNativeFiles.Union(m_includedNativeFiles)];

    public string GetNativeCodePath() => m_nativeCodePath;

    public override void Validate() { }
}
