namespace Corvane.Ui.Binding;

/// <summary>The opposite of a flag, as it is now.</summary>
public sealed class GlueNodeInverse : GlueElement<bool>, IGlueNode, IGlueTarget<bool>
{
    public IGlueSource<bool>? Input { get; set; }

    public override bool GetValue() => !GlueUtils.GetValueSafe(Input);

    public void Refresh() => RefreshOutputs();
}
