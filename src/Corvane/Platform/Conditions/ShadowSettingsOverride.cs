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

    /// <summary>Takes back only what it has changed: the rest may be another one's by now.</summary>
    protected override void OnDisable() => Quality.Shadows = m_shadowSettings.Mix(m_originalShadowSettings, Quality.Shadows);

    /// <summary>Each value counts only with its switch.</summary>
    public sealed class ShadowSettings
    {
        private readonly bool m_overrideShadowResolution;
        private readonly bool m_overrideShadowDistance;
        private readonly int m_shadowResolution = ShadowQuality.Usual.MapSize;
        private readonly float m_shadowDistance = ShadowQuality.Usual.FlatReach;

        public ShadowQuality Over(ShadowQuality current) => Mix(new ShadowQuality(m_shadowResolution, m_shadowDistance), current);

        public ShadowQuality Mix(ShadowQuality whereOn, ShadowQuality whereOff) =>
            new((m_overrideShadowResolution ? whereOn : whereOff).MapSize, (m_overrideShadowDistance ? whereOn : whereOff).FlatReach);
    }
}
