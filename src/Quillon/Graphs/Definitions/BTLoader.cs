/*
 * Turns the node records of a behaviour tree into live nodes for GraphLoader, which makes the
 * shells and calls Fill on each. Fill has MakeAll run Make on the records, pass after pass,
 * because a node is constructed with its parent and so needs it in the tree first. Make adds each
 * selector and node to the tree, where later records find them by Guid. The root is looked up
 * last.
 */
using System.Runtime.Serialization;

namespace Quillon.Graphs;

/// <summary>What is special about definitions of behaviour trees.</summary>
internal sealed class BTLoader : GraphLoader<BehaviourTree, JSONMultipleBTs, JSONBehaviourTree>
{
    private readonly Dictionary<string, JSONFactoryClass> m_nodes = FindClasses<IBTNode>();
    private readonly Dictionary<string, JSONFactoryClass> m_selectors = FindClasses<IBTSelector>();

    protected override string Kind => "BT";

    protected override string PartsOf => "nodes";

    protected override GraphManager<BehaviourTree> Manager => BTManager.Get();

    protected override string NameOf(JSONBehaviourTree record) => record.Name;

    protected override BehaviourTree MakeShell(string name, bool isOverwriteOk) => new(name, isOverwriteOk);

    protected override bool Fill(BehaviourTree bt, JSONBehaviourTree record, List<string> errors)
    {
        bool isSound = MakeAll(record.Nodes ?? [], "node", node => Make(bt, node), static node => node.ToString(), errors);
        // Looked up even when nodes have failed, so that one load reports both problems.
        bt.RootNode = bt.Nodes.GetValueOrDefault(record.RootNode);
        if (bt.RootNode is null)
        {
            Report(errors, "Behaviour tree must have a root node.");
        }
        return isSound && bt.RootNode is not null;
    }

    /// <summary>Null as long as the node above is missing: it may still come.</summary>
    private object? Make(BehaviourTree bt, JSONNode record)
    {
        IBTNode? parent = null;
        if (!string.IsNullOrEmpty(record.ParentGuid))
        {
            if (!bt.Nodes.TryGetValue(record.ParentGuid, out parent))
            {
                // MakeAll keeps the record for another pass: with a child listed before its
                // parent, the first pass makes the parent and the second the child.
                return null;
            }
            if (!bt.Selectors.ContainsKey(record.ParentGuid))
            {
                // MakeAll catches and reports this, and drops the record, as another pass would
                // not bring a selector.
                throw new SerializationException($"Attempting to parent Node: {record.Guid} to node: {record.ParentGuid} which is missing a selector.");
            }
        }
        DynamicIdentifier id = record.Guid;
        IBTSelector? selector = null;
        if (record.Selector is { Class.Length: > 0 } chooser)
        {
            selector = JSONClassFactory.ConstructInstance<IBTSelector>(m_selectors, chooser.Class, [bt, id, chooser.CtorArgs])!;
            // Records that name this node as parent look here, so a node without a selector class
            // can have no children.
            bt.AddSelector(selector);
        }
        IBTNode made = JSONClassFactory.ConstructInstance<IBTNode>(m_nodes, record.Class, [bt, id, parent, selector, record.CtorArgs])!;
        bt.AddNode(made);
        return made;
    }
}
