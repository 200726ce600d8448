using System.Collections;
using System.Globalization;
using Corvane.Localisation;
using Corvane.Race;
using Corvane.Race.Net;
using Corvane.Race.Presentation;
using Corvane.Race.Simulation;
using Corvane.Screens.Flow;
using Corvane.Screens.Home;
using Corvane.Screens.Lobby;
using Corvane.Screens.Profile;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Screens.Race;

/// <summary>Shows how the race ended, from the moment in which the player is through; the others join as they arrive.</summary>
public sealed class RaceResultOverlay : GuiPageContent
{
    /// <summary>In canvas units, where the panel of a time trial is narrowest.</summary>
    private const float PanelWidth = 970;
    private const float RowHeight = 112;
    private const float BannerSeconds = 3.4f;

    /// <summary>A press that was to fire over the line does not hurry the banner, whatever device it comes from, nor does one press lead past two things.</summary>
    private const float SecondsToSeeFinish = 0.5f;

    /// <summary>A press that was to hurry the banner does not leave the results: nobody does before all rows have come.</summary>
    private const float SecondsToSeeResults = 1;

    /// <summary>Below the times of more laps there is no room for the teams.</summary>
    private const int MostLapsWithTeams = 3;

    private readonly PlayerRaceResultView m_racerEntryTemplate = null!;
    private readonly Transform m_entriesRoot = null!;
    private readonly ApplyTeamColours m_applyTeamColours = null!;
    private readonly ApplyTeamColours m_coloursAtLine = null!;
    private readonly DriverFace m_winningCar = null!;
    private readonly RacePosition m_place = null!;
    private readonly TimeTrialResultView m_timeTrialUI = null!;
    private readonly RaceFinalStandings m_standings = null!;
    private readonly SessionPlayerView m_rival = null!;
    private readonly QXButton m_continue = null!;
    private readonly QXButton m_leave = null!;
    private readonly QXButton m_raceAgain = null!;
    private readonly QXButton m_raceOnceMore = null!;
    private readonly PlayerPace m_pace = new();
    private readonly List<PlayerRaceResultView> m_playerPositionViews = [];

    /// <summary>When the banner came, then the results, and then what they have brought.</summary>
    private double m_shownSince;

    /// <summary>The player has gone on: what comes now is hardly seen here.</summary>
    public bool IsLeaving { get; private set; }

    /// <summary>The player has just crossed the line.</summary>
    public Bindable<bool> IsFinishing { get; } = new();

    /// <summary>Nobody was there before the player.</summary>
    public Bindable<bool> HasWon { get; } = new();

    public Bindable<string> FinishText { get; } = new("");

    /// <summary>The word at the line does not tell all: a team has won, or another racer.</summary>
    public Bindable<bool> NamesWinnerAtLine { get; } = new();

    /// <summary>The server was lost before the end of the race, so that nothing is heard of the others.</summary>
    public Bindable<bool> IsCutOff { get; } = new();

    public Bindable<bool> ShowsTable { get; } = new();

    public Bindable<bool> ShowsTimeTrial { get; } = new();

    /// <summary>The race can be run once more, or another one of its kind.</summary>
    public Bindable<bool> CanRaceAgain { get; } = new();

    /// <summary>The coloured button, where keys begin, leads on, also where another race can follow: to what a race has brought, and home if something waits there.</summary>
    public Bindable<bool> LeadsOn { get; } = new();

    /// <summary>The player's laps stand beside the places.</summary>
    public Bindable<bool> ShowsLaps { get; } = new();

    /// <summary>The race counts, so there is something to earn.</summary>
    public Bindable<bool> HasEarnings { get; } = new();

    /// <summary>The player has seen how the race ended, and sees now what it has brought.</summary>
    public Bindable<bool> ShowsRewards { get; } = new();

    /// <summary>The best rival is shown on a banner, a person rather than a computer. Those of practice have none.</summary>
    public Bindable<bool> HasRival { get; } = new();

    public Bindable<string> PodiumBannerText { get; } = new("");

    /// <summary>Teams may win whose other drivers come in last.</summary>
    public Bindable<bool> LeadersDecide { get; } = new();

    /// <summary>Says which of the two leaders came in first.</summary>
    public Bindable<string> WhyTeamWins { get; } = new("");

    public void Action_RaceAgain()
    {
        if (!SessionManager.CurrentSession!.IsLocalConnection)
        {
            LeaveFor(LeagueRace.Begin);
        }
        else if (!IsLeaving)
        {
            IsLeaving = true;
            GameFlow.Instance!.RestartRace();
        }
    }

