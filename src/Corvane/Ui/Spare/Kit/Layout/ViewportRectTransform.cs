/*
 * Sizes and places its element from shares of the canvas's rect, on enabling and whenever the
 * canvas is resized while this is enabled. Without a canvas it leaves the element alone.
 */
namespace Corvane.Ui.Kit;

/// <summary>Places its element by shares of a canvas, whatever stands between the two.</summary>
public sealed class ViewportRectTransform : Component
{
    private readonly Canvas? m_parentCanvas;
    private readonly Vector2 m_position = new(0.5f);
    private readonly Vector2 m_size = Vector2.One;

    public void ConvertViewportToTransform()
    {
        if (m_parentCanvas.OrNull()?.Transform is RectTransform canvas)
        {
            var own = (RectTransform)Transform;
            own.SetSize(canvas.Rect.Size * m_size);
            // Shares count from the rect's minimum corner: with a minimum X of -400 and a width of
            // 800, 0.5 gives 0. TransformPoint then leads from the canvas's space to the world, so
            // parents in between don't matter.
            own.Position = canvas.TransformPoint(new Vector3(canvas.Rect.Min + (canvas.Rect.Size * m_position), 0));
        }
    }

    protected override void OnEnable()
    {
        if (m_parentCanvas.OrNull()?.Transform is RectTransform canvas)
        {
            canvas.Resized += ConvertViewportToTransform;
        }
        ConvertViewportToTransform();
    }

    protected override void OnDisable()
    {
        if (m_parentCanvas.OrNull()?.Transform is RectTransform canvas)
        {
            canvas.Resized -= ConvertViewportToTransform;
        }
    }
}
