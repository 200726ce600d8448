using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Tests;

/// <summary>In which order pages come, whatever is asked for meanwhile.</summary>
public sealed class PageStackTests : IDisposable
{
    private readonly InputRig m_game = new(menus: true);
    private readonly List<string> m_opened = [];

    public PageStackTests()
    {
        MenuSystem.Instance.OnGUIPageOpened += page => m_opened.Add(page.Identifier);
        DialogSystem.Instance.OnGUIPageOpened += page => m_opened.Add(page.Identifier);
    }

    public void Dispose() => m_game.Dispose();

    [Fact]
    public void Dialogs_that_wait_come_in_their_turn()
    {
        DialogSystem dialogs = DialogSystem.Instance;
        dialogs.ShowPage(DialogPageIdentifier.end_run);
        dialogs.EnqueuePage(DialogPageIdentifier.legal);
        dialogs.EnqueuePage(DialogPageIdentifier.age_gate);
        dialogs.EnqueuePageAfterCurrent(DialogPageIdentifier.opt_out);
        while (!dialogs.Empty)
        {
            m_game.Frames(40);
            dialogs.CurrentPage!.Close();
            m_game.Frames(20);
        }
        Assert.Equal(["end_run", "opt_out", "legal", "age_gate"], m_opened);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void All_pages_but_one_go_also_while_the_last_one_still_comes_or_goes(bool inTheMiddle)
    {
        MenuSystem menus = MenuSystem.Instance;
        menus.MoveToPage(MenuPageIdentifier.settings);
        m_game.Frames(60);
        menus.MoveToPage(MenuPageIdentifier.lobby_setup);
        m_game.Frames(inTheMiddle ? 2 : 60);
        menus.CloseAllPagesExcept((int)MenuPageIdentifier.home_page);
        m_game.Frames(90);
        Assert.Equal(("home_page", 1, true), (menus.CurrentPage?.Identifier, menus.PageCount, menus.IsOpen));
        Assert.Null(Scenes.Find("s_menu_lobby_setup"));
    }

    [Fact]
    public void A_page_that_went_when_the_stack_froze_is_followed_once_it_thaws()
    {
        MenuSystem menus = MenuSystem.Instance;
        menus.MoveToPage(MenuPageIdentifier.settings);
        m_game.Frames(2);
        menus.FreezeSystem();
        menus.MoveToPage(MenuPageIdentifier.lobby_setup);
        m_game.Frames(60);
        Assert.Empty(m_opened);
        menus.UnfreezeSystem();
        m_game.Frames(60);
        Assert.Equal(["settings"], m_opened);
    }

    [Fact]
    public void Nobody_is_led_away_for_a_page_that_does_not_exist()
    {
        MenuSystem.Instance.MoveToPage(MenuPageIdentifier.player_stat, replaceCurrent: true);
        m_game.Frames(60);
        Assert.Equal(("home_page", true), (MenuSystem.Instance.CurrentPage?.Identifier, MenuSystem.Instance.IsOpen));
    }
}
