/*
 * Applies one configuration per feature whenever the profile in force changes or is edited. Awake
 * only registers the manager and its two actions; Initialise then follows the ScalablePerformance
 * system through its startup and shutdown. Attach subscribes to profile changes and applies the
 * current profile, and each update picks a configuration by quality level for each of the three
 * features. Shutdown takes the subscriptions off again, and is also used by Initialise and
 * OnDestroy.
 */
namespace Quillon;

/// <summary>Sets the picture to what the profile in force says about three features: the engine's preset, the frame rate and the resolution.</summary>
public class VisualQualityManager : Component, ISystem
{
    private readonly ScalableFeature? m_engineQualityConfig = null;
    private readonly EngineQualityConfiguration[] m_engineQualityConfigurations = [];
    private readonly ScalableFeature? m_framerateConfig = null;
    private readonly FramerateConfiguration[] m_framerateConfigurations = [];
    private readonly ScalableFeature? m_resolutionScaleConfig = null;
    private readonly ResolutionScaleConfiguration[] m_resolutionScaleConfigurations = [];
    private readonly SystemRef<ScalablePerformance> m_scalablePerformanceRef = ProcessManager.GetSystemRef<ScalablePerformance>();

    protected override void Awake()
    {
        ProcessManager.RegisterSystem(this);
        ProcessManager.SubscribeToAction(this, SystemAction.Initialise, Initialise);
        ProcessManager.SubscribeToAction(this, SystemAction.Shutdown, Shutdown);
    }

    protected override void OnDestroy()
    {
        Shutdown(null);
        ProcessManager.UnregisterSystem(this);
    }

    protected virtual void OnPerformanceProfileUpdated(PerformanceProfile profile)
    {
        UpdateVisualFeature(profile, m_engineQualityConfig, m_engineQualityConfigurations);
        UpdateVisualFeature(profile, m_framerateConfig, m_framerateConfigurations);
        UpdateVisualFeature(profile, m_resolutionScaleConfig, m_resolutionScaleConfigurations);
    }

    private static void UpdateVisualFeature<T>(PerformanceProfile profile, ScalableFeature? feature, T[] configurations) where T : VisualQualityConfiguration
    {
        // The empty array must be ruled out here, because GetConfiguration falls back on element
        // 0.
        if (feature != null && configurations.Length > 0)
        {
            // A feature that the profile leaves out is taken as Medium. The fallback goes by array
            // order, not by nearness: with configurations for Low and High, in that order, Medium
            // gets Low.
            GetConfiguration(configurations, profile.GetAttribute(feature)?.Level ?? QualityLevel.Medium).Apply();
        }
    }

    /// <summary>The setting for this quality, or the first one.</summary>
    private static T GetConfiguration<T>(T[] configurations, QualityLevel quality) where T : VisualQualityConfiguration =>
        Array.Find(configurations, configuration => configuration.QualityLevel == quality) ?? configurations[0];

    private void Initialise(object? context)
    {
        // Removing a handler that was not added does nothing, so this is harmless the first time
        // and keeps a repeated Initialise from subscribing twice.
        Shutdown(context);
        m_scalablePerformanceRef.OnSystemStartup += Attach;
        m_scalablePerformanceRef.OnSystemShutdown += Detach;
        Attach(m_scalablePerformanceRef.GetSafe());
    }

    private void Shutdown(object? context)
    {
        m_scalablePerformanceRef.OnSystemStartup -= Attach;
        m_scalablePerformanceRef.OnSystemShutdown -= Detach;
        Detach(m_scalablePerformanceRef.GetSafe());
    }

    private void Attach(ScalablePerformance? system)
    {
        if (system == null)
        {
            return;
        }
        system.OnProfileUpdated += OnPerformanceProfileUpdated;
        // A profile set before this subscription raised its event unheard, so it is applied here.
        if (system.ActiveProfile is { } profile)
        {
            OnPerformanceProfileUpdated(profile);
        }
    }

    private void Detach(ScalablePerformance? system)
    {
        if (system != null)
        {
            system.OnProfileUpdated -= OnPerformanceProfileUpdated;
        }
    }
}
