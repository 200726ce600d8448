namespace Corvane.Ui.Binding;

public sealed class GlueNodeGreaterThanOrEqual<T>() : GlueNodeMathsBase<T, bool>(GenericMaths<T>.GreaterThanOrEqual!)
{
    public static GlueNodeGreaterThanOrEqual<T> ConstructInstance(GlueRuntime glueRuntime, string jsonCtorArgs)
    {
        GenericMaths<T>.Initialise();
        return new();
    }
}
