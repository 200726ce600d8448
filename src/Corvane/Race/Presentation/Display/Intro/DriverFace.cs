using Corvane.Race.Net;
using Corvane.Ui.Kit;

namespace Corvane.Race.Presentation;

/// <summary>Shows who a racer is, in a ring of its team's colour.</summary>
public sealed class DriverFace : Component
{
    private readonly ApplyTeamColours m_ring = null!;
    private readonly Image m_face = null!;

    public void Show(SessionPlayer player)
    {
        m_ring.SetTeam(player.TeamID);
        m_face.Sprite = DriverPortraits.GetFace(player.CharacterId);
    }
}
