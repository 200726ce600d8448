/*
 * Combines child transitions into one answer by counting those that hold in this update. The base
 * class finds the children and tells them of entering and leaving; this class adds only the
 * counting and the operator.
 */
namespace Quillon.Graphs;

/// <summary>Fires by how many of its children would. Each of them is asked every time, since it may keep time.</summary>
public sealed class FSMTransitionLogicOp(FiniteStateMachine fsm, DynamicIdentifier transitionId, FSMTransitionLogicOp.JSONCtorArgs args) : FSMTransitionWithChildren(fsm, transitionId, args)
{
    private readonly LogicOperator m_logicOp = Enum.Parse<LogicOperator>(args.LogicOp, ignoreCase: true);

    public enum LogicOperator { LogicAND, LogicOR, LogicXOR, LogicNOT }

    public static new FSMTransitionLogicOp ConstructInstance(FiniteStateMachine fsm, DynamicIdentifier transitionId, string jsonCtorArgs) => new(fsm, transitionId, PlainJson.Read<JSONCtorArgs>(jsonCtorArgs));

    public override string SerialiseRuntimeToJSON() => PlainJson.Write(new JSONCtorArgs { LogicOp = m_logicOp.ToString(), ChildTransitionNames = NamesOfChildren() });

    protected override bool DoUpdate(IGraphUser user, GraphUpdateContext context)
    {
        int firing = 0;
        foreach (IFSMTransition child in Children)
        {
            // No early exit, even once the outcome is certain: a timeout that is skipped would
            // miss this update's DeltaTime and fire late.
            firing += child.Update(user, context) ? 1 : 0;
        }
        // If two of three children hold, only LogicOR fires. LogicXOR wants exactly one, not an
        // odd number. With no children, LogicAND and LogicNOT fire.
        return m_logicOp switch
        {
            LogicOperator.LogicAND => firing == Children.Count,
            LogicOperator.LogicOR => firing > 0,
            LogicOperator.LogicXOR => firing == 1,
            _ => firing == 0,
        };
    }

    public new sealed class JSONCtorArgs : FSMTransitionWithChildren.JSONCtorArgs
    {
        public string LogicOp = nameof(LogicOperator.LogicAND);
    }
}
