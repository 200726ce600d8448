namespace Quillon;

/// <summary>The quality of one feature.</summary>
public sealed class PerformanceAttribute
{
    public ScalableFeature? Feature;
    public QualityLevel Level;
}
