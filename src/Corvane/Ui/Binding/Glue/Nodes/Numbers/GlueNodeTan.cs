namespace Corvane.Ui.Binding;

public sealed class GlueNodeTan : GlueNodeTrigBase
{
    protected override float InternalGetValue(float angle) => MathF.Tan(angle);
}
