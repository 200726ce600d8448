namespace Corvane.Ui.Binding;

/// <summary>Whether exactly one flag is set.</summary>
public sealed class GlueNodeXor : GlueNode<bool>, IGlueNode, IGlueTargetMany<bool>
{
    public List<IGlueSource<bool>> Inputs { get; } = [];

    protected override bool InternalGetValue() => Inputs.Count(input => input.GetValue()) == 1;
}
