namespace Corvane.Platform;

/// <summary>Calls what its scene names when exactly this quality is in force.</summary>
public sealed class GraphicSettingSpecificEvent : Component
{
    private readonly SupportedFeatures.UserDefinedQualitySetting m_requiredGraphicSetting = SupportedFeatures.UserDefinedQualitySetting.Ultra;
    private readonly EngineEvent m_event = new();

    public void Evaluate()
    {
        if (SupportedFeatures.GetCurrentLocalSetting() == m_requiredGraphicSetting)
        {
            m_event.Invoke();
        }
    }

    protected override void Awake() => Evaluate();
}
