namespace Quillon.Graphs;

/// <summary>A state, with its ways out in the order in which they are tried.</summary>
public sealed class JSONStateClass : JSONTransitionClass
{
    public JSONStateTransition[]? StateTransitions;
}
