namespace Corvane.Ui.Binding;

public sealed class GlueNodeMultiply<T>() : GlueNodeMathsBase<T, T>(GenericMaths<T>.Multiply!)
{
    public static GlueNodeMultiply<T> ConstructInstance(GlueRuntime glueRuntime, string jsonCtorArgs)
    {
        GenericMaths<T>.Initialise();
        return new();
    }
}
