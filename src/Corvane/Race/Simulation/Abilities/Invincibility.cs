using Tarvo.Enums;

namespace Corvane.Race.Simulation;

/// <summary>A while in which nothing hurts a racer.</summary>
public sealed class Invincibility(CharacterBase character)
{
    private const float FlashLength = 0.1f;

    private float m_activeTimer;
    private float m_flashTimer;
    private bool m_flashes;
    private bool m_isHidden;
    private bool m_playsEffect;

    public bool IsInvincible => m_activeTimer > 0;

    /// <summary>Makes the racer invincible, unless it is for longer already.</summary>
    /// <param name="duration">Seconds.</param>
    /// <param name="flash">Whether the racer flickers meanwhile.</param>
    /// <param name="playEffect">Whether it shows the effect of invincibility.</param>
    public void Trigger(float duration, bool flash, bool playEffect)
    {
        if (duration <= 0 || duration < m_activeTimer)
        {
            return;
        }
        Show();
        (m_activeTimer, m_flashes, m_playsEffect) = (duration, flash, playEffect);
        if (playEffect)
        {
            character.ActivateEffect(CharacterEffectType.CharacterInvincibility, true);
        }
    }

    public void Reset()
    {
        (m_activeTimer, m_flashes, m_playsEffect) = (0, false, false);
        Show();
    }

    public void Update(float dt)
    {
        if (!IsInvincible)
        {
            return;
        }
        m_activeTimer -= dt;
        if (!IsInvincible)
        {
            if (m_playsEffect)
            {
                character.ActivateEffect(CharacterEffectType.CharacterInvincibility, false);
            }
            Reset();
            return;
        }
        m_flashTimer += m_flashes ? dt : 0;
        if (m_flashTimer >= FlashLength)
        {
            (m_flashTimer, m_isHidden) = (0, !m_isHidden);
            character.SetVisible(!m_isHidden, CharacterBase.VisibleFlag.Invincibility);
        }
    }

    private void Show()
    {
        (m_flashTimer, m_isHidden) = (0, false);
        character.SetVisible(true, CharacterBase.VisibleFlag.Invincibility);
    }
}
