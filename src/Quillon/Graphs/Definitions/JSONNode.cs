namespace Quillon.Graphs;

/// <summary>A node, which its Guid names; the node above it must have a selector.</summary>
public sealed class JSONNode
{
    public string Class = "";
    public JSONSelector? Selector;
    public string Guid = "";
    public string CtorArgs = "";
    public string ParentGuid = "";
    public NodeMetadataWithRouting? NodeMetadata;

    public override string ToString() => $"{Class} - {Guid}";
}
