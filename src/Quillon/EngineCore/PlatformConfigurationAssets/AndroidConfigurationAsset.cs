/*
 * Carries the Android build's Gradle and player activity settings as read-only values. The getters
 * hand out overrides unchanged, so an empty one stays empty and does not turn into the
 * IGradleFileConfig default. Validate puts both Gradle overrides through IsMissing and reports one
 * that is set but not found.
 */
namespace Quillon;

public sealed class AndroidConfigurationAsset : SystemConfigurationAsset, IGradleFileConfig
{
    private readonly string m_gradleTemplateFileOverride = "";
    private readonly string m_gradleFileOverride = "";
    private readonly string m_pathToEnginePlayerActivitySourceFile = "src/main/java/PlayerActivity.java";
    private readonly string m_enginePlayerActivityFileOverride = "";
    private readonly string m_gradlePluginDependencyImplementation = "implementation project(path: ':Plugin')";

    public string PathToGradleTemplateFile => m_gradleTemplateFileOverride;

    public string PathToGradleFile => m_gradleFileOverride;

    public string PathToEnginePlayerActivitySourceFile => m_pathToEnginePlayerActivitySourceFile;

    public string EnginePlayerActivityFileOverride => m_enginePlayerActivityFileOverride;

    public string GradlePluginDependencyImplementation => m_gradlePluginDependencyImplementation;

    public override void Validate()
    {
        QXOutput.LogError(IsMissing(m_gradleTemplateFileOverride), $"Path to QXEngineCore Gradle template file not valid: {m_gradleTemplateFileOverride}");
        QXOutput.LogError(IsMissing(m_gradleFileOverride), $"Path to QXEngineCore Gradle file not valid: {m_gradleFileOverride}");
    }

    /// <summary>
    /// Length is tested first, so an empty path is never looked up and counts as not missing.
    /// </summary>
    private static bool IsMissing(string path) => path.Length > 0 && !FileExists(path, Paths.Shipped);
}
