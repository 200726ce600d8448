using Tarvo.Enums;

namespace Corvane.Race.Simulation;

/// <summary>Shows at the player's racer while its racer covers it.</summary>
public sealed class DefenseProvider : Component
{
    private Character m_character = null!;
    private Character? m_dominantPlayer;
    private bool m_isDefending;

    public void SetUp(Character character)
    {
        (m_character, m_dominantPlayer) = (character, RaceScene.Player);
        character.OnBehaviourIconChanged += OnBehaviourIconChanged;
    }

    protected override void OnDestroy()
    {
        if (m_character != null)
        {
            m_character.OnBehaviourIconChanged -= OnBehaviourIconChanged;
        }
    }

    private void OnBehaviourIconChanged(AIBehaviourIconTypes icon)
    {
        bool defends = icon == AIBehaviourIconTypes.DefendingCharacterInPositionBehaviourIcon;
        if (defends == m_isDefending)
        {
            return;
        }
        m_isDefending = defends;
        if (defends)
        {
            m_dominantPlayer.OrNull()?.TriggerDefending();
        }
        else
        {
            m_dominantPlayer.OrNull()?.OnStopBeingDefended();
        }
    }
}
