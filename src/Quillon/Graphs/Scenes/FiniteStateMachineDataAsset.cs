using System.Collections;

namespace Quillon.Graphs;

public sealed class FiniteStateMachineDataAsset : GraphDataAsset<FiniteStateMachine>
{
    protected override string Kind => "FSM";

    protected override GraphManager<FiniteStateMachine> Manager => FSMManager.GetManager();

    protected override IEnumerator Build(string embedded, string path, Action<Dictionary<string, FiniteStateMachine>?, List<string>?> onDone, bool reuseExisting, bool isOverwriteOk) =>
        embedded.Length > 0 ? FSMClassFactory.ConstructFSMs(embedded, onDone, null, reuseExisting, isOverwriteOk) : FSMClassFactory.ConstructFSMsFromFile(path, onDone, reuseExisting, isOverwriteOk);
}
