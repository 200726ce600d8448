namespace Corvane.Ui.Binding;

public sealed class GlueNodeCos : GlueNodeTrigBase
{
    public static GlueNodeCos ConstructInstance(GlueRuntime glueRuntime, string jsonCtorArgs) => new();

    protected override float InternalGetValue(float angle) => MathF.Cos(angle);
}
