namespace Corvane.Ui.Binding;

public sealed class GlueNodeAdd<T>() : GlueNodeMathsBase<T, T>(GenericMaths<T>.Add!)
{
    public static GlueNodeAdd<T> ConstructInstance(GlueRuntime glueRuntime, string jsonCtorArgs)
    {
        GenericMaths<T>.Initialise();
        return new();
    }
}
