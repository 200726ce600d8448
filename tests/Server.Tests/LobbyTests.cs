/*
 * Exercises private rooms through requests to a game server that each test starts for itself, with
 * five visitors already entered. Open creates a room as the first visitor, lets the next ones join
 * and keeps the code in m_code, which Room and most other requests read, so it comes before them.
 * Ask is for requests that should succeed, Fail for those that should give a certain error code.
 * Time passes when a test advances the server's clock, mostly through Pass, which lets chosen
 * visitors keep polling. Races are driven by Driver objects after SetReady, a queue request and
 * Acknowledge.
 */
using Protocol;
using RaceServerAPI;
using Server.Accounts;
using Server.Races;
using StateServerApi;
using Tarvo.Enums;

namespace Server.Tests;

/// <summary>Rooms of friends: who may do what when, and one race after the other.</summary>
public sealed class LobbyTests : IAsyncLifetime
{
    private readonly TemporaryFolder m_folder = new();
    /// <summary>
    /// The order carries meaning: index 0 hosts, and Open seats the following ones from index 1 on,
    /// so an index here is also the index in PlayerSetups as long as nobody leaves.
    /// </summary>
    private readonly List<Visitor> m_friends = [];
    private GameServer m_server = null!;
    /// <summary>
    /// Empty until Open has run; requests built earlier would carry no room's code.
    /// </summary>
    private string m_code = "";

    private Visitor Host => m_friends[0];

    /// <summary>
    /// Visitors enter one after the other, because the tests address them by their index.
    /// </summary>
    public async ValueTask InitializeAsync()
    {
        m_server = await GameServer.Start(m_folder.Path, seed: 1);
        foreach (string name in (string[])["Anna", "Ben", "Cleo", "Dan", "Eve"])
        {
            m_friends.Add(await Visitor.Enter(m_server, name));
        }
    }

    /// <summary>
    /// The folder goes last, since the server was started on its path and the visitors on the
    /// server.
    /// </summary>
    public async ValueTask DisposeAsync()
    {
        m_friends.ForEach(friend => friend.Dispose());
        await m_server.DisposeAsync();
        m_folder.Dispose();
    }

    [Fact]
    public async Task Friends_join_by_the_code_as_long_as_there_are_seats()
    {
        // The host and three guests take all four seats, which the refusal of Eve below depends
        // on.
        PrivateLobbyResult room = await Open(RaceMode.Solo4P, guests: 3);
        // The pattern allows four lower-case letters without vowels or y. That is why "aaaa" can
        // stand for an unknown code in these tests: no room can have it.
        Assert.Matches("^[b-df-hj-np-tv-xz]{4}$", room.LobbyCode);
        Assert.Equal(m_friends.Take(4).Select(friend => friend.AccountId), room.PlayerSetups!.Select(player => player!.PlayerId));
        Assert.Equal([PrivateLobbyRole.Host, PrivateLobbyRole.Player, PrivateLobbyRole.Player, PrivateLobbyRole.Player], room.PlayerSetups!.Select(player => player!.Role));

        Visitor eve = m_friends[4];
        await eve.Fail("/PrivateRaceJoinLobby", new JoinPrivateLobbyRequest { LobbyCode = m_code, ApiVersion = 1 }, ErrorCodes.PrivateLobbyFull);
        // The room is still full here, so this answer also shows that the version is compared
        // before the seats are counted.
        await eve.Fail("/PrivateRaceJoinLobby", new JoinPrivateLobbyRequest { LobbyCode = m_code, ApiVersion = 2 }, ErrorCodes.PrivateLobbyIncompatibleClientVersion);
        await eve.Fail("/PrivateRaceJoinLobby", new JoinPrivateLobbyRequest { LobbyCode = "aaaa", ApiVersion = 1 }, ErrorCodes.PrivateLobbyNotFound);
        await eve.Fail("/PrivateRacePollLobby", Room(), ErrorCodes.PrivateLobbyCallerNotFromLobby);

        // whoever comes back has the old seat, and whoever opens a room leaves the other one
        Assert.Equal(4, (await Ask(m_friends[3], "/PrivateRaceJoinLobby", new JoinPrivateLobbyRequest { LobbyCode = m_code, ApiVersion = 1 })).PlayerSetups!.Length);
        await Ask(m_friends[3], "/PrivateRaceCreateLobby", new CreatePrivateLobbyRequest { ApiVersion = 1 });
        // Opening a room of his own took the fourth friend out of this one: 4 - 1 = 3.
        Assert.Equal(3, (await Ask(Host, "/PrivateRacePollLobby", Room())).PlayerSetups!.Length);
    }

