namespace Corvane.Ui.Binding;

public sealed class GlueNodeSin : GlueNodeTrigBase
{
    public static GlueNodeSin ConstructInstance(GlueRuntime glueRuntime, string jsonCtorArgs) => new();

    protected override float InternalGetValue(float angle) => MathF.Sin(angle);
}
