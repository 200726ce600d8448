namespace Corvane.Ui.Binding;

/// <summary>Reads flags in the order of their connections until one has the value that decides.</summary>
public abstract class GlueNodeGate(bool decides, bool decided) : GlueNode<bool>, IGlueNode, IGlueTargetMany<bool>
{
    public List<IGlueSource<bool>> Inputs { get; } = [];

    protected override bool InternalGetValue() => Inputs.Exists(input => input.GetValue() == decides) == decided;
}
