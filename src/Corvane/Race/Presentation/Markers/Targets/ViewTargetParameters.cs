namespace Corvane.Race.Presentation;

/// <summary>The place that a marker is for from the start on, if there is one.</summary>
public class ViewTargetParameters : ViewParameters
{
    public Vector3? WorldspaceTarget { get; init; }
}
