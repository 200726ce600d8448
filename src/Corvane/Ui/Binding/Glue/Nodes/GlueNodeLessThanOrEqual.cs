namespace Corvane.Ui.Binding;

public sealed class GlueNodeLessThanOrEqual<T>() : GlueNodeMathsBase<T, bool>(GenericMaths<T>.LessThanOrEqual!)
{
    public static GlueNodeLessThanOrEqual<T> ConstructInstance(GlueRuntime glueRuntime, string jsonCtorArgs)
    {
        GenericMaths<T>.Initialise();
        return new();
    }
}
