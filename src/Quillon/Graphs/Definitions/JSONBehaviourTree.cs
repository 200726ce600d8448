namespace Quillon.Graphs;

/// <summary>A behaviour tree as its definition describes it.</summary>
public sealed class JSONBehaviourTree
{
    public string Name = "";
    public string RootNode = "";
    public JSONNode[]? Nodes;
    public NodeMetadata? NodeMetadata;
    public ViewMetadata? ViewMetadata;
    public BackgroundMetadata[]? BackgroundMetadata;
}
