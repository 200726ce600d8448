namespace Corvane.Race.Presentation;

/// <summary>What a marker shows.</summary>
public sealed class ViewTargetIndicatorParameters : ViewTargetParameters
{
    public Sprite? TargetIndicator { get; init; }
}
