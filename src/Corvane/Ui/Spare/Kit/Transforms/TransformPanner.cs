namespace Corvane.Ui.Kit;

/// <summary>Moves its object on for ever, and back by a whole pattern whenever it has gone as far as that.</summary>
public sealed class TransformPanner : Component
{
    /// <summary>How large the pattern is; an axis with 0 never goes back.</summary>
    private readonly Vector2 m_amountToPan = Vector2.One;

    /// <summary>Units a second.</summary>
    private readonly Vector2 m_speedToPan = Vector2.One;
    private Vector2 m_tracked;

    protected override void Update()
    {
        m_tracked += m_speedToPan * Time.Delta;
        for (int axis = 0; axis < 2; axis++)
        {
            m_tracked[axis] = m_amountToPan[axis] != 0 ? m_tracked[axis] % m_amountToPan[axis] : m_tracked[axis];
        }
        Transform.LocalPosition = new Vector3(m_tracked, 0);
    }
}
