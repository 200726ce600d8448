/*
 * Copies an image's fill amount into the chosen anchor coordinates of another element, when
 * enabled and whenever the amount has changed since the last copy.
 */
namespace Corvane.Ui.Kit;

/// <summary>Lets an element go with the end of a filling, such as a spark on its edge.</summary>
public sealed class TieFillAmountToAnchors : Component
{
    private readonly Image m_filledImage = null!;
    private readonly RectTransform m_transformToModify = null!;
    private readonly bool m_modifyMinAnchorX;
    private readonly bool m_modifyMinAnchorY;
    private readonly bool m_modifyMaxAnchorX;
    private readonly bool m_modifyMaxAnchorY;
    private float m_previousFillAmount;

    public void Refresh()
    {
        // Remembered here so that Update leaves the anchors alone until the amount differs.
        float fill = m_previousFillAmount = m_filledImage.FillAmount;
        (Vector2 min, Vector2 max) = (m_transformToModify.AnchorMin, m_transformToModify.AnchorMax);
        // Coordinates that are not chosen keep their value. With both X flags set and a fill of
        // 0.25, both X anchors lie at 0.25.
        m_transformToModify.AnchorMin = new Vector2(m_modifyMinAnchorX ? fill : min.X, m_modifyMinAnchorY ? fill : min.Y);
        m_transformToModify.AnchorMax = new Vector2(m_modifyMaxAnchorX ? fill : max.X, m_modifyMaxAnchorY ? fill : max.Y);
    }

    protected override void OnEnable() => Refresh();

    protected override void Update()
    {
        if (m_filledImage.FillAmount != m_previousFillAmount)
        {
            Refresh();
        }
    }
}
