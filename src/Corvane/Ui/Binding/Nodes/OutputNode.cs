namespace Corvane.Ui.Binding;

/// <summary>A node with one result, which others and controls follow by its name: "{#id.Output}".</summary>
public abstract class OutputNode<TOutput> : BinderNode
{
    public Bindable<TOutput> Output { get; } = new();

    protected abstract TOutput Calculate();

    protected sealed override void Refresh() => Output.Value = Calculate();
}
