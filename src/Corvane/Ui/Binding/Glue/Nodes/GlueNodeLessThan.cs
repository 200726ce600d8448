namespace Corvane.Ui.Binding;

public sealed class GlueNodeLessThan<T>() : GlueNodeMathsBase<T, bool>(GenericMaths<T>.LessThan!)
{
    public static GlueNodeLessThan<T> ConstructInstance(GlueRuntime glueRuntime, string jsonCtorArgs)
    {
        GenericMaths<T>.Initialise();
        return new();
    }
}
