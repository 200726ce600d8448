namespace Corvane.Race.Track;

/// <summary>The clips of one of the enemy's machines; each comes up softly over the one before.</summary>
public sealed class EnemyAnimationController
{
    private const float FadeSeconds = 0.2f;

    private readonly ClipPlayer m_animation = null!;
    private readonly AnimationClip m_idle = null!;
    private readonly AnimationClip m_moveLeft = null!;
    private readonly AnimationClip m_moveRight = null!;
    private readonly AnimationClip m_attack = null!;
    private AnimationClip? m_currentClip;

    public void TriggerAttack() => PlayAnimation(m_attack);

    public void TriggerIdle() => PlayAnimation(m_idle);

    public void TriggerMoveLeft() => PlayAnimation(m_moveLeft);

    public void TriggerMoveRight() => PlayAnimation(m_moveRight);

    private void PlayAnimation(AnimationClip clip)
    {
        if (m_currentClip != clip)
        {
            m_currentClip = clip;
            m_animation.CrossFade(clip.Name, FadeSeconds);
        }
    }
}
