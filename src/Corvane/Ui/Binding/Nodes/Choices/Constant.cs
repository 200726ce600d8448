namespace Corvane.Ui.Binding;

/// <summary>A value that stands in the scene file, for nodes to choose.</summary>
public sealed class Constant<T> : OutputNode<T>
{
    public T Value
    {
        get;
        set
        {
            field = value;
            RefreshIfActive();
        }
    } = default!;

    protected override T Calculate() => Value;
}
