using Corvane.Meta.Tutorial;
using Corvane.Screens.Flow;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Tests;

/// <summary>Where home leads a new player who is about to meet others.</summary>
public sealed class FirstHomeTests : IDisposable
{
    private readonly OnlineGame m_game = OnlineGame.LogIn();

    public void Dispose() => m_game.Dispose();

    [Theory]
    [InlineData(false, MenuPageIdentifier.home_page)]
    [InlineData(true, MenuPageIdentifier.lobby_setup)]
    public void Only_who_has_driven_the_first_race_is_shown_where_one_practises(bool hasDriven, MenuPageIdentifier expected)
    {
        Assert.True(m_game.RunUntil(() => IsOn(MenuPageIdentifier.home_page)));
        if (hasDriven)
        {
            FTUEManager.Instance!.TrySetCompletePhase(FTUEPhase.FirstRace, forceSkip: true, null);
            Assert.True(m_game.RunUntil(() => FTUEManager.Instance.IsPhaseComplete(FTUEPhase.FirstRace)));
        }
        MenuSystem.Instance.MoveToPage(MenuPageIdentifier.settings);
        Assert.True(m_game.RunUntil(() => IsOn(MenuPageIdentifier.settings)));
        AppFlow.Instance!.SkipsFirstRun = false;
        MenuSystem.Instance.CurrentPage!.Close();
        m_game.Frames(300);
        Assert.True(IsOn(expected));
    }

    private static bool IsOn(MenuPageIdentifier page) => MenuSystem.Instance is { IsTransitioning: false } menus && menus.CurrentPageID == (int)page;
}
