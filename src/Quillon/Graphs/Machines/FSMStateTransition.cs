namespace Quillon.Graphs;

/// <summary>A way out of a state.</summary>
public readonly record struct FSMStateTransition(IFSMTransition Transition, IFSMState ToState);
