namespace Corvane.Screens.Developer;

/// <summary>A title by which a window is moved; it stays in the picture.</summary>
public sealed class MovableWindow : Component, IDragHandler
{
    private readonly RectTransform m_window = null!;

    public void OnDrag(PointerEventData eventData)
    {
        Rect before = m_window.ScreenRect;
        var way = new Vector2(
            Math.Clamp(eventData.Delta.X, -before.X, Math.Max(-before.X, Screen.Width - before.Max.X)),
            Math.Clamp(eventData.Delta.Y, Math.Min(Screen.Height - before.Max.Y, -before.Y), Screen.Height - before.Max.Y));
        m_window.AnchoredPosition += way / m_window.PixelsPerUnit * m_window.LocalScale.X;
    }
}
