/*
 * Puts the server under misuse and trouble: foreign web pages, invented results, floods, a blocked
 * disk and a wrong clock. A test begins with a fresh GameServer and a logged-in Visitor, Anna.
 * Visitor requests go through the server as a game's would, while the Anna property reaches into
 * the server's own account to set up states that no request would bring about. Races run through a
 * Driver: Drive starts the search, the test then moves the server's clock on, and only after that
 * awaits the race.
 */
using System.Net;
using System.Net.WebSockets;
using Microsoft.AspNetCore.Http;
using RaceServerAPI;
using Server.Accounts;
using Server.Races;
using StateServerApi;
using Tarvo.Enums;

namespace Server.Tests;

/// <summary>What strangers, broken games and a machine in trouble do to the server, and what they must not do to others.</summary>
public sealed class AttackTests : IAsyncLifetime
{
    private readonly TemporaryFolder m_folder = new();
    private GameServer m_server = null!;
    private Visitor m_anna = null!;

    /// <summary>
    /// Looks the account up in the server's store at each use, so a change to its State acts on the
    /// server directly.
    /// </summary>
    private Account Anna => m_server.Accounts.Find(m_anna.AccountId)!;

    public async ValueTask InitializeAsync()
    {
        m_server = await GameServer.Start(m_folder.Path, seed: 1);
        m_anna = await Visitor.Enter(m_server, "Anna");
    }

    /// <summary>
    /// The folder goes last, because the server may still use its files until it is disposed.
    /// </summary>
    public async ValueTask DisposeAsync()
    {
        m_anna.Dispose();
        await m_server.DisposeAsync();
        m_folder.Dispose();
    }

    /// <summary>The game of whoever opens a server for friends has a server already, at the port that both want.</summary>
    [Fact]
    public async Task A_server_for_friends_opens_beside_a_game_that_is_played()
    {
        using var folder = new TemporaryFolder();
        int taken = new Uri(m_server.Url).Port;
        // With the taken port as the only choice there is no server, and the result is null
        // instead of an exception.
        Assert.Null(await GameServer.StartAtFirstFree([taken], folder.Path, isOpen: true, word: null));
        // Port 0 lets the system pick a free one, so the second try has to succeed.
        await using GameServer? open = await GameServer.StartAtFirstFree([taken, 0], folder.Path, isOpen: true, word: null);
        Assert.NotNull(open);
    }

    [Theory]
    [InlineData("Origin", "https://example.org", HttpStatusCode.Forbidden)]
    [InlineData("Origin", "null", HttpStatusCode.Forbidden)]
    [InlineData("Sec-Fetch-Mode", "no-cors", HttpStatusCode.Forbidden)]
    [InlineData("Host", "example.org", HttpStatusCode.Forbidden)]
    [InlineData("Host", "localhost", HttpStatusCode.OK)]
    public async Task Web_pages_and_other_names_for_this_machine_are_refused(string header, string value, HttpStatusCode expected)
    {
        using var client = new HttpClient { BaseAddress = new Uri(m_server.Url) };
        foreach (string path in new[] { "/gatekeeper", "/race" })
        {
            using var request = new HttpRequestMessage(HttpMethod.Get, path);
            request.Headers.Add(header, value);
            using HttpResponseMessage answer = await client.SendAsync(request, TestContext.Current.CancellationToken);
            // A plain GET to "/race" is no WebSocket request and gets BadRequest once it is past
            // the check of its headers, so that counts as let through here.
            Assert.Equal(expected, path == "/race" && answer.StatusCode == HttpStatusCode.BadRequest ? HttpStatusCode.OK : answer.StatusCode);
        }
    }

    [Theory]
    [InlineData("Accept-Language", "de", HttpStatusCode.Forbidden)]
    [InlineData("Origin", "http://example.org:7390", HttpStatusCode.OK)]
    public async Task An_open_server_answers_games_by_any_name_and_web_pages_by_none(string header, string value, HttpStatusCode expected)
    {
        var request = new DefaultHttpContext();
        (request.Request.Host, request.Request.Headers[header]) = (new HostString("example.org", 7390), value);
        // Calls the check without a server. A new context has status 200 and the next step does
        // nothing, so OK means that Gate has left the answer alone. An Origin that equals the Host
        // passes, while Accept-Language gives a browser away.
        await new Gate(isOpen: true).Check(request, _ => Task.CompletedTask);
        Assert.Equal((int)expected, request.Response.StatusCode);
    }

