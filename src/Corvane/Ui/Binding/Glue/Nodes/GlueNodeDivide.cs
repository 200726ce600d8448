namespace Corvane.Ui.Binding;

public sealed class GlueNodeDivide<T>() : GlueNodeMathsBase<T, T>(GenericMaths<T>.Divide!)
{
    public static GlueNodeDivide<T> ConstructInstance(GlueRuntime glueRuntime, string jsonCtorArgs)
    {
        GenericMaths<T>.Initialise();
        return new();
    }
}
