using Corvane.Meta.Economy;
using Corvane.Race.Net;
using Corvane.Screens.Chests;
using Corvane.Screens.Race;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Tests;

/// <summary>The boxes of a player whose progress a server keeps.</summary>
public sealed class BoxTests : IDisposable
{
    private readonly OnlineGame m_game = OnlineGame.LogIn();

    public void Dispose() => m_game.Dispose();

    [Fact]
    public void What_a_race_has_brought_is_still_told_after_its_box_was_opened()
    {
        var reward = new RaceRewardPageParameters
        {
            Character = Characters.Zephro,
            Position = 0,
            Rings = 14,
            Before = new PlayerProgress(20, 100, 1, 0),
            After = new PlayerProgress(50, 150, 1, 30),
            VictoryChestSlot = ChestOrigin.VictorySlot0,
            IsRowFull = false,
        };
        MenuSystem.Instance.MoveToPage(MenuPageIdentifier.race_reward, reward);
        Assert.True(m_game.RunUntil(() => reward.FullResultsShown));
        RaceRewardPage page = Scenes.FindComponent<RaceRewardPage>()!;
        string box = page.ChestString;
        Assert.NotEmpty(box);

        List<ViewChestSlot> places = [];
        page.GetComponentsInChildren(includeInactive: false, places);
        places.Find(place => place.ChestSlotToTrack == ChestOrigin.VictorySlot0)!.OnChestSlotClicked();
        Assert.True(m_game.RunUntil(() => ChestsManager.GetChest(ChestOrigin.VictorySlot0) is null));
        Assert.True(m_game.RunUntil(() =>
        {
            Scenes.FindComponent<OpenContainerSubPage>()?.OnBack();
            return page.IsActiveAndEnabled && MenuSystem.Instance.CurrentState == PageStackSystem<MenuPage>.State.Open;
        }));
        Assert.Equal((box, "+30"), (page.ChestString.Value, page.TrophyChange.Value));
    }
}
