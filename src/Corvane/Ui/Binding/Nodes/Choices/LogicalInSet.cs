namespace Corvane.Ui.Binding;

/// <summary>Whether a value is one of up to four others.</summary>
public sealed class LogicalInSet : OutputNode<bool>
{
    public BindReference<object> Item { get; } = new();

    public BindReference<object> SetItem1 { get; } = new();

    public BindReference<object> SetItem2 { get; } = new();

    public BindReference<object> SetItem3 { get; } = new();

    public BindReference<object> SetItem4 { get; } = new();

    protected override bool Calculate() => Item.GetValue() is { } item && (Is(SetItem1) || Is(SetItem2) || Is(SetItem3) || Is(SetItem4));

    private bool Is(BindReference one) => one.IsSet && Equals(Item.GetValue(), one.GetValue());
}
