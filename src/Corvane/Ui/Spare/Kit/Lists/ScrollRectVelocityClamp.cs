namespace Corvane.Ui.Kit;

/// <summary>Lets a list that hardly moves any more stand still.</summary>
public sealed class ScrollRectVelocityClamp : Component
{
    private readonly ScrollRect? m_scrollRect;

    /// <summary>Units a second.</summary>
    private readonly float m_minSpeedToClampAt = 1;

    protected override void LateUpdate()
    {
        if ((m_scrollRect.OrNull() ?? GetComponent<ScrollRect>()) is { } list)
        {
            list.Velocity = new Vector2(Clamp(list.Velocity.X), Clamp(list.Velocity.Y));
        }
    }

    private float Clamp(float speed) => Math.Abs(speed) <= m_minSpeedToClampAt ? 0 : speed;
}
