namespace Corvane.Ui.Kit;

/// <summary>Keeps its element on a slanting line: what moves up also moves aside, or the other way round.</summary>
public sealed class SkewPosition : Component
{
    private readonly Vector2 m_skewAmount;
    private Vector3 m_placed;

    protected override void LateUpdate()
    {
        if (Transform.LocalPosition == m_placed)
        {
            return;
        }
        for (int axis = 0; axis < 2; axis++)
        {
            if (m_skewAmount[axis] != 0)
            {
                GroupSkew.Skew((RectTransform)Transform, m_skewAmount[axis], axis, resetPosition: true, useLocalInsteadOfAnchored: true);
            }
        }
        m_placed = Transform.LocalPosition;
    }
}
