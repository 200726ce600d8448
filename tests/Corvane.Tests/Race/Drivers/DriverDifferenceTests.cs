using Corvane.Data.Drivers;
using Corvane.Meta.Roster;
using Corvane.Race.Net;
using Corvane.Race.Simulation;
using Corvane.Race.Track;
using Corvane.Screens.Garage;
using Tarvo.Enums;

namespace Corvane.Tests;

/// <summary>What the garage's figures promise of drivers, their races keep.</summary>
public sealed class DriverDifferenceTests : IDisposable
{
    private const float Step = 1 / 60f;

    private readonly RaceRunner m_race = new();

    public void Dispose() => m_race.Dispose();

    [Theory]
    [InlineData(Characters.Zephro, Characters.Gruntar, Characters.Lirra, 30, 20, 20)]
    [InlineData(Characters.Zephro, Characters.Flimmo, Characters.Lirra, 30, 21, 22)]
    [InlineData(Characters.Zephro, Characters.Flimmo, Characters.Pimblet, 30, 21, 22)]
    [InlineData(Characters.Zephro, Characters.Gruntar, Characters.Borlan, 30, 20, 20)]
    [InlineData(Characters.Pimblet, Characters.Gruntar, Characters.Lirra, 30, 25, 20)]
    [InlineData(Characters.Borlan, Characters.Zephro, Characters.Lirra, 22, 20, 20)]
    public void Weight_softens_an_obstacle_and_a_friend_in_the_team_brings_a_little(Characters driver, Characters second, Characters third, float loss, float regained, int rings)
    {
        m_race.Start(player: true, drivers: [driver, second, third]);
        Assert.True(m_race.RunUntil(() => RaceRunner.Session.GameState == Session.GameStateType.Starting, 20));
        CharacterParameters handling = RaceRunner.Racers.Player!.Params;
        float before = SpeedAfter(handling, 5);
        handling.TriggerHit(ObstacleCollision.Density.Medium);
        Assert.Equal(before - loss + (regained * 0.75f), SpeedAfter(handling, 0.75f), 0.1f);
        Assert.Equal(rings, RaceRunner.Session.CurrentRunData.RingCapacity);
    }

    [Fact]
    public void Each_driver_is_shown_the_same_gain_for_a_friend()
    {
        foreach (CharacterDefinition driver in CharacterDefinition.GetAll())
        {
            Assert.Equal([(0, 2), (0, 2), (1, 0)], TuneUpCardView.Kinds.Select(new SynergyStatModifier(driver, CharactersManager.SynergyLevel.Partial).GetStatValues));
        }
    }

    private static float SpeedAfter(CharacterParameters handling, float seconds)
    {
        for (int i = (int)MathF.Round(seconds / Step); i > 0; i--)
        {
            handling.Update(Step);
        }
        return handling.TrackSpeed;
    }
}
