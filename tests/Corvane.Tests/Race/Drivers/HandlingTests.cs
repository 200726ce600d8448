using Corvane.Race.Net;
using Corvane.Race.Simulation;
using Corvane.Race.Track;
using Tarvo.Enums;

namespace Corvane.Tests;

/// <summary>Worked figures of a racer with 50 m/s of its own, 28 m/s² at the start and 20 m/s² later on.</summary>
public sealed class HandlingTests : IDisposable
{
    private const float Step = 1 / 60f;

    private readonly RaceRunner m_race = new();

    public HandlingTests()
    {
        m_race.Start(player: true, drivers: [Characters.Zephro, Characters.Gruntar, Characters.Lirra], league: Tiers.Tier2);      // none of them gains by another
        Assert.True(m_race.RunUntil(() => RaceRunner.Session.GameState == Session.GameStateType.Starting, 20));
    }

    /// <summary>What happens to a racer at its own speed, and how fast it is after so many seconds.</summary>
    public static TheoryData<string, Action<CharacterParameters>, float, float> Figures => new()
    {
        { "nothing", _ => { }, 1, 50 },
        { "a boost rises as the racer did at the start", handling => handling.TriggerSpeedBoost(15, 2), 0.5f, 64 },
        { "and no further than it adds", handling => handling.TriggerSpeedBoost(15, 2), 1, 65 },
        { "after its end it fades", handling => handling.TriggerSpeedBoost(15, 1), 1.25f, 60 },
        { "a smaller one keeps the larger going", handling => { handling.TriggerSpeedBoost(15, 0.5f); handling.TriggerSpeedBoost(5, 2); }, 1.5f, 65 },
        { "no boost beats the cap", handling => handling.TriggerSpeedBoost(60, 5), 4, 90 },
        { "a hit costs speed", handling => handling.TriggerHit(ObstacleCollision.Density.Medium), Step, 20 + (20 * Step) },
        { "which comes back", handling => handling.TriggerHit(ObstacleCollision.Density.Medium), 1, 40 },
        { "and ends a boost", handling => { handling.TriggerSpeedBoost(15, 5); handling.TriggerHit(ObstacleCollision.Density.Small); }, 3, 50 },
        { "an explosion holds the racer back", handling => handling.OnDamageExplosive(8, 1), 0.9f, 8 },
        { "for its time", handling => handling.OnDamageExplosive(8, 1), 2, 28 },
        { "a slipstream lasts one frame", handling => handling.TriggerSlipstream(), 1, 50 },
        { "a long drift gives a boost", handling => Steer(handling, 2), 0.8f, 58.4f },
        { "a shorter one gives none", handling => Steer(handling, 0.8f), 0.7f, 50 },
        { "nor does one that ends at the edge", handling => { Steer(handling, 2, release: false); handling.TriggerGrinding(0, TrackConstants.Direction.Left); Steer(handling, 0); }, 0.7f, 50 },
        { "the edge costs speed by the speed across it", handling => handling.TriggerGrinding(10, TrackConstants.Direction.Left), Step, 50 - (120 * 10 * Step) + (20 * Step) },
        { "and all of it in the end", handling => { handling.TriggerGrinding(30, TrackConstants.Direction.Left); handling.TriggerGrinding(30, TrackConstants.Direction.Left); }, Step, 20 * Step },
        { "it never drives on a racer that was just hit", handling => { handling.TriggerHit(ObstacleCollision.Density.Medium); handling.TriggerGrinding(0.1f, TrackConstants.Direction.Left); }, Step, 20 + (20 * Step) },
        { "a ghost cannot be hit", handling => { handling.GhostPowerupActive = true; handling.TriggerHit(ObstacleCollision.Density.Large); }, Step, 50 },
    };

    public void Dispose() => m_race.Dispose();

    [Theory]
    [MemberData(nameof(Figures), DisableDiscoveryEnumeration = true)]
    public void Speed_follows_what_happens(string what, Action<CharacterParameters> happens, float seconds, float expected)
    {
        CharacterParameters handling = RaceRunner.Racers.Player!.Params;
        Drive(handling, 1);
        Assert.Equal(28, handling.TrackSpeed, 0.1f);
        Drive(handling, 1);
        happens(handling);
        Drive(handling, seconds);
        Assert.True(Math.Abs(handling.TrackSpeed - expected) < 0.5f, $"{what}: {handling.TrackSpeed}, not {expected}");
    }

    /// <summary>Holds the wheel to the right for so many seconds, and then lets go of it.</summary>
    private static void Steer(CharacterParameters handling, float seconds, bool release = true)
    {
        for (int i = (int)(seconds / Step); i > 0; i--)
        {
            handling.UpdateSteering(1, Step, smoothSteering: true);
        }
        for (int i = release ? 30 : 0; i > 0; i--)
        {
            handling.UpdateSteering(0, Step, smoothSteering: true);
        }
    }

    private static void Drive(CharacterParameters handling, float seconds)
    {
        for (int i = (int)MathF.Round(seconds / Step); i > 0; i--)
        {
            handling.Update(Step);
        }
    }
}
