namespace Corvane.Ui.Binding;

/// <summary>Writes to the log what comes by, for whoever looks for a fault in a graph.</summary>
public sealed class DebugLogNode : BinderNode
{
    public BindReference First { get; } = new();

    protected override void Refresh() => QXOutput.Log($"{SceneObject.Name}: {First.GetRawValue() ?? "nothing"}");
}
