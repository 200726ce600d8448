using Corvane.App;
using Corvane.Race.Net;
using Corvane.Race.PowerUps;
using Corvane.Race.Simulation;
using Corvane.Screens.Flow;
using Tarvo.Enums;

namespace Corvane.Tests;

/// <summary>A race with its picture, on the course with the most plants. How long frames take is measured by tools/Pictures.</summary>
public sealed class DrawnRaceTests : IDisposable
{
    private const double Frame = 1 / 60.0;

    private readonly GameWindow m_game = new(64, 36, offscreen: true) { IsDrawing = false };

    public DrawnRaceTests()
    {
        Game.Load(menus: false);
        Rng.Shared.Seed(1);
        PracticeRace.Start("glissade_track_Medium_exported");
        for (int i = 0; i < 3000 && SessionManager.CurrentSession is not { IsRunning: true }; i++)
        {
            m_game.Host.RunFrame(Frame);
        }
        Run(120);
    }

    public void Dispose() => m_game.Dispose();

    /// <summary>A card that is computed draws so many in time, and the way to them is the way to sixty frames a second.</summary>
    [Fact]
    public void A_lap_shows_at_most_sixty_thousand_triangles_on_average()
    {
        const int pictures = 80;
        long triangles = 0;
        for (int i = 0; i < pictures; i++)
        {
            Run(30);
            m_game.IsDrawing = true;
            Run(1);
            m_game.IsDrawing = false;
            triangles += m_game.DrawnTriangles;
        }
        Assert.InRange(triangles / pictures, 20_000, 60_000);
    }

    /// <summary>
    /// What is shown for the first time may take memory, but nothing that comes again and again, or the collector stops the race now and then. All
    /// power-ups are fired meanwhile.
    /// </summary>
    [Fact]
    public void Frames_take_new_memory_only_for_rare_events()
    {
        const int warmUp = 1500, frames = 1800, rare = frames / 30, rareForOne = frames / 100;
        m_game.IsDrawing = true;
        CountTakers(warmUp);
        (int taking, Dictionary<string, int> takers) = (frames, []);
        for (int i = 0; i < 3 && !IsRare(); i++)                                // methods take some until they are compiled for speed, which a busy machine does late
        {
            (taking, takers) = CountTakers(frames);
        }
        Assert.True(IsRare(), $"{taking} of {frames} frames:\n{string.Join('\n', takers.OrderByDescending(taker => taker.Value).Select(taker => $"{taker.Value} {taker.Key}"))}");

        bool IsRare() => taking <= rare && takers.Values.All(times => times <= rareForOne);
    }

    /// <summary>Drives so many frames, and tells how many of them took memory, and how often each part did.</summary>
    private (int Taking, Dictionary<string, int> Takers) CountTakers(int frames)
    {
        const int betweenShots = 60;
        Glimlet[] powerUps = Enum.GetValues<Glimlet>();
        var takers = new Dictionary<string, int>();
        int taking = 0;
        for (int i = 0; i < frames; i++)
        {
            if (i % betweenShots == 0)
            {
                Fire(RaceRunner.Racers.Characters[i / betweenShots % 6], powerUps[i / betweenShots % powerUps.Length]);
            }
            IReadOnlyDictionary<string, long> found = Allocations.In(() => Run(1));
            foreach (string part in found.Keys)
            {
                takers[part] = takers.GetValueOrDefault(part) + 1;
            }
            taking += found.Count > 0 ? 1 : 0;
        }
        return (taking, takers);
    }

    private static void Fire(Character racer, Glimlet powerUp)
    {
        racer.ClearPowerup(instant: true, steal: false);
        racer.AssignPowerup(powerUp, 1, instant: true, steal: false);
        WeaponManager.TriggerPowerup(racer);
    }

    private void Run(int frames)
    {
        for (; frames > 0; frames--)
        {
            m_game.Host.RunFrame(Frame);
        }
    }
}
