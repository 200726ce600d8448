namespace Corvane.Ui.Binding;

/// <summary>Whether a value is one of others.</summary>
public sealed class GlueNodeMatchAny<T> : GlueNode<bool>, IGlueNode, IGlueTargetMixed<T, T>
{
    public IGlueSource<T>? Input { get; set; }

    public List<IGlueSource<T>> Inputs { get; } = [];

    protected override bool TellsChangesOnly => true;

    protected override bool InternalGetValue() =>
        GlueUtils.GetValueSafe(Input) is var value && Inputs.Exists(input => EqualityComparer<T?>.Default.Equals(input.GetValue(), value));
}
