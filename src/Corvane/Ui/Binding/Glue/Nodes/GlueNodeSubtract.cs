namespace Corvane.Ui.Binding;

public sealed class GlueNodeSubtract<T>() : GlueNodeMathsBase<T, T>(GenericMaths<T>.Subtract!)
{
    public static GlueNodeSubtract<T> ConstructInstance(GlueRuntime glueRuntime, string jsonCtorArgs)
    {
        GenericMaths<T>.Initialise();
        return new();
    }
}
