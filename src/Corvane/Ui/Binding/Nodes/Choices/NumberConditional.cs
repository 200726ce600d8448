namespace Corvane.Ui.Binding;

/// <summary>One of three values, as two numbers compare.</summary>
public sealed class NumberConditional<T> : OutputNode<T>
{
    public BindReference<int> InputOne { get; } = new();

    public BindReference<int> InputTwo { get; } = new();

    public BindReference<T> IfEqual { get; } = new();

    public BindReference<T> IfLessThan { get; } = new();

    public BindReference<T> IfGreaterThan { get; } = new();

    protected override T Calculate() => (InputOne.Value.CompareTo(InputTwo.Value) switch
    {
        < 0 => IfLessThan,
        0 => IfEqual,
        _ => IfGreaterThan,
    }).Value;
}
