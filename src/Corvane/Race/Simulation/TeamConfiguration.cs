using Corvane.Race.Presentation;

namespace Corvane.Race.Simulation;

/// <summary>Shows on the road which team a racer belongs to.</summary>
public sealed class TeamConfiguration
{
    private ViewTeamPlayerIndicator? m_playerIndicator;

    /// <summary>Makes the racer's card, which stays hidden until it is asked for.</summary>
    public void SetTeam(Character character)
    {
        m_playerIndicator = CharacterDefaultParameters.Instance!.InstantiateTeamHighlights(character);
        SetHighlightActive(false);
    }

    public void SetHighlightActive(bool active) => m_playerIndicator.OrNull()?.SetActive(active);
}
