using System.Globalization;
using Corvane.Data.Courses;
using Corvane.Localisation;
using Corvane.Meta.Roster;
using Corvane.Screens.Flow;
using Corvane.Screens.Garage;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;

namespace Corvane.Screens.Lobby;

/// <summary>Sets up a practice race: track and laps, the player's team, its rivals, and all of it at a glance.</summary>
public sealed class LobbyFlow : GuiPageContent
{
    private readonly int m_lapsMin = 1;
    private readonly int m_lapsMaxInPractice = 99;
    private readonly TabView m_tabs = null!;
    private readonly RaceKindSetup m_kind = null!;
    private readonly TrackDataView m_trackSummaryView = null!;
    private readonly Transform m_trackPreviewContainer = null!;
    private readonly string m_trackPreviewTemplate = "track_card";
    private readonly Text m_lapCount = null!;
    private readonly TeamSetup m_playerLoadoutSetupView = null!;
    private readonly TeamSetup m_rivalLoadoutSetupView = null!;
    private readonly PowerupSetup m_powerupSetup = null!;
    private readonly ViewCharacterLoadout m_playerTeam = null!;
    private readonly ViewCharacterLoadout m_rivalTeam = null!;
    private readonly ViewGlimletLoadout m_playerPowerUps = null!;
    private readonly ViewGlimletLoadout m_rivalPowerUps = null!;
    private readonly LocalisedUIString m_nextLabel = null!;
    private readonly SceneObject m_raceNow = null!;
    private readonly List<TrackDataView> m_trackPreviewEntries = [];
    private PracticeRaceChoice m_choice = null!;

    private enum TabTitle { Track, Team, Powerups, RivalTeam, Overview }

    public override void OnShow(GuiPageParameters? parameters)
    {
        base.OnShow(parameters);
        PracticeLoan.Open();
        m_choice = ProcessManager.GetSystem<PracticeRaceChoice>()!;
        if (m_trackPreviewEntries.Count == 0)
        {
            InitialiseOptions();
        }
        SelectLaps(m_choice.Laps);

        // the garage, to which the overview leads, may have changed all of them
        m_playerLoadoutSetupView.Setup(CharactersManager.PlayerLoadout);
        m_rivalLoadoutSetupView.Setup(CharactersManager.PracticeRivalLoadout);
        m_powerupSetup.Setup(GlimletManager.PlayerLoadout);
        ShowTeams();
    }

    public void Action_OnSelectTrackTab() => m_tabs.Select((int)TabTitle.Track);

    public void Action_OnSelectTeamTab() => m_tabs.Select((int)TabTitle.Team);

    public void Action_OnSelectRivalTeamTab() => m_tabs.Select((int)TabTitle.RivalTeam);

    public void Action_OnSelectOverviewTab() => m_tabs.Select((int)TabTitle.Overview);

    /// <summary>Goes on to the next tab, and from the last one into the race.</summary>
    public void Action_LobbyNext()
    {
        if (m_tabs.Selected + 1 < m_tabs.Count)
        {
            m_tabs.Select(m_tabs.Selected + 1);
        }
        else
        {
            Action_ToggleReady();
        }
    }

    public void Action_AddLap() => ModifyLapCount(1);

    public void Action_RemoveLap() => ModifyLapCount(-1);

    /// <summary>The player is ready: the race begins.</summary>
    public void Action_ToggleReady() => PracticeRace.Start(m_choice);

    public void Action_LeaveLobby() => ParentPage.Close();

    private void InitialiseOptions()
    {
        SceneObject template = Engine.Resources.Load<SceneObject>(m_trackPreviewTemplate)!;
        foreach (TrackDefinition track in TrackManager.OnOffer)
        {
            TrackDataView entry = Instantiate(template, m_trackPreviewContainer).GetComponent<TrackDataView>()!;
            entry.SetUp(track, SelectTrack);
            m_trackPreviewEntries.Add(entry);
            if (track == m_choice.Track)
            {
                entry.OnSelect();
            }
        }
        m_kind.Setup(m_choice);
    }

    /// <summary>The last tab leads into the race, and shows who takes part.</summary>
    private void OnTabSelected(int index)
    {
        m_raceNow.SetActive(index != (int)TabTitle.Overview);
        m_nextLabel.Identifier = StringTable.GetStringID(index == (int)TabTitle.Overview ? "BUTTON_START_RACE" : "BUTTON_NEXT");
        if (index == (int)TabTitle.Overview)
        {
            ShowTeams();
        }
    }

    /// <summary>Whom and what the player takes along, and against whom.</summary>
    private void ShowTeams()
    {
        m_playerTeam.Refresh(new ViewCharacterLoadoutParameters(CharactersManager.Instance!.GetCachedCharacterSlots(CharactersManager.PlayerLoadout)));
        m_rivalTeam.Refresh(new ViewCharacterLoadoutParameters(CharactersManager.Instance.GetCachedCharacterSlots(CharactersManager.PracticeRivalLoadout)));
        m_playerPowerUps.Refresh(new ViewGlimletLoadoutParameters(GlimletManager.Instance!.GetCachedGlimletSlots(GlimletManager.PlayerLoadout)));
        m_rivalPowerUps.Refresh(new ViewGlimletLoadoutParameters(GlimletManager.Instance.GetCachedGlimletSlots(GlimletManager.PracticeRivalLoadout)));
    }

    private void SelectTrack(TrackDataView selected, TrackDefinition track)
    {
        foreach (TrackDataView entry in m_trackPreviewEntries.Where(entry => entry != selected))
        {
            entry.OnDeselect();
        }
        m_choice.Track = track;
        m_trackSummaryView.SetUp(track, null);
    }

    private void ModifyLapCount(int delta)
    {
        int laps = m_choice.Laps + delta;
        if (laps >= m_lapsMin && laps <= m_lapsMaxInPractice)
        {
            SelectLaps(laps);
        }
    }

    private void SelectLaps(int laps)
    {
        m_choice.Laps = laps;
        m_lapCount.Content = laps.ToString(CultureInfo.CurrentCulture);
    }
}
