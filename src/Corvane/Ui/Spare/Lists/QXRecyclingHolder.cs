namespace Corvane.Ui.Lists;

/// <summary>An element in its place in a list.</summary>
public sealed class QXRecyclingHolder<TElement> : ItemHolder
{
    public required TElement Element { get; init; }
}
