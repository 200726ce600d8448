using Corvane.Data;
using Corvane.Meta.Adverts;
using Quillon;
using Tarvo.Enums;

namespace Corvane.Tests;

public sealed class AdvertTests
{
    private readonly Player m_player = new();

    [Fact]
    public void An_advert_comes_as_often_as_the_data_allow_and_every_caller_gets_one_answer()
    {
        using var rig = new InputRig();
        ClientDataApi.AdvertsDefinition place = DataManager.GameDefinitions!.Adverts!.First(one => one!.Type == AdvertTypes.PostRace)!;
        (place.Enabled, place.GameLoopPeriod, place.DailyLimit) = (true, 1, 2);
        // nobody sees adverts before the first race
        Backend.Player.PlayerStateManager.Instance!.LocalPlayerState.FTUE.IngestUpdate(new StateServerApi.FTUE { CompletedPhases = [30] }, UpdateOperations.Set, reverse: false);
        var adverts = new AdvertManager(m_player);

        Assert.Equal([true, false], Show(adverts, 2));
        adverts.GameLoopComplete();
        Assert.Equal([true], Show(adverts, 1));
        adverts.GameLoopComplete();
        Assert.Equal([false], Show(adverts, 1));                        // enough for today
        Assert.Equal(2, m_player.Shown);

        Assert.Equal([false], Show(new AdvertManager(new QXAdvertising()), 1));
        ProcessManager.UnsubscribeFromAllActions(adverts);
    }

    private static List<bool> Show(AdvertManager adverts, int times)
    {
        List<bool> answers = [];
        for (; times > 0; times--)
        {
            adverts.ShowAdvert(AdvertTypes.PostRace, answers.Add);
        }
        return answers;
    }

    /// <summary>Plays any advert at once.</summary>
    private sealed class Player : IAdvertising
    {
        public int Shown { get; private set; }

        public bool IsAvailable(AdvertCategoryTypes category) => true;

        public void Show(AdvertCategoryTypes category, Action<bool, bool> callback)
        {
            Shown++;
            callback(true, true);
        }
    }
}
