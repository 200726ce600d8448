using Corvane.Localisation;
using Corvane.Meta.Roster;
using Corvane.Screens.Flow;
using Corvane.Screens.Places;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;
using StateServerApi;
using Tarvo.Enums;

namespace Corvane.Screens.Lobby;

/// <summary>
/// Sets up a race: track and laps, the player's team, and all of it at a glance. One with friends waits until everybody in the room is ready, and
/// afterwards asks for another one. What only practice has stands in <see cref="PracticeModePage"/>.
/// </summary>
public sealed class LobbyFlow : GuiPageContent
{
    /// <summary>Seconds for which a race is waited for from the first of the countdown on: within them all games have come, or it begins without those that have not.</summary>
    private const double LongestWait = 20;

    private readonly TabView m_tabs = null!;
    private readonly ViewPrivateLobbyRace m_raceView = null!;
    private readonly TeamSetup m_playerLoadoutSetupView = null!;
    private readonly PowerupSetup m_powerupSetup = null!;
    private readonly PracticeModePage m_practice = null!;
    private readonly RoomResults m_results = null!;
    private readonly PagePlace m_place = null!;
    private RaceSetup m_setup = null!;
    private PrivateRaceManager m_rooms = null!;

    /// <summary>The room into which the page has led last.</summary>
    private string? m_entered;

    /// <summary>Since when a race has been on its way, or what came of it has not been heard; the present while none is.</summary>
    private double m_waitsSince;

    /// <summary>How many were in the room when it was last heard of.</summary>
    private int m_guests;

    /// <summary>The level that the cards of all power-ups show; 0 for their own.</summary>
    private int m_glimletLevelOverride;

    public enum TabTitle { Track, Team, Powerups, RivalTeam, Overview }

    public Bindable<string> Title { get; } = new("");

    public Bindable<bool> IsPracticeMode { get; } = new(true);

    /// <summary>The player decides what is raced.</summary>
    public Bindable<bool> IsHost { get; } = new(true);

    /// <summary>What the tab of the player's drivers is called.</summary>
    public Bindable<string> TeamTitle { get; } = new("");

    public Bindable<bool> LocalPlayerReady { get; } = new();

    /// <summary>Whether the player can still say yes or no to the race.</summary>
    public Bindable<bool> CanToggleReady { get; } = new();

    /// <summary>Whether anything else can be changed: not once the countdown runs.</summary>
    public Bindable<bool> CanInteractWithLobby { get; } = new(true);

    /// <summary>
    /// While seconds are counted there is only "not yet", and once the race is on its way nobody takes it from the others. Whoever waits longer, for a host
    /// who is gone, a server that is silent or a race that never begins, can go. After a race only the button leads out, which says so.
    /// </summary>
    public Bindable<bool> CanLeave { get; } = new(true);

    /// <summary>A race of the room is over for the player, and another one may follow.</summary>
    public Bindable<bool> ShowsResults { get; } = new();

    /// <summary>Only who decides what is raced has the tab of the courses.</summary>
    private TabTitle FirstTab => IsHost ? TabTitle.Track : TabTitle.Team;

    protected internal override Selectable? FirstSelected => ShowsResults ? m_results.FirstSelected : base.FirstSelected;

    public override void OnShow(GuiPageParameters? parameters)
    {
        base.OnShow(parameters);
        m_rooms = ProcessManager.GetSystem<PrivateRaceManager>()!;
        IsPracticeMode.Value = parameters is not LobbyFlowParameters;
        if (IsPracticeMode)
        {
            PracticeLoan.Open();
            (Title.Value, IsHost.Value, CanLeave.Value, CanInteractWithLobby.Value) = (StringTable.GetString("TITLE_PRACTICE_RACE"), true, true, true);
            SetUp(m_practice.SetUp());
        }
        else
        {
            SetUp(new RoomRaceSetup(m_rooms));
            EnterRoom();
        }
    }

    public override void ShowComplete(GuiPageParameters? parameters)
    {
        if (!IsPracticeMode && m_rooms.Cache.Lobby is null)
        {
            ParentPage.Close();                         // the room closed while the page was on its way
        }
    }

    /// <summary>In a room the tabs lie on the way out: with one press too many a host would take it from all others.</summary>
    public override void OnBack()
    {
        if (!IsPracticeMode && CanInteractWithLobby)
        {
            Action_LobbyBack();
        }
        else if (CanLeave)
        {
            Action_LeaveLobby();
        }
    }

