using Tarvo.Enums;

namespace Corvane.Race.Simulation;

/// <summary>A while in which nothing hurts a racer.</summary>
public sealed class Invincibility(CharacterBase character) : EffectComponentBase
{
    /// <summary>
    /// Seconds for which a racer is gone, and then back. The player's own kart is a large part of the picture, and more than three flashes of that in a second harm some people.
    /// </summary>
    private const float FlashLength = 0.17f;

    private float m_flashTimer;
    private bool m_flashes;
    private bool m_isHidden;
    private bool m_playsEffect;

    public bool IsInvincible => IsActive;

    /// <summary>Makes the racer invincible, unless it is for longer already.</summary>
    /// <param name="duration">Seconds.</param>
    /// <param name="flash">Whether the racer is gone and back by turns meanwhile.</param>
    /// <param name="playEffect">Whether it shows the effect of invincibility.</param>
    public void Trigger(float duration, bool flash, bool playEffect)
    {
        if (duration <= 0 || duration < TimeRemaining)
        {
            return;
        }
        if (IsActive && !playEffect)
        {
            ShowEffect(false);                                              // nobody else would end it
        }
        Reset();
        (m_flashes, m_playsEffect) = (flash, playEffect);
        Begin(duration);
    }

    public override void Reset()
    {
        base.Reset();
        (m_flashTimer, m_isHidden) = (0, false);
        character.SetVisible(true, CharacterBase.VisibleFlag.Invincibility);
    }

    public override void Update(float timeDelta)
    {
        base.Update(timeDelta);
        m_flashTimer += IsActive && m_flashes ? timeDelta : 0;
        if (m_flashTimer >= FlashLength)
        {
            (m_flashTimer, m_isHidden) = (0, !m_isHidden);
            character.SetVisible(!m_isHidden, CharacterBase.VisibleFlag.Invincibility);
        }
        else if (timeDelta == 0)
        {
            character.SetVisible(true, CharacterBase.VisibleFlag.Invincibility);     // nobody is gone while a lesson has stopped time
        }
    }

    protected override void OnBegin() => ShowEffect(true);

    protected override void OnEnd() => ShowEffect(false);

    private void ShowEffect(bool isShown)
    {
        if (m_playsEffect)
        {
            character.ActivateEffect(CharacterEffectType.CharacterInvincibility, isShown);
        }
    }
}
