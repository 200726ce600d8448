namespace Corvane.Ui.Binding;

public sealed class GlueNodeGreaterThan<T>() : GlueNodeMathsBase<T, bool>(GenericMaths<T>.GreaterThan!)
{
    public static GlueNodeGreaterThan<T> ConstructInstance(GlueRuntime glueRuntime, string jsonCtorArgs)
    {
        GenericMaths<T>.Initialise();
        return new();
    }
}
