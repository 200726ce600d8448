using Corvane.Input.Navigation;

namespace Corvane.Ui.Lists;

/// <summary>Keeps keys that scroll, while they are on the list beside it, from the lists around that.</summary>
public sealed class QXVerticalScrollIndicator : Component, IScrollUpHandler, IScrollDownHandler
{
    public void OnScrollUp(ScrollEventData eventData) { }

    public void OnScrollDown(ScrollEventData eventData) { }
}
