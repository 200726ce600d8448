/*
 * Copies the size of another element, plus offsets, into a layout element's preferred size, on
 * enabling and at each Resized event until disabled.
 */
namespace Corvane.Ui.Kit;

/// <summary>Lets an element in a layout be as large as another one somewhere else.</summary>
public sealed class LayoutSizeFromOther : Component
{
    private readonly LayoutElement m_layout = null!;
    private readonly RectTransform m_elementToCopy = null!;
    private readonly bool m_copyWidthToPreferred;
    private readonly bool m_copyHeightToPreferred;
    private readonly float m_WidthOffset;
    private readonly float m_HeightOffset;

    protected override void OnEnable()
    {
        m_elementToCopy.Resized += SetValues;
        // The event only tells of later changes, so the present size is taken here.
        SetValues();
    }

    protected override void OnDisable() => m_elementToCopy.Resized -= SetValues;

    private void SetValues()
    {
        Vector2 size = m_elementToCopy.Rect.Size;
        // A side that isn't copied gets its own value back, so its offset has no effect.
        m_layout.PreferredWidth = m_copyWidthToPreferred ? size.X + m_WidthOffset : m_layout.PreferredWidth;
        m_layout.PreferredHeight = m_copyHeightToPreferred ? size.Y + m_HeightOffset : m_layout.PreferredHeight;
        LayoutPass.Mark((RectTransform)m_layout.Transform);
    }
}
