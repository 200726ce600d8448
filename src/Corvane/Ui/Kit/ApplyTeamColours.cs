using Tarvo.Enums;

namespace Corvane.Ui.Kit;

/// <summary>Gives pictures the colour of a team.</summary>
public sealed class ApplyTeamColours : Component
{
    private readonly Image[] m_images = [];

    public void SetTeam(Team team)
    {
        foreach (Image image in m_images)
        {
            image.Colour = TeamColours.Of(team);
        }
    }
}
