using Corvane.Screens.App;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Tests;

/// <summary>What the home page shows, and what stays of it elsewhere.</summary>
public sealed class HomeTests : IDisposable
{
    private readonly InputRig m_game = new(menus: true);

    public void Dispose() => m_game.Dispose();

    [Fact]
    public void Coins_and_prisms_are_shown_only_where_a_page_wants_them()
    {
        m_game.Frames(60);
        QXSlideAnimator counters = Scenes.FindComponent<PlayerMainStatsBar>()!.GetComponentInChildren<QXSlideAnimator>()!;
        Assert.Equal(QXSlideAnimator.SlideState.SlidOn, counters.CurrentState);
        Selectable coins = counters.GetComponentInChildren<QXTooltipTrigger>()!;
        Assert.True(coins.IsInteractable);

        MenuSystem.Instance.MoveToPage(MenuPageIdentifier.settings);
        m_game.Frames(120);
        Assert.Equal((false, QXSlideAnimator.SlideState.SlidOff), (PlayerStatsBarActivator.IsWanted, counters.CurrentState));
        Assert.False(coins.IsInteractable);                                 // or Return in a race would explain what a coin is

        MenuSystem.Instance.CurrentPage!.Close();
        m_game.Frames(120);
        Assert.Equal(QXSlideAnimator.SlideState.SlidOn, counters.CurrentState);
    }
}
