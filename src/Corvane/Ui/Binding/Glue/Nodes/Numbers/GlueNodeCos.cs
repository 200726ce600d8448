namespace Corvane.Ui.Binding;

public sealed class GlueNodeCos : GlueNodeTrigBase
{
    protected override float InternalGetValue(float angle) => MathF.Cos(angle);
}
