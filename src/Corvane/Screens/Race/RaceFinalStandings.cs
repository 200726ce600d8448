using Corvane.Race;
using Corvane.Race.Net;
using Corvane.Race.Simulation;
using Corvane.Screens.Profile;

namespace Corvane.Screens.Race;

/// <summary>Shows both teams driver by driver, the winners in the better place.</summary>
public sealed class RaceFinalStandings : Component
{
    private readonly RectTransform m_friendlyTeam = null!;
    private readonly SessionPlayerView m_friendlyDominantView = null!;
    private readonly SessionPlayerView[] m_friendlyTeamMateViews = [];
    private readonly RectTransform m_opponentTeam = null!;
    private readonly SessionPlayerView m_opponentDominantView = null!;
    private readonly SessionPlayerView[] m_opponentTeamMateViews = [];
    private readonly RectTransform m_winningPosition = null!;
    private readonly RectTransform m_losingPosition = null!;

    public void Setup(RunData run)
    {
        Session session = RaceScene.Session;
        bool hasWon = run.GetWinningTeam() == session.LocalPlayer!.TeamID;
        Place(m_friendlyTeam, hasWon ? m_winningPosition : m_losingPosition);
        Place(m_opponentTeam, hasWon ? m_losingPosition : m_winningPosition);
        Fill([m_friendlyDominantView, .. m_friendlyTeamMateViews], session.Players.Where(player => player.IsFriendly));
        Fill([m_opponentDominantView, .. m_opponentTeamMateViews], session.Players.Where(player => !player.IsFriendly && !player.IsNeutral));
        SceneObject.SetActive(true);
    }

    private static void Place(RectTransform team, RectTransform position)
    {
        team.SetParent(position, keepWorld: false);
        team.AnchoredPosition = default;
    }

    /// <summary>The leader has the first card.</summary>
    private static void Fill(SessionPlayerView[] cards, IEnumerable<SessionPlayer> team)
    {
        foreach ((SessionPlayerView card, SessionPlayer player) in cards.Zip(team.OrderByDescending(player => player.IsDominant)))
        {
            card.SceneObject.SetActive(true);
            card.UpdateSessionPlayer(player, isLocal: player.IsFriendlyDominant);
        }
    }
}
