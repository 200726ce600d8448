using System.Reflection;
using Corvane.Data;
using Corvane.Screens.App;
using Corvane.Screens.Garage;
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

    /// <summary>The login comes behind the player, who is at home already.</summary>
    [Fact]
    public void A_kart_stands_at_home_also_if_new_definitions_come_while_it_loads()
    {
        m_game.Frames(60);
        CarPartPreviewLoader loader = Scenes.FindComponent<CarPartPreviewLoader>()!;
        loader.Unload();
        typeof(CarPartPreviewLoader).GetField("m_loadBatchDelayThreshold", BindingFlags.NonPublic | BindingFlags.Instance)!.SetValue(loader, 0f);
        loader.SetUp(Characters.Borlan, null);
        Assert.True(loader.IsLoading);
        for (int frame = 0; loader.IsLoading && frame < 600; frame++)
        {
            GameDefinitionsLoader.Load(DataManager.GameDefinitions!);
            m_game.Frames(1);
        }
        Assert.NotNull(loader.LoadedData.CarPartTemplateLookup);
    }
}
