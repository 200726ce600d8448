namespace Quillon.Graphs;

/// <summary>An element of a machine: its class, its name, and what the class needs to know, which is a document of its own.</summary>
public class JSONTransitionClass
{
    public string Class = "";
    public string Name = "";
    public string CtorArgs = "";
    public NodeMetadata? NodeMetadata;

    public override string ToString() => $"{Class} - {Name}";
}
