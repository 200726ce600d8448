namespace Corvane.Ui.Binding;

/// <summary>A value as text.</summary>
public sealed class GlueNodeToString<T> : GlueNode<string>, IGlueNode, IGlueTarget<T>
{
    public IGlueSource<T>? Input { get; set; }

    protected override string? InternalGetValue() => GlueUtils.GetValueSafe(Input)?.ToString();
}
