using Corvane.Localisation;
using Corvane.Race.Net;
using Corvane.Race.Simulation;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Race.Presentation;

/// <summary>A label that stands over a team's first racer and says whose team it is.</summary>
public sealed class ViewTargetTeam : ViewBase
{
    private readonly Text m_text = null!;

    protected override void OnSetup(ViewParameters? viewParams)
    {
        Team team = ((ViewTargetTeamParameters)viewParams!).TargetTeam;
        Session session = SessionManager.CurrentSession!;
        bool isOwn = session.LocalPlayer?.TeamID == team;
        m_text.Content = StringTable.GetString(StringTable.GetStringID(isOwn ? "LABEL_TEAM_OWN" : "LABEL_TEAM_RIVAL"));
        m_text.OutlineColour = TeamColours.Of(team);
        foreach (Character character in RaceCharactersManager.Instance!.Characters)
        {
            if (character.SessionPlayer is { IsDominant: true } player && player.TeamID == team)
            {
                Transform.SetParent(character.Transform, keepWorld: false);
            }
        }
    }
}
