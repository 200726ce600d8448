namespace Quillon.Graphs;

/// <summary>Fires when a number lies between two others, or is one of them.</summary>
public abstract class FSMTransitionCheckInRange<T>(FiniteStateMachine fsm, DynamicIdentifier transitionId, FSMTransitionCheckInRange<T>.JSONCtorArgs args)
    : FSMTransitionCheck<FSMTransitionCheckInRange<T>.JSONCtorArgs>(fsm, transitionId, args) where T : struct, INumber<T>
{
    protected override bool Holds(IDynamicStorage storage) => storage.GetValueOnly<T>(StorageKey) is var value && value >= Args.Low && value <= Args.High;

    public sealed class JSONCtorArgs : StoredValueArgs
    {
        public T Low;
        public T High;
    }
}
