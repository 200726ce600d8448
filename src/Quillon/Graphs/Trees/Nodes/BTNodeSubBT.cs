namespace Quillon.Graphs;

/// <summary>Runs another tree for the same user.</summary>
public sealed class BTNodeSubBT(DynamicIdentifier btId, DynamicIdentifier id, BTNodeSubBT.JSONCtorArgs args, IBTNode? parent = null, IBTSelector? selector = null) : BTNode(btId, id, parent, selector)
{
    private readonly SubGraph<BehaviourTree, IBTNode> m_sub = new(BTManager.Get(), args.SubBTName, args.RootNode, static (tree, name) => tree.Nodes.GetValueOrDefault(name));

    public BehaviourTree? SubBT => m_sub.Graph;

    public static new BTNodeSubBT ConstructInstance(BehaviourTree bt, DynamicIdentifier id, IBTNode? parent, IBTSelector? selector, string jsonCtorArgs) =>
        new(bt.Id, id, PlainJson.Read<JSONCtorArgs>(jsonCtorArgs), parent, selector);

    protected override bool DoCanBeActive(IGraphUser user) => SubBT?.CanBeActive(user, m_sub.Start) == true;

    protected override void DoOnUpdate(IGraphUser user, GraphUpdateContext context) => SubBT?.Update(user, context, m_sub.Start);

    protected override void DoOnLeave(IGraphUser user, BTNodeChangeAction? action)
    {
        if (args.ResetOnLeave)
        {
            SubBT?.ClearUser(user, action);
        }
    }

    public sealed class JSONCtorArgs
    {
        public string SubBTName = "";
        public bool ResetOnLeave = true;
        public string RootNode = "";
    }
}
