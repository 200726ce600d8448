namespace Corvane.Ui.Binding;

public sealed class GlueNodeTan : GlueNodeTrigBase
{
    public static GlueNodeTan ConstructInstance(GlueRuntime glueRuntime, string jsonCtorArgs) => new();

    protected override float InternalGetValue(float angle) => MathF.Tan(angle);
}
