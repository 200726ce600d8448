using Corvane.Data.Courses;
using Corvane.Race.Net;
using Corvane.Screens.Lobby;
using Corvane.Screens.Race;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Tests;

/// <summary>The practice page, above all that of a window that is taller than wide, and time trials without a server.</summary>
public sealed class PracticeModePageTests : IDisposable
{
    private readonly InputRig m_game = new(menus: true);

    public void Dispose()
    {
        Screen.SetSize(1280, 720);
        m_game.Dispose();
    }

    [Fact]
    public void It_stays_when_the_window_changes_and_its_teams_race()
    {
        Screen.SetSize(1280, 1440);
        PracticeModePage page = Open();
        Assert.True(page.PagePopulated);
        Screen.SetSize(1280, 720);
        m_game.Frames(10);
        Assert.True(page.PagePopulated);
        page.SetCharacterLoadout(CharacterLoadout.Loadout3, isOpponent: false);
        page.OnPractice();
        for (int i = 0; i < 2000 && SessionManager.CurrentSession?.LocalPlayer is null; i++)
        {
            m_game.Frames(1);
        }
        Assert.Equal(Characters.Lirra, SessionManager.CurrentSession!.LocalPlayer!.CharacterId);
    }

    [Fact]
    public void A_wide_window_has_the_usual_parts() => Assert.False(Open().PagePopulated);

    [Fact]
    public void Next_leads_from_the_power_ups_to_the_rivals()
    {
        Open();
        TabView tabs = Scenes.FindComponent<LobbyFlow>()!.GetComponentInChildren<TabView>()!;
        tabs.Select((int)LobbyFlow.TabTitle.Powerups);
        Scenes.FindComponent<LobbyFlow>()!.Action_LobbyNext();
        Assert.Equal((int)LobbyFlow.TabTitle.RivalTeam, tabs.Selected);
    }

    [Fact]
    public void Without_a_server_the_time_trial_is_driven_on_the_course_that_the_player_turns_to()
    {
        MenuSystem.Instance.MoveToPage(MenuPageIdentifier.time_trial_page);
        m_game.Frames(120);
        TimeTrialPage page = Scenes.FindComponent<TimeTrialPage>()!;
        page.Action_SelectTrack(-1);
        page.Action_OnRaceButtonPressed();
        m_game.Frames(2);
        Session race = SessionManager.CurrentSession!;
        Assert.Equal((TrackManager.OnOffer.Last().SceneName, RaceMode.TimeTrial1P), (race.Track!.SceneName, race.RaceMode));
        Assert.Equal(MenuPageIdentifier.time_trial_page, TrackUnloaderOverlay.GetPageToOpenOnRaceClosed(race.RaceType, race.RaceMode));
    }

    private PracticeModePage Open()
    {
        MenuSystem.Instance.MoveToPage(MenuPageIdentifier.lobby_setup);
        m_game.Frames(120);
        return Scenes.FindComponent<PracticeModePage>()!;
    }
}
