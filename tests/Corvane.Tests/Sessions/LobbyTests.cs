using Corvane.Race.Net;

namespace Corvane.Tests.Sessions;

/// <summary>What the race server's own lobby hears from a game.</summary>
public sealed class LobbyTests : IDisposable
{
    private readonly RaceRunner m_game = new();

    public void Dispose() => m_game.Dispose();

    [Fact]
    public void Whoever_opens_a_room_names_its_course_and_says_that_there_are_no_cards()
    {
        var connection = new TestConnection();
        new Lobby(Lobby.LobbyType.CreateLobby) { CreateRoomTrack = "dunmere" }.Start(connection);
        connection.ReportOpen();
        Assert.Equal(("dunmere", 0), (connection.Room?.Track, connection.Room?.Player?.PlayerPowerups?.Length));
    }
}
