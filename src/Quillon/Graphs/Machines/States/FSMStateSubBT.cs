/*
 * Hands the user to a behaviour tree for as long as this state is active. Each update runs the
 * tree from m_sub.Start, and leaving may clear the user from it. Without a tree, updating and
 * leaving do nothing.
 */
namespace Quillon.Graphs;

/// <summary>Runs a behaviour tree for the same user.</summary>
public sealed class FSMStateSubBT(FiniteStateMachine fsm, DynamicIdentifier stateId, FSMStateSubBT.JSONCtorArgs args) : FSMState(fsm, stateId)
{
    private readonly SubGraph<BehaviourTree, IBTNode> m_sub = new(BTManager.Get(), args.SubBTName, args.RootNode, static (tree, name) => tree.Nodes.GetValueOrDefault(name));

    public BehaviourTree? SubBT => m_sub.Graph;

    public static new FSMStateSubBT ConstructInstance(FiniteStateMachine fsm, DynamicIdentifier stateId, string jsonCtorArgs) => new(fsm, stateId, PlainJson.Read<JSONCtorArgs>(jsonCtorArgs));

    public override string SerialiseRuntimeToJSON() => PlainJson.Write(args);

    /// <summary>
    /// A missing tree gives null, which is not true, so it counts as inactive and the state as
    /// finished. Without HasFinishedOnInactiveBT the state does not finish, whatever the tree does.
    /// </summary>
    public override bool HasFinished(IGraphUser user) => args.HasFinishedOnInactiveBT && SubBT?.CanBeActive(user, m_sub.Start) != true;

    protected override void DoUpdate(IGraphUser user, GraphUpdateContext context) => SubBT?.Update(user, context, m_sub.Start);

    protected override void DoOnLeave(IGraphUser user, FSMStateChangeAction? action)
    {
        if (args.ResetOnLeave)
        {
            SubBT?.ClearUser(user);
        }
    }

    public sealed class JSONCtorArgs
    {
        public string SubBTName = "";
        public bool ResetOnLeave = true;
        public string RootNode = "";
        public bool HasFinishedOnInactiveBT;
    }
}
