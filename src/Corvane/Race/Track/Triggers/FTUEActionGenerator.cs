using Corvane.Meta.Tutorial;
using Corvane.Race.Simulation;
using Tarvo.Enums;

namespace Corvane.Race.Track;

/// <summary>Tells the tutorial, once, that a racer has come to a place of the track.</summary>
public sealed class FTUEActionGenerator : RacerTrigger
{
    private string m_action = "";
    private readonly CharacterRoles m_role = CharacterRoles.FriendlyDominant;
    private readonly bool m_filterByCharacter;
    private readonly Characters m_character;
    private readonly int m_completedLapsCount = -1;

    /// <summary>What it tells.</summary>
    public void SetAction(string action) => m_action = action;

    public override void Trigger(Character character)
    {
        bool isLap = m_completedLapsCount < 0 || RaceScene.Rules.LapsCompleted(character.CharacterSessionIndex) == m_completedLapsCount;
        if (character.SessionPlayer?.Role == m_role && isLap && (!m_filterByCharacter || character.CharacterID == m_character))
        {
            FireFTUEAction();
            Destroy(SceneObject);
        }
    }

    public void FireFTUEAction() => FTUEManager.Instance.OrNull()?.FireFTUEAction(m_action);
}
