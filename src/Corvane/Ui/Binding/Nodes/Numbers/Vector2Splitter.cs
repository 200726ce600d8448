namespace Corvane.Ui.Binding;

/// <summary>The two parts of a vector.</summary>
public sealed class Vector2Splitter : BinderNode
{
    public BindReference<Vector2> First { get; } = new();

    public Bindable<float> X { get; } = new();

    public Bindable<float> Y { get; } = new();

    protected override void Refresh() => (X.Value, Y.Value) = (First.Value.X, First.Value.Y);
}
