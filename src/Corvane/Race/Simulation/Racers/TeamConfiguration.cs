using Corvane.Race.Presentation;

namespace Corvane.Race.Simulation;

/// <summary>Tells which team a racer belongs to: by a signal as it is made, by the card above it, and by light on the road below it.</summary>
public sealed class TeamConfiguration
{
    private readonly AudioClip? m_localAIAudio;
    private readonly AudioClip? m_rivalAIAudio;
    private readonly AudioSource? m_sourceAudio;
    private Character? m_character;
    private bool m_highlightsActive;
    private Glow? m_highlight;
    private ViewTeamPlayerIndicator? m_playerIndicator;

    /// <summary>Sounds the team's signal, and makes the racer's card and light, which stay hidden until they are asked for.</summary>
    public void SetTeam(Character character)
    {
        m_character = character;
        m_sourceAudio.OrNull()?.PlayOneShot(character.IsFriendly ? m_localAIAudio : m_rivalAIAudio);
        (m_highlight, m_playerIndicator) = CharacterDefaultParameters.Instance!.InstantiateTeamHighlights(character);
        SetHighlightActive(false);
    }

    /// <summary>The light stays on the road: there is none while the racer is in the air.</summary>
    public void UpdateHighlight()
    {
        if (m_character != null && m_highlight != null && m_highlightsActive && m_highlight.SceneObject.ActiveSelf == m_character.IsInAir)
        {
            m_highlight.SceneObject.SetActive(!m_character.IsInAir);
        }
    }

    public void SetHighlightActive(bool active)
    {
        m_highlightsActive = active;
        m_highlight.OrNull()?.SceneObject.SetActive(active);
        m_playerIndicator.OrNull()?.SetActive(active);
    }
}