    [Fact]
    public async Task Only_the_host_decides_what_is_raced()
    {
        await Open(RaceMode.Team2P, guests: 1);
        // Taken from the loaded definitions, so the test needs no particular track to exist.
        Tracks course = m_server.Game.Definitions.Tracks!.Last(track => track!.IncludeInTracksArray)!.Track;
        UpdatePrivateLobbyRaceSetupRequest Race(PrivateLobbyRaceSetup setup) => new() { LobbyCode = m_code, RaceSetup = setup };
        await Ask(Host, "/PrivateRaceUpdateRaceSetup", Race(new() { Track = course, GameplayModifiers = [GameplayModifier.SpeedGates] }));
        // An update changes only what it names. This one names laps and balance, so the track and
        // the modifier from the request before, and the mode from Open, have to survive it.
        PrivateLobbyRaceSetup race = (await Ask(Host, "/PrivateRaceUpdateRaceSetup", Race(new() { Laps = 5, Balance = -1 }))).RaceSetup!;
        Assert.Equal((course, 5, RaceMode.Team2P, -1, GameplayModifier.SpeedGates), (race.Track, race.Laps, race.Mode, race.Balance, race.GameplayModifiers!.Single()));
        // An empty list differs from a missing one: missing keeps the modifiers, empty clears
        // them. The answer may show the cleared list as empty or as null.
        Assert.Empty((await Ask(Host, "/PrivateRaceUpdateRaceSetup", Race(new() { GameplayModifiers = [] }))).RaceSetup!.GameplayModifiers ?? []);

        // Each setup has a single field set, so a refusal can only be about that field. Balance 3
        // is out of range, while -1 was accepted above.
        foreach (PrivateLobbyRaceSetup impossible in (PrivateLobbyRaceSetup[])[new() { Laps = 10 }, new() { Laps = -1 }, new() { Track = Tracks.FTUETrack }, new() { Track = (Tracks)7 },
            new() { Mode = RaceMode.TimeTrial1P }, new() { Balance = 3 }, new() { GameplayModifiers = [(GameplayModifier)7] }])
        {
            await Host.Fail("/PrivateRaceUpdateRaceSetup", Race(impossible), ErrorCodes.PrivateRaceInvalidRaceSetup);
        }

        Visitor guest = m_friends[1];
        await guest.Fail("/PrivateRaceUpdateRaceSetup", Race(new() { Laps = 1 }), ErrorCodes.PrivateLobbyPermissionRequired);
        await guest.Fail("/PrivateRaceQueueRace", Room(), ErrorCodes.PrivateLobbyPermissionRequired);
        await guest.Fail("/PrivateRaceKickPlayer", new KickPlayerFromPrivateLobbyRequest { LobbyCode = m_code, PlayerId = Host.AccountId }, ErrorCodes.PrivateLobbyPermissionRequired);
        // The host does have the permission to kick, so the refusal has an error code of its own.
        await Host.Fail("/PrivateRaceKickPlayer", new KickPlayerFromPrivateLobbyRequest { LobbyCode = m_code, PlayerId = Host.AccountId }, ErrorCodes.PrivateLobbyCannotKickHost);
    }

