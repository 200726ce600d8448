namespace Corvane.Ui.Kit;

/// <summary>Keeps its element on a slanting line: what moves up also moves aside, or the other way round.</summary>
public sealed class SkewPosition : Component
{
    private readonly Vector2 m_skewAmount;
    private Vector3 m_placed;

    protected override void LateUpdate()
    {
        Vector3 place = Transform.LocalPosition;
        if (place != m_placed)
        {
            place.X = m_skewAmount.X != 0 ? place.Y * m_skewAmount.X : place.X;
            place.Y = m_skewAmount.Y != 0 ? place.X * m_skewAmount.Y : place.Y;
            Transform.LocalPosition = m_placed = place;
        }
    }
}
