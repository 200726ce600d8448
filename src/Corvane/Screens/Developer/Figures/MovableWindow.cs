namespace Corvane.Screens.Developer;

/// <summary>A title by which a window is moved; it stays in the room that it lies in.</summary>
public sealed class MovableWindow : Component, IDragHandler
{
    private readonly WindowPresets m_window = null!;

    public void OnDrag(PointerEventData eventData) => m_window.Move(eventData.Delta);
}
