namespace Corvane.Ui.Lists;

/// <summary>Shows one entry of a long list after the other.</summary>
public abstract class QXRecyclingScrollRectElement<T> : Component
{
    public RectTransform RectTransform => (RectTransform)Transform;

    /// <summary>Shows an entry.</summary>
    public abstract void Initialise(T data);
}
