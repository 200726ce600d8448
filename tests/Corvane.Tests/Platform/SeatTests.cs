using Corvane.App;
using Corvane.Platform;

namespace Corvane.Tests;

/// <summary>Whoever starts the game plays, and finds again what was won.</summary>
public sealed class SeatTests : IDisposable
{
    private readonly string m_folder = Directory.CreateTempSubdirectory().FullName, m_writableBefore = Paths.Writable;

    public void Dispose()
    {
        Paths.Writable = m_writableBefore;
        QXDeviceAccount.SignOut();
        HomeServices.Locate(null);
        Directory.Delete(m_folder, recursive: true);
    }

    [Fact]
    public void Games_at_the_same_time_have_players_of_their_own_who_are_the_same_the_next_time()
    {
        string?[] names = [null, null, "Anna"];
        string[] Play()
        {
            Seat[] seats = [.. names.Select(name => Seat.Take(m_folder, name))];
            string[] accounts = [.. seats.Select(Sit)];
            Array.ForEach(seats, seat => seat.Dispose());
            return accounts;
        }
        string[] first = Play();
        Assert.Equal(3, first.Distinct().Count());
        Assert.Equal(first, Play());
        Assert.Equal("Anna", QXDeviceAccount.AccountNickname);
        QXDeviceAccount.Rename("Berta");
        Play();
        Assert.Equal("Berta", QXDeviceAccount.AccountNickname);
    }

    [Theory]
    [InlineData("Anna", "BODY_PLAYER_IS_PLAYING")]
    [InlineData("..", "BODY_NAME_NOT_POSSIBLE")]
    [InlineData("", "BODY_NAME_NOT_POSSIBLE")]
    [InlineData("../../Anna", "BODY_NAME_NOT_POSSIBLE")]
    [InlineData("C:Anna", "BODY_NAME_NOT_POSSIBLE")]
    public void Who_cannot_have_a_name_is_told_and_plays_as_somebody_else(string name, string text)
    {
        using Seat anna = Seat.Take(m_folder, "Anna"), other = Seat.Take(m_folder, name);
        Assert.Equal((null, text), (anna.Notice?.Text, other.Notice?.Text));
        Sit(other);
        Assert.Equal(m_folder, Paths.Writable);
    }

    [Theory]
    [InlineData("192.0.2.2:7390", "http://192.0.2.2:7390/")]
    [InlineData("friend:7390", "http://friend:7390/")]
    [InlineData("http://friend:7390/", "http://friend:7390/")]
    [InlineData("https://friend/corvane", "https://friend/corvane/")]
    [InlineData("", null)]
    [InlineData("ftp://friend", null)]
    [InlineData("friend:port", null)]
    public void A_friends_server_is_found_as_players_type_it(string typed, string? address) => Assert.Equal(address, Seat.FindServer(typed)?.ToString());

    [Fact]
    public async Task The_player_of_a_game_that_is_just_ending_is_waited_for()
    {
        PlayerFolder ending = PlayerFolder.Open(m_folder, default)!;
        Assert.Null(PlayerFolder.Open(m_folder, default));
        Task<PlayerFolder?> next = Task.Run(() => PlayerFolder.Open(m_folder, TimeSpan.FromSeconds(20)));
        await Task.Delay(50, TestContext.Current.CancellationToken);
        ending.Dispose();
        using PlayerFolder? player = await next;
        Assert.NotNull(player);
    }

    [Fact]
    public void The_account_of_players_who_had_a_folder_for_the_server_alone_moves_to_the_games_own()
    {
        string before = Path.Combine(m_folder, "online", "players", "Player 1");
        Directory.CreateDirectory(before);
        File.WriteAllText(Path.Combine(before, "account"), "known");
        using Seat seat = Seat.Take(m_folder);
        Assert.Equal("known", Sit(seat));
    }

    [Fact]
    public void Where_nothing_can_be_written_one_plays_all_the_same_and_is_told()
    {
        string file = Path.Combine(m_folder, "file");
        File.WriteAllText(file, "");
        using Seat seat = Seat.Take(file);
        seat.Sit(isAlone: true);
        Assert.Equal((false, "BODY_PROGRESS_NOT_KEPT"), (seat.IsKept, seat.Notice?.Text));
        File.WriteAllText(Path.Combine(Paths.Writable, "save"), "");
    }

    /// <summary>Two games that start together find one server, which a word in its folder tells from whoever else has the port.</summary>
    [Fact]
    public async Task The_first_game_that_needs_the_server_starts_it_and_others_find_it()
    {
        string folder = Seat.ServerIn(m_folder), address = Path.Combine(folder, "address");
        Uri?[] found = await Task.WhenAll(new HomeServer(folder, null).Find(), new HomeServer(folder, null).Find());
        Assert.NotNull(found[0]);
        Assert.Equal(found[0], found[1]);
        string known = File.ReadAllText(address);
        File.WriteAllText(address, known + "x");
        Task<Uri?> search = new HomeServer(folder, null).Find();
        Assert.NotSame(search, await Task.WhenAny(search, Task.Delay(500, TestContext.Current.CancellationToken)));
        File.WriteAllText(address, known);
        Assert.NotNull(await search);
    }

    private static string Sit(Seat seat)
    {
        seat.Sit(isAlone: false);
        return QXDeviceAccount.AccountId;
    }
}