    /// <summary>Leads to something that the results have told of.</summary>
    public void LeaveFor(Action wish)
    {
        if (!IsLeaving)
        {
            Leave();
            GameFlow.Instance!.LeaveFor(wish);
        }
    }

    /// <summary>Goes on to the results, from there to what they have brought, and then out of the race.</summary>
    public void Action_ContinueButtonPressed()
    {
        if (IsFinishing)
        {
            if (Time.UnscaledNow - m_shownSince >= SecondsToSeeFinish)
            {
                m_pace.Press();
            }
        }
        else if (ShowsTable && HasEarnings && !ShowsRewards)
        {
            ShowRewards();
        }
        else if (!IsLeaving)
        {
            Leave();
            GameFlow.Instance!.LeaveRace(goToRewards: true);
        }
    }

    /// <summary>Beside what a race has brought another one is what stands out, unless it would lead past something at home. The server may tell of that later.</summary>
    public void ChooseWay()
    {
        bool leadsOn = !CanRaceAgain || HomeNews.IsWorthTheWay;
        if (leadsOn != LeadsOn && !IsLeaving)
        {
            m_shownSince = Time.UnscaledNow;                                // the mark goes over to the other button
            LeadsOn.Value = leadsOn;
            (leadsOn ? m_continue : m_raceAgain).Select();
        }
    }

    public override void OnShow(GuiPageParameters? parameters)
    {
        base.OnShow(parameters);
        Session session = RaceScene.Session;
        (IsLeaving, m_shownSince) = (false, Time.UnscaledNow);
        HasEarnings.Value = session is { RaceType: RaceType.Online, RaceMode: not RaceMode.TimeTrial1P };
        bool canRunAgain = session is { IsLocalConnection: true, RaceType: not RaceType.FTUE };
        ShowsLaps.Value = canRunAgain || HasEarnings;
        CanRaceAgain.Value = canRunAgain || session.IsLeagueRace;
        LeadsOn.Value = HasEarnings || !CanRaceAgain || FirstRunFlow.Instance!.IsHomeStillToCome;
        LeadersDecide.Value = session.RaceMode == RaceMode.Team2P;
        HasWon.Value = session is { RaceMode: not RaceMode.TimeTrial1P, CurrentRunData.LocalPlayerPositionData.Position: RunData.FirstPlace };
        FinishText.Value = StringTable.GetString(HasWon ? "LABEL_RACE_YOU_WIN" : "LABEL_RACE_FINISHED");
        (IsFinishing.Value, ShowsTable.Value, ShowsTimeTrial.Value, HasRival.Value, ShowsRewards.Value) = (true, false, false, false, false);
        NamesWinnerAtLine.Value = !HasWon && session.RaceMode is RaceMode.Team2P or RaceMode.Solo4P;
        ShowWinner();
        QXEventDispatch.RegisterInterest(EventNames.OnRacerFinishedRace, this);
        QXEventDispatch.RegisterInterest(EventNames.OnRaceResultUpdateReceived, this);
        AtHide(() => QXEventDispatch.UnregisterAllInterests(this));
        StartRoutine(ShowResults(session));
    }

    public override void OnHide(GuiPageParameters? parameters, UISystemClosureReason reason)
    {
        base.OnHide(parameters, reason);
        QXEventDispatch.GenerateEvent(EventNames.OnRaceResultVisualsComplete);
    }

    protected override void Awake() => Array.ForEach([m_continue, m_leave, m_raceAgain, m_raceOnceMore], button =>
    {
        bool leadsToRewards = button == m_continue;
        button.TakesPresses = () => Time.UnscaledNow - m_shownSince >= (ShowsRewards || (leadsToRewards && HasEarnings) ? SecondsToSeeFinish : SecondsToSeeResults);
    });

    protected override void Update()
    {
        if (SessionManager.CurrentSession is { } session && session.IsCutOff != IsCutOff)
        {
            IsCutOff.Value = session.IsCutOff;
            UpdateRows();
        }
    }

    private void Event_OnRacerFinishedRace(int sessionIndex)
    {
        ShowWinner();
        UpdateRows();
    }

    private void Event_OnRaceResultUpdateReceived() => UpdateRows();

