using System.Collections;

namespace Quillon.Graphs;

public sealed class BehaviourTreeDataAsset : GraphDataAsset<BehaviourTree>
{
    protected override string Kind => "BT";

    protected override GraphManager<BehaviourTree> Manager => BTManager.Get();

    protected override IEnumerator Build(string embedded, string path, Action<Dictionary<string, BehaviourTree>?, List<string>?> onDone, bool reuseExisting, bool isOverwriteOk) =>
        embedded.Length > 0 ? BTClassFactory.ConstructBTs(embedded, onDone, null, reuseExisting, isOverwriteOk) : BTClassFactory.ConstructBTsFromFile(path, onDone, reuseExisting, isOverwriteOk);
}
