using System.Globalization;
using Corvane.Data;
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
    private static int s_selectedTrackIndex;
    private static int s_selectedLaps = 3;

    private readonly int m_lapsMin = 1;
    private readonly int m_lapsMaxInPractice = 99;
    private readonly TabView m_tabs = null!;
    private readonly TrackDataView m_trackSummaryView = null!;
    private readonly Transform m_trackPreviewContainer = null!;
    private readonly string m_trackPreviewTemplate = "track_card";
    private readonly Text m_lapCount = null!;
    private readonly TeamSetup m_playerLoadoutSetupView = null!;
    private readonly TeamSetup m_rivalLoadoutSetupView = null!;
    private readonly PowerupSetup m_powerupSetup = null!;
    private readonly ViewCharacterState[] m_overviewCards = [];
    private readonly LocalisedUIString m_nextLabel = null!;
    private readonly SceneObject m_raceNow = null!;
    private readonly List<TrackDataView> m_trackPreviewEntries = [];

    private enum TabTitle { Track, Team, Powerups, RivalTeam, Overview }

    private static TrackDefinition SelectedTrack => TrackManager.OnOffer.ElementAt(s_selectedTrackIndex);

    public override void OnShow(GuiPageParameters? parameters)
    {
        base.OnShow(parameters);
        if (m_trackPreviewEntries.Count == 0)
        {
            InitialiseOptions();
        }
        SelectLaps(s_selectedLaps);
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
    public void Action_ToggleReady() => StartPracticeRace();

    public void Action_LeaveLobby() => ParentPage.Close();

    private void InitialiseOptions()
    {
        SceneObject template = Engine.Resources.Load<SceneObject>(m_trackPreviewTemplate)!;
        foreach (TrackDefinition track in TrackManager.OnOffer)
        {
            TrackDataView entry = Instantiate(template, m_trackPreviewContainer).GetComponent<TrackDataView>()!;
            entry.SetUp(track, (view, _) => SelectTrack(m_trackPreviewEntries.IndexOf(view)));
            m_trackPreviewEntries.Add(entry);
        }
        m_trackPreviewEntries[s_selectedTrackIndex].OnSelect();
        m_playerLoadoutSetupView.Setup(CharactersManager.PlayerLoadout);
        m_rivalLoadoutSetupView.Setup(CharactersManager.PracticeRivalLoadout);
        m_powerupSetup.Setup(GlimletManager.PlayerLoadout);
    }

    /// <summary>The last tab leads into the race, and shows who takes part.</summary>
    private void OnTabSelected(int index)
    {
        m_raceNow.SetActive(index != (int)TabTitle.Overview);
        m_nextLabel.Identifier = StringTable.GetStringID(index == (int)TabTitle.Overview ? "BUTTON_START_RACE" : "BUTTON_NEXT");
        CharactersManager roster = CharactersManager.Instance!;
        int card = 0;
        foreach (CharactersManager.CachedCharacterSlot slot in roster.GetCachedCharacterSlots(CharactersManager.PlayerLoadout).Concat(roster.GetCachedCharacterSlots(CharactersManager.PracticeRivalLoadout)))
        {
            m_overviewCards[card].Refresh(new ViewCharacterDefinitionParameters(slot.Character));
            m_overviewCards[card++].Button.Interactable = false;
        }
    }

    private void SelectTrack(int index)
    {
        for (int i = 0; i < m_trackPreviewEntries.Count; i++)
        {
            if (i != index)
            {
                m_trackPreviewEntries[i].OnDeselect();
            }
        }
        s_selectedTrackIndex = index;
        m_trackSummaryView.SetUp(SelectedTrack, null);
    }

    private void ModifyLapCount(int delta)
    {
        int laps = s_selectedLaps + delta;
        if (laps >= m_lapsMin && laps <= m_lapsMaxInPractice)
        {
            SelectLaps(laps);
        }
    }

    private void SelectLaps(int laps)
    {
        s_selectedLaps = laps;
        m_lapCount.Content = laps.ToString(CultureInfo.CurrentCulture);
    }

    private static void StartPracticeRace()
    {
        TrackDefinition track = SelectedTrack.Clone();
        track.LapCount = s_selectedLaps;
        PracticeRace.Start(track, RaceKindSetup.Mode, RaceKindSetup.Modifiers);
    }
}
