/*
 * Works out the number that FSMStateSet stores on entry, from Value, Operation and, unless it
 * merely sets, the number already stored.
 */
namespace Quillon.Graphs;

/// <summary>Sets a number, or changes the one that is there. Whole numbers wrap.</summary>
public abstract class FSMStateSetNumber<T>(FiniteStateMachine fsm, DynamicIdentifier stateId, FSMStateSet<T>.JSONCtorArgs args) : FSMStateSet<T>(fsm, stateId, args) where T : struct, INumber<T>
{
    public enum Operation { Set, Add, Multiply }

    /// <summary>
    /// With 5 stored and a Value of 3, operations 0, 1 and 2 give 3, 8 and 15. Another number
    /// throws on entry, not on construction.
    /// </summary>
    protected override T ValueFor(IDynamicStorage storage, DynamicStorageKey<T> key) => unchecked((Operation)Args.Operation switch
    {
        Operation.Set => Args.Value,
        Operation.Add => storage.GetValue(key) + Args.Value,
        Operation.Multiply => storage.GetValue(key) * Args.Value,
        _ => throw new ArgumentOutOfRangeException(nameof(Args.Operation), Args.Operation, "Numbers are set, added or multiplied"),
    });
}
