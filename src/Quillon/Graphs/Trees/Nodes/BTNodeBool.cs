namespace Quillon.Graphs;

/// <summary>May be active while a flag of the user is set, which all trees and machines share.</summary>
public sealed class BTNodeBool(DynamicIdentifier btId, DynamicIdentifier id, string flagName, IBTNode? parent = null, IBTSelector? selector = null) : BTNode(btId, id, parent, selector)
{
    private readonly DynamicStorageKey<bool> m_flagKey = flagName;

    public static new BTNodeBool ConstructInstance(BehaviourTree bt, DynamicIdentifier id, IBTNode? parent, IBTSelector? selector, string jsonCtorArgs) =>
        new(bt.Id, id, PlainJson.Read<JSONCtorArgs>(jsonCtorArgs).FlagName, parent, selector);

    protected override bool DoCanBeActive(IGraphUser user) => user.Storage.GetValue(m_flagKey);

    public sealed class JSONCtorArgs
    {
        public string FlagName = "";
    }
}
