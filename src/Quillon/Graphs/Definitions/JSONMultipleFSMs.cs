/*
 * Hands the machines of a definition to GraphLoader, which takes null as none.
 */
namespace Quillon.Graphs;

/// <summary>A definition of state machines.</summary>
public sealed class JSONMultipleFSMs : GraphFile<JSONFiniteStateMachineClass>
{
    public JSONFiniteStateMachineClass[]? FSMs;

    internal override JSONFiniteStateMachineClass[]? Graphs => FSMs;
}
