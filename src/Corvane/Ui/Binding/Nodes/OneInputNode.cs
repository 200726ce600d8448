namespace Corvane.Ui.Binding;

/// <summary>Makes one value of another. Its name in the scene file tells by which function of <see cref="NodeFunctions"/>.</summary>
public sealed class OneInputNode<TInput, TOutput> : OutputNode<TOutput>, INamedElement
{
    private string m_function = "";

    string INamedElement.ElementName { set => m_function = value; }

    public BindReference<TInput> Input { get; } = new();

    protected override TOutput Calculate() => ((Func<TInput, TOutput>)NodeFunctions.All[m_function])(Input.Value);
}