    [Fact]
    public async Task Everybody_chooses_only_their_own_sets_and_sees_those_of_the_others()
    {
        await Open(RaceMode.Team2P, guests: 1);
        // Asks for more than a player may choose: apart from the loadout it claims the host's
        // role, readiness and another name.
        UpdatePrivateLobbyPlayerSetupRequest Setup(long player) => new()
        {
            LobbyCode = m_code,
            PlayerSetup = new() { PlayerId = player, CharacterLoadout = CharacterLoadout.Loadout2, Role = PrivateLobbyRole.Host, Status = PrivateLobbyPlayerStatus.Ready, PlayerName = "Somebody" },
        };
        PrivateLobbyPlayerSetup ben = (await Ask(m_friends[1], "/PrivateRaceUpdatePlayerSetup", Setup(m_friends[1].AccountId))).PlayerSetups![1]!;
        // Only the loadout was taken over. Role and status are as they were after joining, and
        // "Friend 1" is the name Open gave when this guest joined.
        Assert.Equal((CharacterLoadout.Loadout2, PrivateLobbyRole.Player, PrivateLobbyPlayerStatus.Idle, "Friend 1"), (ben.CharacterLoadout, ben.Role, ben.Status, ben.PlayerName));
        await m_friends[1].Fail("/PrivateRaceUpdatePlayerSetup", Setup(Host.AccountId), ErrorCodes.PrivateLobbyPermissionRequired);
        // Being host gives no right over a guest's setup either.
        await Host.Fail("/PrivateRaceUpdatePlayerSetup", Setup(m_friends[1].AccountId), ErrorCodes.PrivateLobbyPermissionRequired);

        // The third friend never joined this room, so asking for both ids must bring back one
        // state, and that one without the consent.
        PrivateLobbyResult shown = await Ask(Host, "/PrivateRaceFetchPlayerDetails", new FetchPrivateLobbyPlayerDetailsRequest { LobbyCode = m_code, PlayerIds = [m_friends[1].AccountId, m_friends[2].AccountId] });
        PlayerState state = Assert.Single(shown.LobbyDetails!.PlayerStates!)!;
        Assert.Equal((m_friends[1].AccountId, null), (state.AccountId, state.Consent));
    }

    /// <summary>A silent guest leaves a seat, a silent host closes the room, and all who sat there hear why.</summary>
    [Fact]
    public async Task Who_is_gone_is_missed_after_half_a_minute()
    {
        await Open(RaceMode.Solo4P, guests: 2);
        // The third friend does not poll for 31 seconds, just over the limit, while the other two
        // do.
        await Pass(31, Host, m_friends[1]);
        Assert.Equal(2, (await Ask(Host, "/PrivateRacePollLobby", Room())).PlayerSetups!.Length);
        await m_friends[2].Fail("/PrivateRacePollLobby", Room(), ErrorCodes.PrivateLobbyCallerNotFromLobby);

        // Now the host is the silent one; the last thing heard from him was the poll above, before
        // the clock moved on.
        await Pass(31, m_friends[1]);
        await m_friends[1].Fail("/PrivateRacePollLobby", Room(), ErrorCodes.PrivateLobbyHostDisconnected);
        // The closed room still tells its former guest why it ended, but as a room to join it is
        // already gone.
        await m_friends[1].Fail("/PrivateRaceJoinLobby", new JoinPrivateLobbyRequest { LobbyCode = m_code, ApiVersion = 1 }, ErrorCodes.PrivateLobbyNotFound);
        // The reason is kept only for a while: a minute later the same poll finds nothing.
        m_server.Clock.Advance(TimeSpan.FromMinutes(1));
        await m_friends[1].Fail("/PrivateRacePollLobby", Room(), ErrorCodes.PrivateLobbyNotFound);
    }

    /// <summary>Nobody gets into other people's rooms by trying codes, or back into one that wants them no more, and nobody takes all rooms for themselves.</summary>
    [Fact]
    public async Task Strangers_and_those_who_were_thrown_out_find_no_room()
    {
        await Open(RaceMode.Solo4P, guests: 1);
        Visitor ben = m_friends[1], cleo = m_friends[2], dan = m_friends[3];
        await Ask(Host, "/PrivateRaceKickPlayer", new KickPlayerFromPrivateLobbyRequest { LobbyCode = m_code, PlayerId = ben.AccountId });
        // The answer is the same as for a code that does not exist, so it does not tell that the
        // room is still there.
        await ben.Fail("/PrivateRaceJoinLobby", Join(m_code), ErrorCodes.PrivateLobbyNotFound);

        for (int i = 0; i < 10; i++)
        {
            await cleo.Fail("/PrivateRaceJoinLobby", Join("aaaa"), ErrorCodes.PrivateLobbyNotFound);
        }
        // The code is right this time, but after ten wrong ones it is refused like a wrong one.
        await cleo.Fail("/PrivateRaceJoinLobby", Join(m_code), ErrorCodes.PrivateLobbyNotFound);
        // Shows that the room is open and that the refusal concerns Cleo alone.
        await Ask(dan, "/PrivateRaceJoinLobby", Join(m_code));
        // The host has to keep polling, or the room would close within this minute and Cleo's next
        // try would fail for another reason.
        await Pass(60, Host);
        await Ask(cleo, "/PrivateRaceJoinLobby", Join(m_code));

        // Each new room takes Ben out of his previous one, yet the sixth is refused: what counts
        // is how many he opened, not how many he sits in. The clock stands still meanwhile.
        for (int i = 0; i < 5; i++)
        {
            await Ask(ben, "/PrivateRaceCreateLobby", new CreatePrivateLobbyRequest { ApiVersion = 1 });
        }
        await ben.Fail("/PrivateRaceCreateLobby", new CreatePrivateLobbyRequest { ApiVersion = 1 }, ErrorCodes.PrivateLobbyCodeGenerationFailed);

        static JoinPrivateLobbyRequest Join(string code) => new() { LobbyCode = code, ApiVersion = 1 };
    }

