namespace Quillon;

/// <summary>What happens when a needed system is missing, and when memory runs low; and how the game is built for each platform.</summary>
public sealed class QXEngineCoreConfigurationAsset : SystemConfigurationAsset
{
    private readonly LowMemoryConfiguration m_lowMemoryConfiguration = new();
    private readonly bool m_allowErrorLoggingInDistribution = true;
    private readonly bool m_logInPlaceOfException = false;
    private readonly AndroidConfigurationAsset m_gradleConfigurationAsset = new();
    private readonly iOSConfigurationAsset m_iOSConfigurationAsset = new();
    private readonly MacOSConfigurationAsset m_macOSConfigurationAsset = new();

    public LowMemoryConfiguration LowMemoryConfig => m_lowMemoryConfiguration;

    /// <summary>Whether players' builds log faults at all.</summary>
    public bool AllowErrorLoggingInDistribution => m_allowErrorLoggingInDistribution;

    /// <summary>Whether a missing system is reported and the game goes on, in place of an exception.</summary>
    public bool LogInPlaceOfException => m_logInPlaceOfException;

    public AndroidConfigurationAsset AndroidConfig => m_gradleConfigurationAsset;

    public iOSConfigurationAsset iOSConfig => m_iOSConfigurationAsset;

    public MacOSConfigurationAsset macOSConfig => m_macOSConfigurationAsset;

    public override void Validate() { }

    /// <summary>What a warning of low memory does.</summary>
    public sealed class LowMemoryConfiguration
    {
        private readonly bool m_enabled = true;
        private readonly string m_breadcrumbMessage = "Low Memory Warning";
        private readonly float m_minimumLogIntervalSeconds = 5;
        private readonly bool m_logBreadcrumbMessageAsWarning = true;
        private readonly bool m_triggerResourcesUnloadAssets = true;

        public bool Enabled => m_enabled;

        /// <summary>The step that a warning leaves for crash reports; none when empty.</summary>
        public string BreadcrumbMessage => m_breadcrumbMessage;

        /// <summary>Warnings that follow each other faster leave no step.</summary>
        public float MinimumLogIntervalSeconds => m_minimumLogIntervalSeconds;

        public bool LogBreadcrumbMessageAsWarning => m_logBreadcrumbMessageAsWarning;

        /// <summary>Whether a warning unloads what nothing uses.</summary>
        public bool TriggerResourcesUnloadAssets => m_triggerResourcesUnloadAssets;
    }
}
