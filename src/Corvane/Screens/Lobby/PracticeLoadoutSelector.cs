using Tarvo.Enums;

namespace Corvane.Screens.Lobby;

/// <summary>Takes one of the player's teams or sets of power-ups along into practice, or lets the rivals have it.</summary>
public sealed class PracticeLoadoutSelector : Component
{
    private readonly PracticeModePage m_practiceModeMenu = null!;
    private readonly CharacterLoadout m_characterLoadout;
    private readonly GlimletLoadout m_glimletLoadout;
    private readonly bool m_opponentLoadout;

    public bool IsChosen => m_characterLoadout != 0
        ? m_practiceModeMenu.GetCharacterLoadout(m_opponentLoadout) == m_characterLoadout : m_practiceModeMenu.GetGlimletLoadout(m_opponentLoadout) == m_glimletLoadout;

    public void Action_SelectLoadout()
    {
        if (m_characterLoadout != 0)
        {
            m_practiceModeMenu.SetCharacterLoadout(m_characterLoadout, m_opponentLoadout);
        }
        else if (m_glimletLoadout != 0)
        {
            m_practiceModeMenu.SetGlimletLoadout(m_glimletLoadout, m_opponentLoadout);
        }
    }
}
