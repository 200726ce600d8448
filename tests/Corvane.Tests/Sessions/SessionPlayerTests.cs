using Corvane.Data;
using Corvane.Data.Courses;
using Corvane.Data.Racing;
using Corvane.Race.Net;
using RaceServerAPI;
using Tarvo.Enums;

namespace Corvane.Tests.Sessions;

/// <summary>What a session makes of the players that the race server announces.</summary>
public sealed class SessionPlayerTests : IDisposable
{
    private readonly RaceRunner m_game = new();

    public void Dispose() => m_game.Dispose();

    [Theory]
    [InlineData(PlayerSetupType.HumanControlled, TeamMemberStatus.Dominant, 0, 0, CharacterRoles.FriendlyDominant, true)]
    [InlineData(PlayerSetupType.NetworkControlled, TeamMemberStatus.Dominant, 1, 7, CharacterRoles.OpponentDominant, true)]
    [InlineData(PlayerSetupType.NetworkControlled, TeamMemberStatus.Dominant, 1, 0, CharacterRoles.OpponentDominant, false)]
    [InlineData(PlayerSetupType.NetworkControlled, TeamMemberStatus.Subservient, 1, 7, CharacterRoles.OpponentSupportive, false)]
    [InlineData(PlayerSetupType.AIControlled, TeamMemberStatus.Subservient, 0, 0, CharacterRoles.FriendlySupportive, false)]
    [InlineData(PlayerSetupType.AIControlled, TeamMemberStatus.Dominant, 1, 0, CharacterRoles.OpponentAIDominant, false)]
    [InlineData(PlayerSetupType.AIControlled, TeamMemberStatus.Neutral, 2, 0, CharacterRoles.NeutralAI, false)]
    public void Players_are_what_they_are_to_the_one_on_this_device(PlayerSetupType setup, TeamMemberStatus status, int team, int account, CharacterRoles expected, bool isHuman)
    {
        Session session = Connect(new PlayerInformation { SetupType = setup, TeamMemberStatus = status, TeamId = team, PlayerId = account });
        Assert.Equal((expected, isHuman), (session.GetPlayer(1)!.Role, session.GetPlayer(1)!.IsHuman));
    }

    [Fact]
    public void Computer_drivers_without_a_name_are_numbered_where_everybody_races_alone()
    {
        Session session = Connect(new PlayerInformation { SetupType = PlayerSetupType.AIControlled, TeamMemberStatus = TeamMemberStatus.Dominant, TeamId = 1, Character = Characters.Kestra }, RaceMode.Solo4P);
        Assert.Equal("CPU2", session.GetPlayer(1)!.Name);
    }

    [Theory]
    [InlineData(10, false, new[] { 0, 2 }, 17)]
    [InlineData(10, true, new[] { 0, 2 }, 34)]
    [InlineData(10, false, new int[0], 1)]
    [InlineData(0, false, new int[0], -9)]
    public void Trophies_count_who_was_beaten(int start, bool won, int[] beaten, int expected)
    {
        var projection = new TrophyProjection { Base = start, PlayersWin = [5, 5, 5, 5], PlayersLose = [-3, -3, -3, -3], Index = 1, CanDoubleTrophyRaceReward = true };
        Session session = Connect(new PlayerInformation { TrophyProjection = projection });
        Assert.Equal(expected, session.GetPlayer(1)!.CalculateTrophyGain(beaten.ToHashSet(), won, out bool doubled));
        Assert.Equal(won, doubled);
    }

    /// <summary>Fields that the server leaves out keep what it said last.</summary>
    [Fact]
    public void Snapshots_complete_each_other()
    {
        SessionPlayer player = Connect(new PlayerInformation()).GetPlayer(1)!;
        List<SnapshotData> seen = [];
        player.UpdatePlayerFromSnapshot += seen.Add;
        RaceDataDefinition.QuantiseSettings quantise = GameDefinitionsLoader.RaceSettings.Quantise;
        player.UpdateCharacter(new PlayerSnapshot { Time = 1, Speed = quantise.Speed.Quantise(42), RibbonOffset = quantise.RibbonOffset.Quantise(2) });
        player.UpdateCharacter(new PlayerSnapshot { Time = 2, Speed = quantise.Speed.Quantise(50) });
        Assert.Equal((2L, 50f, 3f), (seen[1].TimeStamp, MathF.Round(seen[1].Speed, 1), MathF.Round(seen[1].RibbonOffset, 1)));
    }

