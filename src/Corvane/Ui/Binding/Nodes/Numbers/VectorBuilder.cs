namespace Corvane.Ui.Binding;

/// <summary>Puts numbers together as vectors.</summary>
public sealed class VectorBuilder : BinderNode
{
    public BindReference<float> X { get; } = new();

    public BindReference<float> Y { get; } = new();

    public BindReference<float> Z { get; } = new();

    public BindReference<float> W { get; } = new();

    public Bindable<Vector2> Vector2Output { get; } = new();

    public Bindable<Vector3> Vector3Output { get; } = new();

    public Bindable<Vector4> Vector4Output { get; } = new();

    protected override void Refresh()
    {
        var all = new Vector4(X.Value, Y.Value, Z.Value, W.Value);
        (Vector2Output.Value, Vector3Output.Value, Vector4Output.Value) = (new Vector2(all.X, all.Y), new Vector3(all.X, all.Y, all.Z), all);
    }
}
