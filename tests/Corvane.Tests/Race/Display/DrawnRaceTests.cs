using Corvane.App;
using Corvane.Race.Net;
using Corvane.Screens.Flow;

namespace Corvane.Tests;

/// <summary>A race with its picture, on the course with the most plants. How long frames take is measured by tools/Pictures.</summary>
public sealed class DrawnRaceTests : IDisposable
{
    private const double Frame = 1 / 60.0;

    private readonly GameWindow m_game = new(320, 180, offscreen: true) { IsDrawing = false };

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

    /// <summary>Shots, hits and messages may take memory, but nobody may take some all the time.</summary>
    [Fact]
    public void Plain_frames_take_no_new_memory()
    {
        const int frames = 900, seldom = frames / 6;
        m_game.IsDrawing = true;
        Run(300);
        var takers = new Dictionary<string, int>();
        for (int i = 0; i < frames; i++)
        {
            foreach (string part in Allocations.In(() => Run(1)).Keys)
            {
                takers[part] = takers.GetValueOrDefault(part) + 1;
            }
        }
        Assert.DoesNotContain(takers, taker => taker.Value > seldom);
    }

    private void Run(int frames)
    {
        for (; frames > 0; frames--)
        {
            m_game.Host.RunFrame(Frame);
        }
    }
}
