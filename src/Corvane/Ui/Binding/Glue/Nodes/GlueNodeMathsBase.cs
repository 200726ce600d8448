namespace Corvane.Ui.Binding;

/// <summary>A calculation with two values of a type.</summary>
public abstract class GlueNodeMathsBase<TType, TReturnType>(Func<TType?, TType?, TReturnType> calculate) : GlueNode<TReturnType>, IGlueNode, IGlueTarget<TType, TType>
{
    /// <summary>A type without arithmetic is refused when the graph is built, not at the first change.</summary>
    static GlueNodeMathsBase() => GenericMaths<TType>.Initialise();

    public IGlueSource<TType>? Input1 { get; set; }

    public IGlueSource<TType>? Input2 { get; set; }

    protected sealed override TReturnType InternalGetValue() => calculate(GlueUtils.GetValueSafe(Input1), GlueUtils.GetValueSafe(Input2));
}
