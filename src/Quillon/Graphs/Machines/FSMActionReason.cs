namespace Quillon.Graphs;

public enum FSMActionReason { InitialiseUser, ClearUser, TransitionFired, RemoveActiveState, Forced }
