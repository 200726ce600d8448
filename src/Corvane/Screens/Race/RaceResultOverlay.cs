using System.Collections;
using Corvane.Data;
using Corvane.Localisation;
using Corvane.Race.Net;
using Corvane.Race.Presentation;
using Corvane.Race.Simulation;
using Corvane.Screens.Flow;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;
using Quillon.Texts;
using Tarvo.Enums;

namespace Corvane.Screens.Race;

/// <summary>Shows how the race ended, from the moment in which the player is through; the others join as they arrive.</summary>
public sealed class RaceResultOverlay : Component
{
    private readonly SceneObject m_racing = null!;
    private readonly SceneObject m_finishedBanner = null!;
    private readonly SceneObject m_results = null!;
    private readonly CanvasGroup m_rootCanvasGroup = null!;
    private readonly Transform m_entriesRoot = null!;
    private readonly ApplyTeamColours m_applyTeamColours = null!;
    private readonly LocalisedUIString m_winningTeamText = null!;
    private readonly RacePosition m_place = null!;
    private readonly QXButton m_continue = null!;
    private readonly string m_racerEntryTemplate = "race_result_row";
    private readonly string m_teamWins = "LABEL_RACE_TEAM_WINS";
    private readonly string m_rivalTeamWins = "LABEL_RACE_RIVAL_TEAM_WINS";
    private readonly float m_timeToKeepBannerVisible = 2;
    private readonly float m_secondsToFadeItems = 0.24f;
    private readonly float m_rowHeight = 112;
    private readonly List<PlayerRaceResultView> m_playerPositionViews = [];
    private bool m_isThrough;

    public void Action_RaceAgain() => GameFlow.Instance!.RestartRace();

    public void Action_ContinueButtonPressed() => GameFlow.Instance!.LeaveRace();

    protected override void Awake()
    {
        m_finishedBanner.SetActive(false);
        m_results.SetActive(false);
        QXEventDispatch.RegisterInterest("OnRacerFinishedRace", this);
    }

    protected override void OnDestroy() => QXEventDispatch.UnregisterAllInterests(this);

    private void Event_OnRacerFinishedRace(int sessionIndex)
    {
        if (sessionIndex == SessionManager.CurrentSession?.PlayerIndex && !m_isThrough)
        {
            m_isThrough = true;
            StartRoutine(ShowResults());
        }
        else if (m_playerPositionViews.Count > 0)
        {
            UpdateRows();
        }
    }

    private IEnumerator ShowResults()
    {
        m_finishedBanner.SetActive(true);
        yield return new WaitForSeconds(m_timeToKeepBannerVisible);
        m_finishedBanner.SetActive(false);
        m_racing.SetActive(false);
        m_results.SetActive(true);
        SceneObject template = Engine.Resources.Load<SceneObject>(m_racerEntryTemplate)!;
        foreach (SessionPlayer player in SessionManager.CurrentSession!.Players.Where(player => player.IsParticipant))
        {
            PlayerRaceResultView view = Instantiate(template, m_entriesRoot).GetComponent<PlayerRaceResultView>()!;
            view.Setup(player);
            m_playerPositionViews.Add(view);
        }
        UpdateRows();
        m_continue.Select();
        for (float time = 0; time < m_secondsToFadeItems; time += Time.UnscaledDelta)
        {
            m_rootCanvasGroup.Alpha = time / m_secondsToFadeItems;
            yield return null;
        }
        m_rootCanvasGroup.Alpha = 1;
    }

    /// <summary>Those who are through come first, by their times; the rest as they drive.</summary>
    private void UpdateRows()
    {
        Session session = SessionManager.CurrentSession!;
        m_playerPositionViews.Sort((a, b) => OrderOf(a.Player).CompareTo(OrderOf(b.Player)));
        for (int place = 0; place < m_playerPositionViews.Count; place++)
        {
            m_playerPositionViews[place].Refresh(place, session.StartTimeMilliseconds, m_rowHeight);
        }
        m_place.Show(m_playerPositionViews.FindIndex(view => view.Player.Index == session.PlayerIndex) + 1);
        SessionPlayer winner = m_playerPositionViews.First(view => view.Player.IsDominant).Player;
        m_applyTeamColours.SetTeam(winner.TeamID);
        m_winningTeamText.Identifier = StringTable.GetStringID(winner.IsFriendly ? m_teamWins : m_rivalTeamWins);
    }

    private static long OrderOf(SessionPlayer player) =>
        player.FinishedRace ? player.FinalTime : long.MaxValue - 100 + Math.Max(0, RaceCharactersManager.Instance.OrNull()?.GetParticipantPositionByIndex(player.Index) ?? player.Index);
}