    [Theory]
    [InlineData(45.05f, 2250, 45)]
    [InlineData(200, 3600, 180)]
    public void Values_travel_in_steps(float value, int steps, float back)
    {
        var angle = new RaceDataDefinition.QuantiseData(-180, 180, 3600);
        Assert.Equal((steps, back), (angle.Quantise(value), angle.Dequantise(steps)));
    }

    /// <summary>The other games of the race do not wait for a slow frame.</summary>
    [Fact]
    public void The_race_clock_goes_on_while_the_game_is_held_up()
    {
        var session = new Session();
        session.Initialise(new TestConnection());
        session.Update();
        long before = session.FixedServerTimeMilliseconds;
        GameHost.Current!.RunFrame(0.1, skipped: 1.9);
        session.Update();
        Assert.Equal(2000, session.FixedServerTimeMilliseconds - before);
    }

    [Fact]
    public void Players_who_go_by_an_account_get_its_name_once_that_is_known()
    {
        SessionPlayer player = Connect(new PlayerInformation()).GetPlayer(1)!;
        Assert.NotEqual("account 7", player.SetNameFromGameCenter("account 7", isLocalPlayer: false));
        player.UpdateNameFromIDKVP([new("account 6", "Ada"), new("account 7", "Bo")]);
        Assert.Equal("Bo", player.Name);
    }

    [Fact]
    public void A_message_in_the_wrong_state_changes_nothing()
    {
        Session session = Connect(new PlayerInformation());
        var failure = Assert.Throws<SessionStateException>(() => session.Dispatcher.TriggerOnGameStateStarting(new GameStateStarting()));
        Assert.Equal("Client tried to start race in a wrong state | Client state = Connected", failure.Message);
        Assert.Equal(Session.GameStateType.Connected, session.GameState);
    }

    /// <summary>Nobody has heard what it said on the broken line, and nobody else can tell it.</summary>
    [Fact]
    public void A_game_that_comes_back_says_again_which_of_the_racers_it_drives_are_home_and_what_they_have_collected()
    {
        var connection = new TestConnection();
        Session session = Connect(new PlayerInformation { SetupType = PlayerSetupType.AIControlled, TeamMemberStatus = TeamMemberStatus.Dominant, TeamId = 1 }, connection: connection);
        session.CurrentRunData.IncreaseRunStat(5, "Collected", "Rings");
        session.PlayerFinished(0, 5000);
        session.PlayerFinished(1, 6000);
        connection.Finishes.Clear();
        connection.Open();
        session.Dispatcher.TriggerOnReconnected(new Reconnected());
        Assert.Equal([(0, 5000, 5), (1, 6000, null)], connection.Finishes.Select(home => (home.PlayerIndex, home.RaceTimeMS, home.Stats?.Single()!.Value)));
    }

    /// <summary>A session of the player on this device and one other.</summary>
    private static Session Connect(PlayerInformation other, RaceMode mode = RaceMode.Team2P, ConnectionBase? connection = null)
    {
        var session = new Session();
        var setup = new LocalSetupData { TrackDefinition = TrackDefinition.GetAll().First(), CharactersTeamA = [], CharactersTeamB = [] };
        session.Initialise(connection ?? new ConnectionLocal(setup, session.Dispatcher));
        session.SetTrackDefinition(new TrackDefinition(setup.TrackDefinition.Record) { LapCount = 1 });
        session.Dispatcher.TriggerOnConnected(new Connected
        {
            PlayerIndexes = [0],
            RaceInformation = new RaceInformation { Type = RaceType.Online, Mode = mode, Laps = 1, Players = [new PlayerInformation { SetupType = PlayerSetupType.HumanControlled, TeamMemberStatus = TeamMemberStatus.Dominant }, other] },
        });
        return session;
    }
}
