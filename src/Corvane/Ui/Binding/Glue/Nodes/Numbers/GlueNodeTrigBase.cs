namespace Corvane.Ui.Binding;

/// <summary>A function of an angle in radians.</summary>
public abstract class GlueNodeTrigBase : GlueNode<float>, IGlueNode, IGlueTarget<float>
{
    public IGlueSource<float>? Input { get; set; }

    protected sealed override float InternalGetValue() => InternalGetValue(GlueUtils.GetValueSafe(Input));

    protected abstract float InternalGetValue(float angle);
}