    /// <summary>Rooms that have closed take nobody's place.</summary>
    [Fact]
    public void Only_open_rooms_count()
    {
        // Goes straight to the server's lobbies, without visitors. Each player opens a room as
        // host and leaves it before the next one opens, so rooms that are over pile up while at
        // most one is in use.
        for (int player = 1; player <= 101; player++)
        {
            string code = m_server.Lobbies.Open(new LobbyMember(player, PrivateLobbyRole.Host, null), 1, new PrivateLobbyRaceSetup()).LobbyCode!;
            m_server.Lobbies.Ask(code, player, (room, member, now) =>
            {
                room.Remove(member, now);
                return true;
            });
        }
    }

    /// <summary>Two races in a row. They pay nothing and count for no badge, but quests move.</summary>
    [Theory]
    [InlineData(RaceMode.Team2P, new[] { 110, 111, 112 })]
    [InlineData(RaceMode.Solo4P, new[] { 110 })]
    public async Task A_race_leads_back_to_the_room(RaceMode mode, int[] seconds)
    {
        await Open(mode, guests: 1);
        Visitor ben = m_friends[1];
        // The quest starts at 14 so that the 7 the host's driver reports in each race can complete
        // it within two races.
        QuestState quest = m_server.Accounts.Find(Host.AccountId)!.State.Quest(QuestSlot.Slot1);
        (quest.Quest, quest.Progress) = (Quests.VeryEasyCapsulesCollected, 14);
        m_server.Accounts.Find(Host.AccountId)!.State.Resource(Resources.Level).Amount = 2;
        // Taken after the quest and level were set by hand, so the comparisons at the end see only
        // what the races changed.
        PlayerState before = Host.State;
        await Host.Fail("/PrivateRaceQueueRace", Room(), ErrorCodes.PrivateRacePlayersMustBeReady);
        string? last = null;
        for (int i = 0; i < 2; i++)
        {
            // Needed in every round, because the rematch puts both players back to idle.
            await SetReady(true);
            string? race = (await Ask(Host, "/PrivateRaceQueueRace", Room())).LobbySetup!.RaceId;
            // Queueing again while the race is set up gives the same race instead of a second one.
            Assert.Equal(race, (await Ask(Host, "/PrivateRaceQueueRace", Room())).LobbySetup!.RaceId);
            // In the first round last is null, so this also shows that there is an id; in the
            // second it must be a new one.
            Assert.NotEqual(last, race);
            last = race;
            await ben.Fail("/PrivateRaceReadyToRace", new ReadyForPrivateRaceRequest { LobbyCode = m_code }, ErrorCodes.PrivateLobbyUnexpectedStatus);

            using Driver first = new(m_server, Host), second = new(m_server, ben);
            // The arguments run in order, so the host's drive is already under way when Ben
            // acknowledges, and WhenAll then waits for both. Ben's times are 10 higher, 120
            // against 110, which puts the host ahead.
            await Task.WhenAll(
                first.Drive(await Acknowledge(Host), seconds, new KeysValuePair { Keys = ["Collide", "PowerupBox", "Online.Team2P"], Value = 7 }), second.Drive(await Acknowledge(ben), [.. seconds.Select(time => time + 10)]));
            // Nobody chose the laps, so 3 is what a new room starts with.
            Assert.Equal((RaceType.Private, mode, 3), (first.Race.Type, first.Race.Mode, first.Race.Laps));
            // Only two friends sit in the room; the other places, four in Team2P and two in
            // Solo4P, are filled without them.
            Assert.Equal(mode == RaceMode.Team2P ? 6 : 4, first.Race.Players!.Length);
            Assert.All(first.Race.Players.SelectMany(player => player!.PlayerPowerups!), powerUp => Assert.Equal(9, powerUp!.Level));

            Assert.Equal(PrivateLobbyPlayerStatus.FinishedRace, (await Ask(ben, "/PrivateRaceFinishRace", Room())).PlayerSetups![1]!.Status);
            PrivateLobbyResult waiting = await Ask(ben, "/PrivateRaceRematch", new RematchPrivateRaceRequest { LobbyCode = m_code, Accept = true });
            // One yes is not enough: the race stays active and Ben alone is listed as willing.
            Assert.Equal((PrivateLobbyStatus.RaceActive, ben.AccountId), (waiting.LobbySetup!.Status, Assert.Single(waiting.RematchSetup!.PlayerIds!)));
            // With the host's yes everyone in the room has agreed, so it opens at once and lets go
            // of the race id.
            PrivateLobbyResult open = await Ask(Host, "/PrivateRaceRematch", new RematchPrivateRaceRequest { LobbyCode = m_code, Accept = true });
            Assert.Equal((PrivateLobbyStatus.Open, null), (open.LobbySetup!.Status, open.LobbySetup.RaceId));
            Assert.All(open.PlayerSetups!, player => Assert.Equal(PrivateLobbyPlayerStatus.Idle, player!.Status));
        }
        PlayerState after = Host.State;
        Assert.Equal(QuestStatus.Complete, after.Quests!.First(one => one!.Type == QuestSlot.Slot1)!.Status);
        Assert.Equal(before.Resources!.Select(one => (one!.Type, one.Amount)), after.Resources!.Select(one => (one!.Type, one.Amount)));
        Assert.Equal(before.Counters!.Select(one => (one!.Type, one.Value)), after.Counters!.Select(one => (one!.Type, one.Value)));
        // The host had the better times in both races, and still no locked chest may lie in the
        // first victory slot.
        Assert.DoesNotContain(after.Chests ?? [], chest => chest!.Type == ChestOrigin.VictorySlot1 && chest.Status == ChestStatus.Locked);
    }