    public void Action_OnSelectTrackTab() => m_tabs.Select((int)TabTitle.Track);

    public void Action_OnSelectTeamTab() => m_tabs.Select((int)TabTitle.Team);

    public void Action_OnSelectRivalTeamTab() => m_tabs.Select((int)TabTitle.RivalTeam);

    public void Action_OnSelectOverviewTab() => m_tabs.Select((int)TabTitle.Overview);

    /// <summary>Goes on to the next tab, and from the last one into the race.</summary>
    public void Action_LobbyNext()
    {
        int next = m_tabs.Selected + 1;
        if (next < m_tabs.Count)
        {
            m_tabs.Select(next == (int)TabTitle.RivalTeam && !IsPracticeMode ? next + 1 : next);
        }
        else
        {
            Action_ToggleReady();
        }
    }

    /// <summary>Goes back to the tab before, and from the first one out of the page.</summary>
    public void Action_LobbyBack()
    {
        int previous = m_tabs.Selected - 1;
        if (previous < (int)FirstTab)
        {
            Action_LeaveLobby();
        }
        else
        {
            m_tabs.Select(previous == (int)TabTitle.RivalTeam && !IsPracticeMode ? previous - 1 : previous);
        }
    }

    /// <summary>The player is ready, or not any more. A practice race begins at once.</summary>
    public void Action_ToggleReady()
    {
        if (IsPracticeMode)
        {
            m_practice.OnPractice();
        }
        else if (m_rooms.Cache.Lobby?.Status == PrivateLobbyStatus.Open)
        {
            m_rooms.ReadyToRace(!LocalPlayerReady);
        }
    }

    public void Action_LeaveLobby()
    {
        if (IsPracticeMode || m_rooms.Cache.Lobby is null)
        {
            FirstRunFlow.EndWayToPractice();
            ParentPage.Close();
        }
        else
        {
            m_rooms.LeaveLobby();
        }
    }

    protected override void Update()
    {
        if (!IsPracticeMode)
        {
            bool waits = m_rooms.Agent.IsRaceDue || m_rooms.Cache.Lobby is { RaceStartingOrActive: true };
            m_waitsSince = waits ? m_waitsSince : Time.UnscaledNow;
            CanLeave.Value = !ShowsResults && (!waits || Time.UnscaledNow - m_waitsSince > LongestWait || m_rooms.SecondsWithoutAnswer > 4);
        }
    }

    private void SetUp(RaceSetup setup)
    {
        m_setup = setup;
        setup.Changed += FollowRules;
        m_place.Zone = setup.Track.ZoneKey;
        m_raceView.Setup(setup);
        AtHide(m_raceView.Shutdown);

        // the garage, to which the overview leads, may have changed both
        ShowOwnDrivers();
        m_glimletLevelOverride = setup.EqualLevel;
        m_powerupSetup.Setup(GlimletManager.PlayerLoadout, m_glimletLevelOverride);
    }

    private void EnterRoom()
    {
        m_rooms.Cache.OnLobbyUpdated += ShowRoom;
        m_rooms.Agent.OnCountdownChanged += ShowCountdown;
        m_rooms.Agent.OnCountdownChanged += HearCountdown;
        (m_guests, m_waitsSince) = (m_rooms.Cache.Lobby?.Players.Count ?? 0, Time.UnscaledNow);
        AtHide(() =>
        {
            m_rooms.Agent.OnCountdownChanged -= HearCountdown;
            m_rooms.Cache.OnLobbyUpdated -= ShowRoom;
            m_rooms.Agent.OnCountdownChanged -= ShowCountdown;
            if (m_rooms.Cache.Lobby?.Status == PrivateLobbyStatus.Open)
            {
                m_rooms.ReadyToRace(false);             // who looks at something else is not ready, even if his yes is still on its way
            }
        });
        ShowRoom(m_rooms.Cache.Lobby);
        if (m_rooms.Cache is { Lobby.Status: PrivateLobbyStatus.Open, LocalPlayer: { } player } && (player.CharacterLoadout != CharactersManager.PlayerLoadout || player.GlimletLoadout != GlimletManager.PlayerLoadout))
        {
            m_rooms.UpdatePlayerSetup(new PrivateLobbyPlayerSetup { PlayerId = player.PlayerId, CharacterLoadout = CharactersManager.PlayerLoadout, GlimletLoadout = GlimletManager.PlayerLoadout });
        }
        if (m_entered != m_rooms.Cache.Lobby?.Code && CanInteractWithLobby)
        {
            m_tabs.Select((int)FirstTab);               // the garage leads back to the overview
        }
        m_entered = m_rooms.Cache.Lobby?.Code;
        Update();
    }

