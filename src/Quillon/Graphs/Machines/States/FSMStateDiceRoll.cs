namespace Quillon.Graphs;

/// <summary>Draws a number when it is entered.</summary>
public sealed class FSMStateDiceRoll(FiniteStateMachine fsm, DynamicIdentifier stateId, FSMStateDiceRoll.JSONCtorArgs args) : FSMState(fsm, stateId)
{
    /// <summary>For machines that code puts together: the name tells what is drawn.</summary>
    public FSMStateDiceRoll(FiniteStateMachine fsm, JSONCtorArgs args) : this(fsm, $"DiceRoll_{args.Key}_{args.Low}_{args.High}", args)
    {
    }

    public static new FSMStateDiceRoll ConstructInstance(FiniteStateMachine fsm, DynamicIdentifier stateId, string jsonCtorArgs) => new(fsm, stateId, PlainJson.Read<JSONCtorArgs>(jsonCtorArgs));

    public override string SerialiseRuntimeToJSON() => PlainJson.Write(args);

    protected override void DoOnEnter(IGraphUser user, FSMStateChangeAction? action) => user.Storage.SetValue<float>(args.Key, Rng.Shared.Range(args.Low, args.High));

    public sealed class JSONCtorArgs : StoredValueArgs
    {
        public float Low;
        public float High;
    }
}
