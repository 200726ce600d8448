using System.Diagnostics;
using Corvane.Race.Simulation;
using Tarvo.Enums;

namespace Corvane.Tests;

/// <summary>Somebody else races the player, in a game of their own.</summary>
public sealed class TwoPeopleTests : ServerRace
{
    /// <summary>Team-mates do not wait for their own player as long as the rival races on. Once that one has gone, a row of the order is a computer driver's.</summary>
    [Fact]
    public void Each_player_has_company_and_learns_that_the_other_one_has_left()
    {
        using Process rival = NetworkRaceTests.Begin(Server.Races.Url, "1");
        try
        {
            rival.BeginOutputReadLine();
            StartRace(countdown: 500, patience: 60000);
            Run(() => RaceRunner.Session.IsRunning);
            Character player = RaceRunner.Racers.Player!, mate = RaceRunner.Racers.Characters.First(racer => racer.SessionPlayer!.IsFriendlySupportive);
            Race(() => Lead() > 100 && mate.Params.SpeedRubberbanding > -0.05f);           // it would hold back by 0.12

            rival.Kill();
            int computers = Robots();
            Race(() => Robots() == computers + 1);

            float Lead()
            {
                player.Params.SetSpeed(5, CharacterParameters.SpeedOverrideType.Default, 1);
                RaceWorldInformation road = RaceWorldInformation.Instance!;
                return road.GetCharacterDistanceFromEnd(player.CharacterSessionIndex) - road.GetCharacterDistanceFromEnd(mate.CharacterSessionIndex);
            }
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
