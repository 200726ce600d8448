namespace Corvane.Platform;

/// <summary>Gives the world other shadows as long as it is enabled, and then those that it found.</summary>
public sealed class ShadowSettingsOverride : Component
{
    private readonly ShadowSettings m_shadowSettings = new();
    private ShadowQuality m_originalShadowSettings;

    protected override void OnEnable()
    {
        m_originalShadowSettings = Quality.Shadows;
        Quality.Shadows = m_shadowSettings.Over(m_originalShadowSettings);
    }

    protected override void OnDisable() => Quality.Shadows = m_originalShadowSettings;

    /// <summary>Each value counts only with its switch.</summary>
    public sealed class ShadowSettings
    {
        private readonly bool m_overrideShadowResolution;
        private readonly bool m_overrideShadowDistance;
        private readonly int m_shadowResolution = ShadowQuality.Usual.MapSize;
        private readonly float m_shadowDistance = ShadowQuality.Usual.FlatReach;

        public ShadowQuality Over(ShadowQuality current) =>
            new(m_overrideShadowResolution ? m_shadowResolution : current.MapSize, m_overrideShadowDistance ? m_shadowDistance : current.FlatReach);
    }
}
