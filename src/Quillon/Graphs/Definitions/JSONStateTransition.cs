namespace Quillon.Graphs;

/// <summary>A way out of a state: a transition of the same machine, and where it leads.</summary>
public sealed class JSONStateTransition
{
    public string Transition = "";
    public string ToState = "";
    public NodeMetadataWithRouting? NodeMetadata;
}