    private IEnumerator ShowResults(Session session)
    {
        yield return m_pace.Move(BannerSeconds, static _ => { });
        IsFinishing.Value = false;
        m_shownSince = Time.UnscaledNow;
        if (session.RaceMode == RaceMode.TimeTrial1P && session.CurrentRunData.LocalPlayerPositionData is { } run)
        {
            ShowsTimeTrial.Value = true;
            m_timeTrialUI.SetUp(run, session);
            SeeWorldBesidePanel();
        }
        else
        {
            foreach (SessionPlayer player in session.Players.Where(player => player.IsParticipant))
            {
                PlayerRaceResultView view = Instantiate(m_racerEntryTemplate, m_entriesRoot);
                view.Setup(player);
                m_playerPositionViews.Add(view);
            }
            UpdateRows();
            ShowsTable.Value = true;
            if (LeadersDecide && ShowsLaps && RaceScene.Rules.NumberOfLaps <= MostLapsWithTeams)
            {
                m_standings.Setup(session.CurrentRunData);
            }
        }
        (LeadsOn ? m_continue : m_raceAgain).Select();
    }

    private void Leave()
    {
        IsLeaving = true;
        if (HasEarnings)
        {
            RaceRankView.TakeUnseen(SessionManager.LastRace!);
        }
        QXEventDispatch.GenerateEvent(EventNames.OnEnterRaceRewards);
    }

    private void ShowRewards()
    {
        m_shownSince = Time.UnscaledNow;
        ShowsRewards.Value = true;
        m_continue.Select();
        ChooseWay();
        MusicManager.Instance?.PlayPostRaceMusic();
    }

    /// <summary>The time covers the side of the picture on which reading begins, so that the kart has to stand in the middle of the rest.</summary>
    private void SeeWorldBesidePanel()
    {
        if (Camera.Main is { } camera)
        {
            float covered = PanelWidth / ((RectTransform)Transform).Rect.Width;
            camera.Viewport = new Rect(CultureInfo.CurrentCulture.TextInfo.IsRightToLeft ? 0 : covered, 0, 1 - covered, 1);
        }
    }

    /// <summary>Those who are through come first, by their times and, where those are the same, by their indices, as the server places them; the rest as they drive.</summary>
    private void UpdateRows()
    {
        if (m_playerPositionViews.Count == 0 || !RaceScene.IsOn)
        {
            return;                                                         // the last ones come in while the player leaves
        }
        Session session = RaceScene.Session;
        m_playerPositionViews.Sort((a, b) => (OrderOf(a.Player), a.Player.Index).CompareTo((OrderOf(b.Player), b.Player.Index)));
        for (int place = 0; place < m_playerPositionViews.Count; place++)
        {
            m_playerPositionViews[place].Refresh(place, session.StartTimeMilliseconds, RowHeight);
        }
        m_place.Show(m_playerPositionViews.FindIndex(view => view.Player.Index == session.PlayerIndex) + 1);
        ShowWinner();
        if (!session.IsLocalConnection && m_playerPositionViews.Select(view => view.Player).Where(player => player.IsOpponentDominant).MaxBy(player => player.IsHuman) is { } rival)
        {
            HasRival.Value = true;
            m_rival.UpdateSessionPlayer(rival, isLocal: false);
        }
    }

    /// <summary>The first leader across the line decides, which is known as soon as the player is through.</summary>
    private void ShowWinner()
    {
        if (!RaceScene.IsOn)
        {
            return;
        }
        Session session = RaceScene.Session;
        SessionPlayer winner = session.Players.Where(player => player is { IsParticipant: true, IsDominant: true }).MinBy(OrderOf)!;
        m_applyTeamColours.SetTeam(winner.TeamID);
        m_coloursAtLine.SetTeam(winner.TeamID);
        m_winningCar.Show(winner);
        WhyTeamWins.Value = winner.IsFriendly
            ? StringTable.GetString("LABEL_RACE_AHEAD_OF_RIVAL", session.Players.FirstOrDefault(player => player.IsOpponentDominant)?.Name ?? "")
            : DescribeDefeat(session, winner);
        PodiumBannerText.Value = StringTable.GetString(winner.IsFriendly ? Strings.LABEL_WINNER : Strings.LABEL_RIVAL_WINNER);
    }

    /// <summary>Whoever lost by less than a second reads by how much, as the two times on the page tell it.</summary>
    private static string DescribeDefeat(Session session, SessionPlayer winner)
    {
        long later = session.LocalPlayer is { FinishedRace: true, DidNotFinish: false } player ? player.FinalTime - winner.FinalTime : 0;
        return later is > 0 and < 1000
            ? StringTable.GetString("LABEL_RACE_JUST_BEHIND_RIVAL", winner.Name, (later / 1000f).ToString("0.000", CultureInfo.CurrentCulture))
            : StringTable.GetString("LABEL_RACE_BEHIND_RIVAL", winner.Name);
    }

    private static long OrderOf(SessionPlayer player) =>
        player.FinishedRace ? player.FinalTime : long.MaxValue - 100 + Math.Max(0, RaceScene.Racers.GetParticipantPositionByIndex(player.Index));
}
