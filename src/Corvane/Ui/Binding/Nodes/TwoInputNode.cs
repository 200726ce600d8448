namespace Corvane.Ui.Binding;

/// <summary>Makes one value of two. Its name in the scene file tells by which function of <see cref="NodeFunctions"/>.</summary>
public sealed class TwoInputNode<TFirst, TSecond, TOutput> : OutputNode<TOutput>, INamedElement
{
    private string m_function = "";

    string INamedElement.ElementName { set => m_function = value; }

    public BindReference<TFirst> First { get; } = new();

    public BindReference<TSecond> Second { get; } = new();

    protected override TOutput Calculate() => ((Func<TFirst, TSecond, TOutput>)NodeFunctions.All[m_function])(First.Value, Second.Value);
}
