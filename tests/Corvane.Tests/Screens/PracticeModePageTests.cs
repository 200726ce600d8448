using Corvane.Race.Net;
using Corvane.Screens.Garage;
using Corvane.Screens.Lobby;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Tests;

/// <summary>The practice page, above all that of a window that is taller than wide.</summary>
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

    [Theory]
    [InlineData(720, 1280)]
    [InlineData(1280, 720)]
    public void A_time_trial_shows_one_driver_and_no_rivals_until_another_kind_is_chosen(int width, int height)
    {
        Screen.SetSize(width, height);
        Open();
        LobbyFlow flow = Scenes.FindComponent<LobbyFlow>()!;
        ViewPrivateLobbyRace race = flow.GetComponentInChildren<ViewPrivateLobbyRace>()!;
        flow.Action_OnSelectRivalTeamTab();
        race.Action_UpdateMode();
        m_game.Frames(2);
        Assert.Equal([1], ShownTeams());

        race.Action_UpdateMode();
        m_game.Frames(2);
        Assert.Equal([3, 3], ShownTeams());

        int[] ShownTeams()
        {
            List<ViewCharacterLoadout> teams = [];
            flow.GetComponentsInChildren(includeInactive: false, teams);
            return [.. teams.Select(team => team.Slots.Count(slot => slot.IsActiveAndEnabled))];
        }
    }

    [Theory]
    [InlineData(false, 3)]
    [InlineData(true, 4)]
    public void Next_leads_from_the_power_ups_to_the_rivals_or_against_the_clock_to_the_overview(bool isTimeTrial, int tab)
    {
        Open();
        LobbyFlow flow = Scenes.FindComponent<LobbyFlow>()!;
        if (isTimeTrial)
        {
            flow.GetComponentInChildren<ViewPrivateLobbyRace>()!.Action_UpdateMode();
        }
        TabView tabs = flow.GetComponentInChildren<TabView>()!;
        tabs.Select(2);
        flow.Action_LobbyNext();
        Assert.Equal(tab, tabs.Selected);
    }

    private PracticeModePage Open()
    {
        MenuSystem.Instance.MoveToPage(MenuPageIdentifier.lobby_setup);
        m_game.Frames(120);
        return Scenes.FindComponent<PracticeModePage>()!;
    }
}
