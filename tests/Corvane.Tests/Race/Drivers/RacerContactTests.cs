using Corvane.Data;
using Corvane.Meta.Platform;
using Corvane.Race.Net;
using Corvane.Race.Simulation;
using Quillon;
using StateServerApi;
using Tarvo.Enums;

namespace Corvane.Tests;

/// <summary>What racers do at the same place, as the client settings say.</summary>
public sealed class RacerContactTests : IDisposable
{
    private readonly RaceRunner m_race = new();

    public void Dispose()
    {
        DataManager.InitialiseClientSettingsGroups(null);
        m_race.Dispose();
    }

    [Theory]
    [InlineData(RaceCollisionType.SoftCollision, true, true)]
    [InlineData(RaceCollisionType.SSOA, false, true)]
    [InlineData(RaceCollisionType.None, false, false)]
    public void Racers_at_one_place_drive_apart_or_are_shown_apart(RaceCollisionType type, bool driveApart, bool areShownApart)
    {
        SendFromServer(type);
        m_race.Start(player: true);
        Assert.True(m_race.RunUntil(() => RaceRunner.Session.IsRunning, 20));
        m_race.Frames(120);
        (Character player, Character other) = (RaceRunner.Racers.Player!, RaceRunner.Racers.Characters[1]);
        float apart = 0, seenApart = 0;
        for (int i = 0; i < 40; i++)
        {
            m_race.Frames(1);
            if (i < 10 || !driveApart)
            {
                other.SetTransform(player.CurrentPosition + (player.Transform.Right * 0.2f), player.CurrentRotation);
            }
            other.Params.CurrentSpeed = player.CurrentSpeed;
            (apart, seenApart) = (Vector3.Distance(player.CurrentPosition, other.CurrentPosition), Vector3.Distance(player.Transform.Position, other.Transform.Position));
        }
        Assert.Equal((driveApart, areShownApart), (apart > 1.8f, seenApart > 1.8f));
    }

    private static void SendFromServer(RaceCollisionType type)
    {
        var groups = new ClientDataApi.ClientSettingsGroupList
        {
            Groups = [new() { Type = ClientSettingsGroupTypes.Features, Settings = [new() { Type = ClientSettingsTypes.RaceCollisionType, Value = $"{(int)type}" }] }],
        };
        DataManager.InitialiseClientSettingsGroups(groups.encode());
        ProcessManager.RegisterSystem(new ClientSettingsManager(), canReplace: true);
    }
}
