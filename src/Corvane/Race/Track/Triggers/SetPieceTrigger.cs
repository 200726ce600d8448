using Corvane.Race.Simulation;
using Tarvo.Enums;

namespace Corvane.Race.Track;

/// <summary>Shows and moves a piece of scenery when a racer of one role drives through, on every lap or on a certain one.</summary>
public sealed class SetPieceTrigger : RacerTrigger
{
    private static readonly int s_triggered = Animator.StringToHash("Triggered");

    private readonly CharacterRoles m_role = CharacterRoles.FriendlyDominant;
    private readonly SceneObject? m_setPiece;
    private readonly float m_timeActive;
    private readonly int m_completedLapsCount = -1;
    private readonly Animator? m_animatorToTrigger;
    private readonly bool m_setPieceDisableOnStart = true;

    public override void Trigger(Character character)
    {
        bool isLap = m_completedLapsCount < 0 || RaceScene.Rules.LapsCompleted(character.CharacterSessionIndex) == m_completedLapsCount;
        if (character.SessionPlayer?.Role != m_role || !isLap)
        {
            return;
        }
        m_animatorToTrigger.OrNull()?.SetBool(s_triggered, true);
        if (m_setPiece.OrNull() is { ActiveSelf: false } piece)
        {
            piece.SetActive(true);
            if (m_timeActive > 0)
            {
                After(m_timeActive, this, static trigger => trigger.Hide());
            }
        }
    }

    protected override void Start()
    {
        base.Start();
        m_animatorToTrigger.OrNull()?.SetBool(s_triggered, false);
        if (m_setPieceDisableOnStart)
        {
            m_setPiece.OrNull()?.SetActive(false);
        }
    }

    private void Hide()
    {
        m_setPiece.OrNull()?.SetActive(false);
        m_animatorToTrigger.OrNull()?.SetBool(s_triggered, false);
    }
}
