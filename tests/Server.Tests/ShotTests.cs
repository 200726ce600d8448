using RaceServerAPI;
using Server.Races;
using Tarvo.Enums;

namespace Server.Tests;

/// <summary>Which shots the referee lets through.</summary>
public sealed class ShotTests : VisitedServer
{
    private const int Player = 0, Leader = 1;

    /// <summary>The shots that anybody has without a box.</summary>
    private const int Unexplained = 4;

    private const PowerupServerMapping Blast = PowerupServerMapping.BoostGrimbotBlast, Mine = PowerupServerMapping.ProjectileMine, Rocket = PowerupServerMapping.ProjectileRocket;

    /// <summary>Twenty shots that say that the event fires them. Who says so falsely has no more than without saying it.</summary>
    [Theory]
    [InlineData(GameplayModifier.GrimbotBlast, Player, Blast, 1, 10_000, 20)]
    [InlineData(GameplayModifier.SlipstreamMayhem, Leader, Mine, 1, 18_000, 20)]
    [InlineData(GameplayModifier.SpeedGates, Player, Blast, 1, 18_000, Unexplained)]
    [InlineData(GameplayModifier.GrimbotBlast, Player, Rocket, 1, 18_000, Unexplained)]
    [InlineData(GameplayModifier.SlipstreamMayhem, Player, Mine, 1, 18_000, Unexplained)]
    [InlineData(GameplayModifier.SlipstreamMayhem, Leader, Mine, 3, 18_000, Unexplained)]
    [InlineData(GameplayModifier.GrimbotBlast, Player, Blast, 1, 100, 3 + Unexplained)]
    [InlineData(GameplayModifier.SlipstreamMayhem, Leader, Mine, 1, 900, 3 + Unexplained)]
    public void An_event_fires_as_often_as_it_can_and_nothing_but_its_own(GameplayModifier kind, int racer, PowerupServerMapping powerUp, int count, int interval, int passed)
    {
        Referee referee = MakeReferee(kind);
        Assert.Equal(passed, Enumerable.Range(0, 20).Count(shot => Fire(referee, racer, powerUp, isForced: true, shot * interval, count)));
    }

    [Fact]
    public void Blasts_cost_no_box_and_none_of_three_rockets()
    {
        Referee referee = MakeReferee(GameplayModifier.GrimbotBlast);
        int CountRockets() => Enumerable.Range(0, 20).Count(_ => Fire(referee, Player, Rocket, isForced: false));
        Assert.Equal(Unexplained, CountRockets());
        Assert.All(new int[2], _ => Assert.True(Fire(referee, Player, Blast, isForced: true)));
        Assert.All(new int[3], _ => referee.Judge(new PlayerAction { ActionType = ActionType.PowerupCollect, IntParams = [0, -1] }, 0));
        Assert.True(Fire(referee, Player, Blast, isForced: true));
        Assert.Equal(3, referee.Holdings.Players![Player]!.SpawnNumber);
        Assert.Equal(3 * 3, CountRockets());
    }

    /// <summary>The page of a power-up promises both chances. They do not take from each other.</summary>
    [Fact]
    public void Boxes_hold_two_or_three_as_often_as_the_power_up_promises()
    {
        var player = new PlayerInformation { PlayerPowerups = [new() { Type = Rocket, ChanceDouble = 0.5f, ChanceTriple = 0.5f }] };
        var referee = new Referee(m_server.Game.Definitions, m_server.Chance, [player], []);
        Assert.All(Enumerable.Range(1, 50), minute =>
        {
            referee.Judge(new PlayerAction { ActionType = ActionType.PowerupCollect, IntParams = [0, -1] }, minute * 60_000);
            Assert.InRange(referee.Holdings.Players![Player]!.SpawnNumber, 2, 3);
        });
    }

    private static bool Fire(Referee referee, int racer, PowerupServerMapping powerUp, bool isForced, long now = 0, int count = 1) =>
        referee.Judge(new PlayerAction { PlayerIndex = racer, ActionType = ActionType.PowerupProjectileFire, IntParams = [(int)powerUp, count], BoolParams = [false, isForced] }, now);

    /// <summary>The player's rockets always come as three.</summary>
    private Referee MakeReferee(GameplayModifier kind)
    {
        var player = new PlayerInformation { PlayerPowerups = [new() { Type = Rocket, ChanceTriple = 1 }] };
        return new Referee(m_server.Game.Definitions, m_server.Chance, [player, Racers.FindLeader(m_server.Game, [kind]) ?? new PlayerInformation()], [kind]);
    }
}