    /// <summary>Nobody waits for a game that is gone, neither before the race nor for another one. Without its host there is no room.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public async Task A_race_begins_and_ends_without_those_who_are_gone(int who)
    {
        await DriveAlone(m_friends[who]);
        // Goes through the visitor directly, because the guest's case expects an error, which the
        // Ask below would fail on.
        Result result = await m_friends[who].Ask("/PrivateRaceRematch", new RematchPrivateRaceRequest { LobbyCode = m_code, Accept = true });
        // The host alone can reopen the room with his yes. The guest alone gets no room, only the
        // error that the host is gone.
        Assert.Equal((who == 0 ? PrivateLobbyStatus.Open : null, who == 0 ? null : ErrorCodes.PrivateLobbyHostDisconnected), (result.PrivateLobbyResult?.LobbySetup!.Status, result.Error?.ErrorCode));
        // Checked for the host only: the friend who never came no longer has a seat.
        Assert.True(who != 0 || result.PrivateLobbyResult!.PlayerSetups!.Single()!.PlayerId == Host.AccountId);
    }

    /// <summary>Before the first yes nobody is hurried, and who has said nothing after it is still in the room.</summary>
    [Fact]
    public async Task Friends_have_time_to_think_about_another_race()
    {
        Visitor ben = m_friends[1];
        await DriveAlone(Host);
        // Ben did not drive, so he polls before the clock moves again; that keeps his seat, unlike
        // that of the absent friend in the test above.
        await Ask(ben, "/PrivateRacePollLobby", Room());
        PrivateLobbyResult talking = await Pass(90, Host, ben);
        // An expiry of 0 means that no countdown runs, even after 90 seconds of both just polling.
        Assert.Equal((PrivateLobbyStatus.RaceActive, 0), (talking.LobbySetup!.Status, talking.RematchSetup!.ExpiryMs));

        PrivateLobbyResult counting = await Ask(ben, "/PrivateRaceRematch", new RematchPrivateRaceRequest { LobbyCode = m_code, Accept = true });
        Assert.Equal(PrivateLobbyStatus.RaceActive, counting.LobbySetup!.Status);
        Assert.NotEqual(0, counting.RematchSetup!.ExpiryMs);
        // Outlasts the countdown that Ben's yes began. The host never answers but polls all the
        // while, so the room opens with him still in it.
        PrivateLobbyResult open = await Pass(41, Host, ben);
        Assert.Equal(PrivateLobbyStatus.Open, open.LobbySetup!.Status);
        Assert.Equal([(Host.AccountId, PrivateLobbyPlayerStatus.Idle), (ben.AccountId, PrivateLobbyPlayerStatus.Idle)], open.PlayerSetups!.Select(player => (player!.PlayerId, player.Status)));
    }

