namespace Corvane.Ui.Binding;

/// <summary>The second input while the first is true, else the third.</summary>
public sealed class GlueNodeIf<T> : GlueNode<T>, IGlueNode, IGlueTarget<bool, T, T>
{
    public IGlueSource<bool>? Input1 { get; set; }

    public IGlueSource<T>? Input2 { get; set; }

    public IGlueSource<T>? Input3 { get; set; }

    protected override bool TellsChangesOnly => true;

    protected override T? InternalGetValue() => GlueUtils.GetValueSafe(GlueUtils.GetValueSafe(Input1) ? Input2 : Input3);
}
