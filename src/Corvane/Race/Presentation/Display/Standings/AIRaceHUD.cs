using Corvane.Race.Simulation;
using Tarvo.Enums;

namespace Corvane.Race.Presentation;

/// <summary>Shows what the player's computer-driven team-mates are up to.</summary>
public sealed class AIRaceHUD : RacersView
{
    private readonly ViewAICharacter[] m_aiCharacterViews = [];

    protected override void SetUp(RaceCharactersManager racers)
    {
        int shown = 0;
        foreach (Character character in racers.Characters)
        {
            if (character.SessionPlayer is { IsFriendly: true, IsDominant: false } && shown < m_aiCharacterViews.Length)
            {
                m_aiCharacterViews[shown].SetActive(true);
                m_aiCharacterViews[shown++].Refresh(new ViewAICharacterParams(character));
            }
        }
    }
}
