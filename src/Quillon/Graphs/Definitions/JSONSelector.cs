namespace Quillon.Graphs;

/// <summary>How a node chooses among its children.</summary>
public sealed class JSONSelector
{
    public string Class = "";
    public string CtorArgs = "";
}
