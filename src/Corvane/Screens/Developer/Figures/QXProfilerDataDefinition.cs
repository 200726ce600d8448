namespace Corvane.Screens.Developer;

/// <summary>A figure that is to be measured.</summary>
public sealed class QXProfilerDataDefinition
{
    private readonly QXProfilerMarker m_marker;
    private readonly string m_displayName = "";
    private readonly uint m_sampleBufferSize = QXProfilerUtils.SampleBufferSizeMax;
    private readonly bool m_isShownByDefault = true;
    private readonly SampleType m_sampleType;

    public string? StatName => QXProfilerMarkerConverter.GetName(m_marker);

    /// <summary>What is written in place of the engine's name.</summary>
    public string DisplayName => m_displayName;

    public uint SampleBufferSize => m_sampleBufferSize;

    public bool IsShownByDefault => m_isShownByDefault;

    public SampleType SampleType => m_sampleType;
}
