namespace Corvane.Ui.Binding;

/// <summary>Any value, for inputs that take all.</summary>
public sealed class GlueNodeToObject<T> : GlueNode<object>, IGlueNode, IGlueTarget<T>
{
    public IGlueSource<T>? Input { get; set; }

    protected override object? InternalGetValue() => GlueUtils.GetValueSafe(Input);
}
