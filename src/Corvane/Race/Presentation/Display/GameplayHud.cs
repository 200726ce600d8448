using Corvane.Localisation;
using Corvane.Race.Net;
using Corvane.Race.Simulation;
using Tarvo.Enums;

namespace Corvane.Race.Presentation;

/// <summary>The race display's own part: who is in the lead.</summary>
public sealed class GameplayHud : Component
{
    private readonly SceneObject m_leaderBanner = null!;
    private readonly ApplyTeamColours m_applyTeamColours = null!;
    private readonly DriverFace m_teamLeadDominant = null!;
    private readonly LocalisedUIString m_winningTeamText = null!;
    private int m_leadingTeamIndex = -1;

    protected override void Start() => m_leaderBanner.SetActive(false);

    protected override void Update()
    {
        if (SessionManager.CurrentSession is not { IsRunning: true } session || RaceCharactersManager.Instance is not { } racers)
        {
            return;
        }
        int leader = racers.GetLeadingTeamCaptainIndex();
        if (leader < 0 || leader == m_leadingTeamIndex)
        {
            return;
        }
        m_leadingTeamIndex = leader;
        SessionPlayer player = session.GetPlayer(leader)!;
        m_leaderBanner.SetActive(true);
        m_applyTeamColours.SetTeam(player.TeamID);
        m_teamLeadDominant.Show(player);
        m_winningTeamText.Identifier = leader == session.PlayerIndex ? Strings.LABEL_HUD_FEEDBACK_YOU_WINNING : Strings.LABEL_HUD_FEEDBACK_RIVAL_WINNING;
    }
}