    private void ShowRoom(PrivateLobby? lobby)
    {
        if (lobby is null)
        {
            return;
        }
        if (lobby.Players.Count != m_guests)
        {
            QXUIEffectManager.Instance.OrNull()?.PlayAudioClip(lobby.Players.Count > m_guests ? QXAudioTypes.OpenModal : QXAudioTypes.CloseModal);
            m_guests = lobby.Players.Count;
        }
        PrivateLobbyPlayerSetup? player = m_rooms.Cache.LocalPlayer;
        IsHost.Value = player?.Role == PrivateLobbyRole.Host;
        LocalPlayerReady.Value = player?.Status is PrivateLobbyPlayerStatus.Ready or PrivateLobbyPlayerStatus.WaitingForPlayers;
        bool showsResults = lobby.Status == PrivateLobbyStatus.RaceActive && player?.Status == PrivateLobbyPlayerStatus.FinishedRace;
        if (showsResults != ShowsResults)
        {
            ShowsResults.Value = showsResults;
            RoutineUtils.OnNextFrame(() =>
            {
                if (!ShowsResults)
                {
                    Action_OnSelectOverviewTab();
                }
                SetSelectedSceneObject(FirstSelected, forceSelection: false);
            });
        }
        Title.Value = ShowsResults ? StringTable.GetString("TITLE_ROOM_REMATCH") : StringTable.GetString("TITLE_ROOM_CODE", lobby.Code.ToUpperInvariant());
        if (!IsHost && m_tabs.Selected == (int)TabTitle.Track)
        {
            Action_OnSelectOverviewTab();
        }
        ShowCountdown();
    }

    private void ShowCountdown()
    {
        CanToggleReady.Value = m_rooms.Cache.Lobby?.Status == PrivateLobbyStatus.Open && m_rooms.Agent.Countdown != 0;
        CanInteractWithLobby.Value = CanToggleReady && m_rooms.Agent.Countdown < 0;
        if (!CanInteractWithLobby && m_tabs.Selected != (int)TabTitle.Overview)
        {
            Action_OnSelectOverviewTab();               // the seconds are counted there
        }
        if (m_rooms.Agent.Countdown > 0 && DialogSystem.Instance.CurrentPage is { Identifier: nameof(DialogPageIdentifier.profile_details) } profile)
        {
            profile.Close();                            // whoever looks at a friend meanwhile sees them, too, and can say no
        }
        m_setup.Tell();
    }

    private void HearCountdown()
    {
        if (m_rooms.Agent.Countdown >= 0)
        {
            QXUIEffectManager.Instance.OrNull()?.PlayAudioClip(m_rooms.Agent.Countdown > 0 ? QXAudioTypes.CarPartTick : QXAudioTypes.RaceButton);
        }
    }

    /// <summary>Other rules can turn the team into one driver, or back, and give all power-ups the same level. Another course is seen behind the page, too.</summary>
    private void FollowRules()
    {
        m_place.Zone = m_setup.Track.ZoneKey;
        if (m_setup.IsSolo != m_playerLoadoutSetupView.IsSolo)
        {
            ShowOwnDrivers();
        }
        if (m_setup.EqualLevel != m_glimletLevelOverride)
        {
            m_glimletLevelOverride = m_setup.EqualLevel;
            m_powerupSetup.ShowLevels(m_glimletLevelOverride);
        }
    }

    private void ShowOwnDrivers()
    {
        m_playerLoadoutSetupView.Setup(CharactersManager.PlayerLoadout, m_setup.IsSolo);
        TeamTitle.Value = StringTable.GetString(m_setup.IsSolo ? "LABEL_YOUR_DRIVER" : "LABEL_YOUR_TEAM");
        if (!IsPracticeMode && m_tabs.Selected == (int)TabTitle.RivalTeam)
        {
            Action_OnSelectOverviewTab();               // only practice has rivals to choose
        }
    }
}