    [Fact]
    public void One_address_brings_few_new_players_an_hour_and_this_machine_as_many_as_it_likes()
    {
        var gate = new Gate(isOpen: true);
        IPAddress stranger = IPAddress.Parse("192.0.2.1"), other = IPAddress.Parse("192.0.2.2");
        // Of 30 tries the stranger gets 20. The other address comes after that limit is reached
        // and still gets its one, so addresses are counted apart. Loopback gets all 30.
        Assert.Equal([20, 1, 30], new[] { (stranger, 30), (other, 1), (IPAddress.Loopback, 30) }.Select(one => Enumerable.Range(0, one.Item2).Count(_ => gate.LetsBegin(one.Item1))));
    }

    [Fact]
    public async Task Who_says_to_be_home_without_having_driven_is_not()
    {
        using var driver = new Driver(m_server, m_anna) { StandsStill = true };
        Task race = driver.Drive(RaceMode.Team2P, [130, 131, 132]);
        // Moves the search on far enough for a race to start with a single player in it.
        m_server.Clock.Advance(TimeSpan.FromSeconds(5));
        await driver.Left;
        // Must wait for Left: the clock may run past the end of the race only when the driver has
        // gone, and then nobody may be given a finish.
        m_server.Clock.Advance(TimeSpan.FromMinutes(11));
        await race;
        Assert.All(driver.Result!.PlayerResults!, result => Assert.True(result!.Dnf));
    }

    [Fact]
    public async Task Invented_statistics_bring_no_more_than_the_time_allows_for_all_together()
    {
        using var driver = new Driver(m_server, m_anna);
        // The 500 entries have different keys, so a limit for each key alone would still let a
        // huge sum through.
        Task race = driver.Drive(RaceMode.Team2P, [130, 131, 132], [.. Enumerable.Range(0, 500).Select(i => new KeysValuePair { Keys = ["Collected", "Rings", $"{i}"], Value = int.MaxValue })]);
        m_server.Clock.Advance(TimeSpan.FromSeconds(5));
        await race;
        // 200 is taken off as what was there before. The gain may be 44 to 128, as 3 * 140 / 5 is
        // 84.
        Assert.InRange(m_anna.State.Resource(Resources.SoftCurrencyA).Amount - 200, 44, 44 + (3 * 140 / 5));
    }

    [Fact]
    public async Task Who_begins_another_race_has_left_the_one_before()
    {
        // Searches for a time trial, which needs no other player, and returns the team as the
        // server holds it.
        async Task<RaceTeam> Find()
        {
            var search = new StartRaceRequest { RaceMode = RaceMode.TimeTrial1P, Pings = [] };
            return m_server.Races.Find((await m_anna.Ask("/RaceStart", search)).StartRaceResult!.Id!)!.Setup.Teams[0];
        }
        // Both teams are looked at only after the second search, since it is this search that has
        // to mark the first team.
        RaceTeam first = await Find(), second = await Find();
        Assert.Equal((true, false), (first.IsElsewhere, second.IsElsewhere));
    }

    [Fact]
    public async Task A_game_that_floods_the_race_server_loses_its_connection_and_nobody_else_does()
    {
        using var driver = new Driver(m_server, m_anna);
        Task race = driver.Drive(RaceMode.Team2P, [130, 131, 132]);
        m_server.Clock.Advance(TimeSpan.FromSeconds(5));
        using var socket = new ClientWebSocket();
        socket.Options.AddSubProtocol("chat");
        await socket.ConnectAsync(new Uri(m_server.Races.Url), TestContext.Current.CancellationToken);
        // The server may cut the connection at any of the 100,000 messages, and the kind of
        // exception depends on where the sending is at that moment, so any kind will do.
        await Assert.ThrowsAnyAsync<Exception>(async () =>
        {
            for (int i = 0; i < 100_000; i++)
            {
                await socket.SendAsync(new byte[] { 100, 0 }, WebSocketMessageType.Binary, true, TestContext.Current.CancellationToken);
            }
        });
        // The driver's race was under way on the same race server during the flood and has to
        // reach its result.
        await race;
        Assert.NotNull(driver.Result);
    }

    [Fact]
    public async Task A_player_who_cannot_race_keeps_nobody_else_from_it()
    {
        using Visitor ben = await Visitor.Enter(m_server, "Ben");
        // Set past the requests, on the server's own state. Anna then searches before Ben does, so
        // that he could be matched with her.
        Anna.State.ActiveGlimletLoadout = 0;
        var search = new StartRaceRequest { RaceMode = RaceMode.Team2P, Pings = [] };
        await m_anna.Ask("/RaceStart", search);
        using var driver = new Driver(m_server, ben);
        Task race = driver.Drive(RaceMode.Team2P, [130, 131, 132]);
        m_server.Clock.Advance(TimeSpan.FromSeconds(6));
        await race;
        Assert.Equal(0, driver.Result!.PlayerResults![driver.Index]!.Position);
    }

