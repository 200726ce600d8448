using Corvane.Race.Simulation;
using Tarvo.Enums;

namespace Corvane.Race.Presentation;

/// <summary>Shows what the player's computer-driven team-mates are up to.</summary>
public sealed class AIRaceHUD : Component
{
    private readonly ViewAICharacter[] m_aiCharacterViews = [];

    protected override void Start()
    {
        if (CharacterLoader.Instance is { CharacterLoadingComplete: true })
        {
            Event_CharacterLoadingComplete();
        }
        else
        {
            QXEventDispatch.RegisterInterest("CharacterLoadingComplete", this);
        }
    }

    protected override void OnDestroy() => QXEventDispatch.UnregisterAllInterests(this);

    private void Event_CharacterLoadingComplete()
    {
        int shown = 0;
        foreach (Character character in RaceCharactersManager.Instance!.Characters)
        {
            if (character.SessionPlayer is { IsFriendly: true, IsDominant: false } && shown < m_aiCharacterViews.Length)
            {
                m_aiCharacterViews[shown].SetActive(true);
                m_aiCharacterViews[shown++].Setup(new ViewAICharacterParams(character));
            }
        }
    }
}
