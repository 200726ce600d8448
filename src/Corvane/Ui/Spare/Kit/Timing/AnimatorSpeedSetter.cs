namespace Corvane.Ui.Kit;

/// <summary>Lets an animator run at a speed of its own.</summary>
public sealed class AnimatorSpeedSetter : Component
{
    private readonly Animator m_animator = null!;
    private readonly float m_speed = 0.5f;

    protected override void Awake() => m_animator.Speed = m_speed;
}
