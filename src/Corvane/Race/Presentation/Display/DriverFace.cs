using Corvane.Race.Net;
using Tarvo.Enums;

namespace Corvane.Race.Presentation;

/// <summary>Shows who a racer is, in a ring of its team's colour.</summary>
public sealed class DriverFace : Component
{
    private readonly ApplyTeamColours m_ring = null!;
    private readonly Text m_initial = null!;

    public void Show(SessionPlayer player)
    {
        m_ring.SetTeam(player.TeamID);
        m_initial.Content = player.CharacterId.GetString()[..1];
    }
}
