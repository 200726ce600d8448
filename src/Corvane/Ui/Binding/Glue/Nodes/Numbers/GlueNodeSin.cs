namespace Corvane.Ui.Binding;

public sealed class GlueNodeSin : GlueNodeTrigBase
{
    protected override float InternalGetValue(float angle) => MathF.Sin(angle);
}