    /// <summary>The file of an account cannot be written as long as something else has the name under which it is begun.</summary>
    [Fact]
    public async Task On_a_full_disk_purchases_fail_whole_and_races_are_kept_as_soon_as_there_is_room()
    {
        using Visitor ben = await Visitor.Enter(m_server, "Ben");
        // A directory with the name of the ".next" file makes Anna's writes fail, while Ben's
        // still work.
        string blocked = Path.Combine(m_folder.Path, "accounts", $"{m_anna.AccountId}.json.next");
        Directory.CreateDirectory(blocked);
        byte[] before = Anna.State.encode();
        Result refusal = await m_anna.Ask("/PlayerSetFlag", new SetFlagRequest { Flag = Flags.AdvertInterstitialDisabled, Value = true });
        Assert.Equal((ErrorCodes.ServerBusy, Severity.Info), (refusal.Error!.ErrorCode, refusal.Error.Severity));
        // The change was already refused to the player, so it must not stay in memory either.
        Assert.Equal(before, Anna.State.encode());

        using Driver first = new(m_server, m_anna), second = new(m_server, ben);
        // Two players search at the same time, so the clock need not be moved on as it is for a
        // single one.
        await Task.WhenAll(first.Drive(RaceMode.Team2P, [130, 131, 132]), second.Drive(RaceMode.Team2P, [140, 141, 142]));
        foreach (Visitor player in new[] { m_anna, ben })
        {
            // Both get the result of the race, although Anna's account cannot be written yet.
            Assert.Contains((await player.Ask("/PlayerGetUpdates", new GetUpdatesRequest())).StateUpdates!, update => update!.UpdateType is UpdateTypes.RaceResultFirst or UpdateTypes.RaceResultSecond);
        }
        Directory.Delete(blocked);
        await m_server.Accounts.SaveLate();
        // Reads the file through an AccountFile of its own, so the win is proved to be on the disk
        // and not just in memory.
        Assert.Equal(1, new AccountFile(Path.Combine(m_folder.Path, "accounts"), m_anna.AccountId).Read()!.State.Counter(Counters.RacesWon).Value);
    }

    [Fact]
    public async Task No_wait_is_longer_than_its_own_length_although_the_clock_was_wrong_when_it_began()
    {
        PlayerState state = Anna.State;
        // 400 days are 34,560,000,000 milliseconds, more than an int can hold.
        long wrong = m_server.Clock.Now + (long)TimeSpan.FromDays(400).TotalMilliseconds;
        Chest chest = state.Chest(ChestOrigin.VictorySlot1);
        (chest.Status, chest.ChestCategory, chest.ChestType, chest.UnlockTime) = (ChestStatus.Unlocking, ChestCategory.Silver, ChestType.WelcomeChest, wrong);
        QuestState quest = state.Quest(QuestSlot.Slot1);
        (quest.Status, quest.UnlockTime) = (QuestStatus.Unlocking, wrong);
        FreeGift gift = state.FreeGifts![0]!;
        (gift.LastClaimedGiftTime, gift.LastCycleResetTime, gift.CycleScore) = (wrong, wrong, 1);
        state.Consent = new ConsentState { Age = 11, LastAgeSetTime = wrong };
        m_server.Clock.Advance(TimeSpan.FromDays(2));
        // Reading the state makes the server pull times that lie in the future back to the
        // present. The waits then start anew, and the next two days are enough to end them.
        // Without this read they would first be corrected at the second one.
        state = m_anna.State;
        m_server.Clock.Advance(TimeSpan.FromDays(2));
        state = m_anna.State;
        // The chest is open and the score of the gift's cycle has gone from 1 back to 0, long
        // before the 400 days are over.
        Assert.Equal((ChestStatus.Unlocked, 0), (state.Chest(ChestOrigin.VictorySlot1).Status, state.FreeGifts![0]!.CycleScore));
        Assert.InRange(state.Consent!.LastAgeSetTime, 0, m_server.Clock.Now);
        // A new quest is given only once the slot's wait has ended, so this proves the same for
        // the quest.
        await m_anna.Do("/QuestNew", new NewQuestRequest { QuestSlot = QuestSlot.Slot1 }, UpdateTypes.QuestAssignment);
    }
}
