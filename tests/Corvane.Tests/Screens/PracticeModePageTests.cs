using Corvane.Race.Net;
using Corvane.Screens.Lobby;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Tests;

/// <summary>The practice page of a window that is taller than wide.</summary>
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

    private PracticeModePage Open()
    {
        MenuSystem.Instance.MoveToPage(MenuPageIdentifier.lobby_setup);
        m_game.Frames(120);
        return Scenes.FindComponent<PracticeModePage>()!;
    }
}
