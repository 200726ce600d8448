/*
 * Plain data that FSMLoader reads to build a machine and FSMClassFactory fills to write one.
 */
namespace Quillon.Graphs;

/// <summary>A state machine as its definition describes it.</summary>
public sealed class JSONFiniteStateMachineClass
{
    public string Name = "";
    public string DefaultState = "";
    public bool DoMultipleTransitions;
    public bool UpdateTransientStates;
    /// <summary>
    /// FSMLoader takes null as no transitions, and likewise for States.
    /// </summary>
    public JSONTransitionClass[]? Transitions;
    public JSONStateClass[]? States;
    public NodeMetadata? NodeMetadata;
    public ViewMetadata? ViewMetadata;
    public BackgroundMetadata[]? BackgroundMetadata;
}
