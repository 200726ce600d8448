namespace Quillon.Graphs;

/// <summary>A definition of behaviour trees.</summary>
public sealed class JSONMultipleBTs : GraphFile<JSONBehaviourTree>
{
    public JSONBehaviourTree[]? BTs;

    internal override JSONBehaviourTree[]? Graphs => BTs;
}
