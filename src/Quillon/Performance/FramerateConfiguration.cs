namespace Quillon;

/// <summary>So many pictures a second at most; 0 leaves that to the display.</summary>
public sealed class FramerateConfiguration : VisualQualityConfiguration
{
    private readonly int m_targetFramerate = 60;

    public override void Apply() => Quality.TargetFrameRate = m_targetFramerate;
}
