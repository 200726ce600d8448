namespace Corvane.Ui.Binding;

/// <summary>One of two values, as a condition says.</summary>
public sealed class Conditional<T> : OutputNode<T>
{
    public BindReference<bool> Input { get; } = new();

    public BindReference<T> IfTrue { get; } = new();

    public BindReference<T> IfFalse { get; } = new();

    protected override T Calculate() => (Input.Value ? IfTrue : IfFalse).Value;
}
