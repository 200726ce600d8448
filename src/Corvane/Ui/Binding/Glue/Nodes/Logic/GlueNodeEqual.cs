namespace Corvane.Ui.Binding;

/// <summary>Whether all inputs have the same value.</summary>
public sealed class GlueNodeEqual<T> : GlueNode<bool>, IGlueNode, IGlueTargetMany<T>
{
    public List<IGlueSource<T>> Inputs { get; } = [];

    protected override bool InternalGetValue() =>
        Inputs is [var first, .. var others] && first.GetValue() is var value && others.TrueForAll(input => EqualityComparer<T>.Default.Equals(input.GetValue(), value));
}