    /// <summary>Lets seconds go by in which only some games ask how things are, and returns what the last one hears.</summary>
    private async Task<PrivateLobbyResult> Pass(int seconds, params Visitor[] asking)
    {
        PrivateLobbyResult? last = null;
        // Steps of at most 9 seconds keep those who poll well below the half minute after which
        // they would count as gone; 31 becomes 9, 9, 9 and 4. One jump of 31 would lose them too.
        for (int left = seconds; left > 0; left -= 9)
        {
            m_server.Clock.Advance(TimeSpan.FromSeconds(Math.Min(left, 9)));
            foreach (Visitor friend in asking)
            {
                last = (await friend.Ask("/PrivateRacePollLobby", Room())).PrivateLobbyResult;
            }
        }
        // Needs a positive number of seconds and at least one visitor, otherwise nothing was asked
        // and this is null.
        return last!;
    }

    private static async Task<PrivateLobbyResult> Ask(Visitor friend, string path, EncodableMessage request)
    {
        Result result = await friend.Ask(path, request);
        // Checking the message rather than the whole error puts the server's own words into the
        // test's failure.
        Assert.Null(result.Error?.DebugMessage);
        return result.PrivateLobbyResult!;
    }

    private PrivateLobbyRequest Room() => new() { LobbyCode = m_code };

    private async Task<PrivateLobbyResult> Open(RaceMode mode, int guests)
    {
        PrivateLobbyResult room = await Ask(Host, "/PrivateRaceCreateLobby", new CreatePrivateLobbyRequest { ApiVersion = 1, RaceMode = mode, PlayerName = "Host" });
        // Stored before the guests join, as their requests read it.
        m_code = room.LobbyCode!;
        for (int i = 1; i <= guests; i++)
        {
            // The answer to the last one to join is returned, so it shows everybody's seat.
            room = await Ask(m_friends[i], "/PrivateRaceJoinLobby", new JoinPrivateLobbyRequest { LobbyCode = m_code, ApiVersion = 1, PlayerName = $"Friend {i}" });
        }
        return room;
    }

    /// <summary>
    /// Covers the host and the first guest only, which is everyone in a room opened with one guest.
    /// </summary>
    private async Task SetReady(bool isReady)
    {
        foreach (Visitor friend in m_friends.Take(2))
        {
            await Ask(friend, "/PrivateRaceReadyToRace", new ReadyForPrivateRaceRequest { LobbyCode = m_code, Ready = isReady });
        }
    }

    /// <summary>Both are ready, but only one of them comes.</summary>
    private async Task DriveAlone(Visitor friend)
    {
        await Open(RaceMode.Team2P, guests: 1);
        await SetReady(true);
        await Ask(Host, "/PrivateRaceQueueRace", Room());
        using var driver = new Driver(m_server, friend);
        StartRaceResult found = await Acknowledge(friend);
        Task race = driver.Drive(found, [110, 111, 112]);
        // Waits in real time until the driver's game is linked to a team; only then may the clock
        // jump, or the waiting time would run out before anyone had come. Should the drive end
        // early, the loop stops and awaiting it below brings up its exception.
        while (!race.IsCompleted && m_server.Races.Find(found.Id!)!.Setup.Teams.All(team => team.Link is null))
        {
            await Task.Delay(5, TestContext.Current.CancellationToken);
        }
        // Lets the wait for the missing friend run out, so that the race goes on with one driver.
        m_server.Clock.Advance(TimeSpan.FromSeconds(11));
        await race;
    }

    /// <summary>
    /// The answer comes as a StartRaceResult and not as a room, so the Ask above cannot be used.
    /// Its id is what DriveAlone looks the race up by.
    /// </summary>
    private async Task<StartRaceResult> Acknowledge(Visitor friend) =>
        (await friend.Ask("/PrivateRaceAcknowledgeRace", new AcknowledgePrivateRaceRequest { LobbyCode = m_code, Pings = [] })).StartRaceResult!;
}
