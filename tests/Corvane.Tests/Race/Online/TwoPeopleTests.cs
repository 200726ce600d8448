using System.Diagnostics;

namespace Corvane.Tests;

/// <summary>Somebody else races the player, in a game of their own.</summary>
public sealed class TwoPeopleTests : ServerRace
{
    /// <summary>Once the rival has gone, a row of the order is a computer driver's.</summary>
    [Fact]
    public void A_player_learns_that_the_other_one_has_left()
    {
        using Process rival = NetworkRaceTests.Begin(Server.Races.Url, "1");
        try
        {
            rival.BeginOutputReadLine();
            StartRace(countdown: 500, patience: 60000);
            Run(() => RaceRunner.Session.IsRunning);
            rival.Kill();
            int computers = Robots();
            Race(() => Robots() == computers + 1);
        }
        finally
        {
            rival.Kill();
        }
        StopServer();
    }

    /// <summary>Races in real time, as the rival does, until something is the case.</summary>
    private static void Race(Func<bool> condition)
    {
        var clock = Stopwatch.StartNew();
        for (double time = 0; !condition(); Thread.Sleep(10))
        {
            Assert.True(time < 120, "it never comes to that");
            double elapsed = clock.Elapsed.TotalSeconds - time;
            time += elapsed;
            GameHost.Current!.RunFrame(elapsed);
        }
    }

    private static int Robots()
    {
        List<Image> pictures = [];
        Scenes.FindComponents(includeInactive: false, pictures);
        return pictures.Count(picture => picture.Sprite?.Name == "icon_robot");
    }
}
