/*
 * Checks how accounts are recognised, stored, repaired, linked and deleted, mostly by ending a
 * GameServer and starting another on the same temporary folder. Where a test alters account files
 * between the two, the first server has to be disposed before, or it could still write to them. A
 * Visitor plays a device, known by its device account, its GameId and its Token. Do and Fail name
 * the update or error they expect, while Ask hands back the whole result for the test to judge.
 */
using System.Net;
using Server.Accounts;
using Server.Faults;
using StateServerApi;
using Tarvo.Enums;

namespace Server.Tests;

/// <summary>Who a player is, and whether what they have is still there.</summary>
public sealed class AccountTests : IDisposable
{
    private readonly TemporaryFolder m_folder = new();

    public void Dispose() => m_folder.Dispose();

    [Fact]
    public async Task A_player_finds_everything_again_after_a_restart_and_another_one_has_their_own()
    {
        long id;
        byte[] state;
        string? token;
        // The block ends the first server before the second one opens the same folder. What is to
        // be compared later is copied out of it first.
        await using (GameServer server = await GameServer.Start(m_folder.Path))
        {
            using Visitor anna = await Visitor.Enter(server, "Anna"), ben = await Visitor.Enter(server, "Ben");
            await anna.Do("/PlayerSetFlag", new SetFlagRequest { Flag = Flags.AdvertInterstitialDisabled, Value = true }, UpdateTypes.SetFlag);
            PlayerState annas = anna.State;
            Assert.NotEqual(annas.AccountId, ben.State.AccountId);
            // Anna's flag must not show up with Ben, who has set none.
            Assert.Null(ben.State.Flags);
            (id, state, token) = (annas.AccountId, annas.encode(), anna.Token);
        }
        await using GameServer again = await GameServer.Start(m_folder.Path);
        // Made without Enter, so nothing has logged in yet: the token from before the restart has
        // to be enough to read the state.
        using var returned = new Visitor(again, "Anna") { Token = token };
        // Comparing the encoded bytes covers the whole state, not just the flag.
        Assert.Equal(state, returned.State.encode());
        LoginResult login = await returned.Login();
        Assert.Equal(id, login.State!.AccountId);
        Assert.False(login.State.NewAccount);
        // The files may hold neither the token nor the GameId in readable form, so that whoever
        // reads them cannot enter as this player.
        string written = string.Concat(m_folder.Accounts.Select(File.ReadAllText));
        Assert.All([returned.Token!, returned.GameId!], secret => Assert.DoesNotContain(secret, written));
        Assert.NotEqual(token, returned.Token);
        // The login has issued a new token, and from then on the old one is refused with status
        // 440.
        using var stranger = new Visitor(again, "") { Token = token };
        using HttpResponseMessage answer = await stranger.Post("/PlayerStateRefresh", []);
        Assert.Equal((HttpStatusCode)440, answer.StatusCode);
    }

    [Fact]
    public async Task A_damaged_account_is_set_aside_and_the_version_before_it_counts()
    {
        await using (GameServer server = await GameServer.Start(m_folder.Path))
        {
            using Visitor anna = await Visitor.Enter(server);
            await anna.Do("/PlayerSetFlag", new SetFlagRequest { Flag = Flags.AdvertInterstitialDisabled, Value = true }, UpdateTypes.SetFlag);
        }
        string file = Assert.Single(m_folder.Accounts);
        // Keeps the first 1000 characters, like a file whose end was lost. The server must notice
        // this and turn to the ".previous" file beside it.
        File.WriteAllText(file, File.ReadAllText(file)[..1000]);
        await using GameServer again = await GameServer.Start(m_folder.Path);
        using Visitor returned = await Visitor.Enter(again);
        // An account file is named after the account's id, which shows that the old account came
        // back and no new one was made.
        Assert.Equal(long.Parse(Path.GetFileNameWithoutExtension(file)), returned.State.AccountId);
        // The flag was the last change made, so the version before the damaged one must hold it
        // already.
        Assert.True(returned.State.Flags!.Single()!.Value);
        Assert.Single(Directory.GetFiles(Path.Combine(m_folder.Path, "accounts", "damaged")));
    }

    [Fact]
    public async Task Who_comes_for_an_account_that_is_damaged_for_good_is_told_and_gets_no_new_one_in_its_place()
    {
        string? gameId;
        await using (GameServer server = await GameServer.Start(m_folder.Path))
        {
            using Visitor anna = await Visitor.Enter(server);
            gameId = anna.GameId;
        }
        string file = Assert.Single(m_folder.Accounts);
        byte[] whole = File.ReadAllBytes(file);
        // Without the previous version there is nothing left to fall back on.
        File.Delete(file + ".previous");
        var account = new AccountFile(Path.GetDirectoryName(file)!, long.Parse(Path.GetFileNameWithoutExtension(file)));
        // A fixed seed gives the same 50 damages in each run, so a failure can be repeated.
        var chance = new Random(7);
        for (int i = 0; i < 50; i++)
        {
            byte[] damaged = [.. whole];
            // Flips a single bit of a fresh copy: if the second draw is 3, the byte is xored with
            // 8. Even so small a change has to make Read return null, although the text may still
            // be well-formed JSON.
            damaged[chance.Next(damaged.Length)] ^= (byte)(1 << chance.Next(8));
            File.WriteAllBytes(file, damaged);
            Assert.Null(account.Read());
        }
        await using GameServer again = await GameServer.Start(m_folder.Path);
        using Visitor stranger = await Visitor.Enter(again, "another device");
        Assert.NotEqual(0, stranger.AccountId);
        // The GameId belongs to the damaged account. The login must be refused with a fatal error
        // that has a text for the player, as a new account would hide the loss.
        Result refusal = await stranger.Ask("/accounts/login", new LoginRequest { Identity = new Identity { GameId = gameId } });
        Assert.Equal((Severity.Fatal, true), (refusal.Error!.Severity, refusal.Error.LocalisationId != 0));
        // Only the stranger's account is there, so the refused login has not made one.
        Assert.Single(again.Accounts.All);
    }

    [Fact]
    public async Task A_device_still_finds_an_account_of_an_older_server_which_kept_its_secret_as_it_was()
    {
        long id;
        await using (GameServer server = await GameServer.Start(m_folder.Path))
        {
            using Visitor anna = await Visitor.Enter(server, "");
            id = anna.AccountId;
        }
        string file = Assert.Single(m_folder.Accounts);
        // Rebuilds the older format: everything from the first line that begins with "#" is cut
        // off, and the name "GameIdDigests" is replaced. Its value stays behind under "Forgotten",
        // which keeps the JSON valid, while "GameId" holds the secret as plain text.
        File.WriteAllText(file, File.ReadAllText(file).Split("\n#")[0].Replace("\"GameIdDigests\"", "\"GameId\": \"secret\", \"Forgotten\"", StringComparison.Ordinal));
        await using GameServer again = await GameServer.Start(m_folder.Path);
        using var returned = new Visitor(again, "") { GameId = "secret" };
        await returned.Login();
        Assert.Equal(id, returned.AccountId);
        // The login must also have rewritten the file, as the plain secret may not stay on the
        // disk.
        Assert.DoesNotContain("secret", File.ReadAllText(file), StringComparison.Ordinal);
    }

    /// <summary>
    /// The two cases are the moments at which a write can break off. With false, the half-written
    /// ".next" lies beside the intact file. With true, the file has already become ".previous" and
    /// no current version exists.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task A_server_killed_while_it_writes_still_has_all_that_it_has_confirmed(bool hadMovedTheOldVersion)
    {
        byte[] confirmed;
        await using (GameServer server = await GameServer.Start(m_folder.Path))
        {
            using Visitor anna = await Visitor.Enter(server);
            await anna.Do("/PlayerSetFlag", new SetFlagRequest { Flag = Flags.AdvertInterstitialDisabled, Value = true }, UpdateTypes.SetFlag);
            confirmed = anna.State.encode();
        }
        string file = Assert.Single(m_folder.Accounts);
        File.WriteAllText(file + ".next", File.ReadAllText(file)[..1000]);
        if (hadMovedTheOldVersion)
        {
            // An earlier write may have left a ".previous" file, which the move has to replace.
            File.Move(file, file + ".previous", overwrite: true);
        }

        await using GameServer again = await GameServer.Start(m_folder.Path);
        using Visitor returned = await Visitor.Enter(again);
        Assert.Equal(PlayerState.decode(confirmed).AccountId, returned.State.AccountId);
        // The flag was confirmed to the player, so it must be there whichever of the files the
        // server reads.
        Assert.True(returned.State.Flags!.Single()!.Value);
    }

    [Fact]
    public async Task Two_players_on_one_device_make_a_conflict_that_the_game_settles()
    {
        await using GameServer server = await GameServer.Start(m_folder.Path);
        using Visitor anna = await Visitor.Enter(server, "Anna"), ben = await Visitor.Enter(server, "Ben");
        (long annas, long bens) = (anna.State.AccountId, ben.State.AccountId);
        // The device account leads to Anna and the GameId to Ben, so one login points to two
        // accounts.
        using var both = new Visitor(server, "Anna") { GameId = ben.GameId };
        LoginResult conflict = await both.Login();
        Assert.True(conflict.Conflict);
        // Until the player has chosen, the server gives neither a state nor a token, only both
        // states to choose from.
        Assert.Null(conflict.State);
        Assert.Null(conflict.AccessToken);
        Assert.Equal([annas, bens], conflict.ConflictStates!.Select(state => state!.AccountId));
        // The id passed to Login is the choice. The next login passes none and must still arrive
        // at Ben.
        Assert.Equal(bens, (await both.Login($"{bens}")).State!.AccountId);
        Assert.Equal(bens, (await both.Login()).State!.AccountId);
        // Ends the server early so that the next one can open the folder. The await using disposes
        // it again at the end of the test, so DisposeAsync has to bear a second call.
        await server.DisposeAsync();
        await using GameServer again = await GameServer.Start(m_folder.Path);
        using Visitor returned = await Visitor.Enter(again, "Anna");
        // Anna's device account now leads to Ben's player, and this has to be on the disk as well.
        Assert.Equal(bens, returned.AccountId);
    }

    [Fact]
    public async Task A_code_lets_a_second_device_play_the_same_player_once_and_not_for_long()
    {
        await using GameServer server = await GameServer.Start(m_folder.Path);
        using Visitor anna = await Visitor.Enter(server, "desk"), tablet = await Visitor.Enter(server, "tablet"), ben = await Visitor.Enter(server, "Ben");
        // A player can get a code for their own account only, not for Ben's.
        await anna.Fail("/AccountLinkCode", new LinkCodeRequest { AccountId = ben.AccountId }, ErrorCodes.InvalidParameters);
        string code = await IssueCode(anna);
        Assert.Equal(server.Game.Settings.AccountLinkCodeLength, code.Length);
        // The device named here is already tied to Ben. The refusal must not use up the code, as
        // the next line redeems the same one.
        await tablet.Fail("/AccountLink", Link("Ben", code), ErrorCodes.AccountLinkAlreadyLinkedDeviceApple);
        Assert.Equal(anna.AccountId, (await tablet.Ask("/AccountLink", Link("tablet", code))).LinkAccountResult!.AccountId);
        // The tablet has redeemed the code, so it is unknown to the next one who tries it.
        await ben.Fail("/AccountLink", Link("Ben", code), ErrorCodes.AccountLinkCodeNotFound);
        // Without the GameId only the device account is left to go by, and it must lead to Anna's
        // account, no longer to the tablet's first one.
        tablet.GameId = null;
        Assert.Equal(anna.AccountId, (await tablet.Login()).State!.AccountId);

        // The tablet's AccountId is Anna's since that login, so the code is for her account again.
        // This one is left unused until ten minutes have passed.
        code = await IssueCode(tablet);
        server.Clock.Advance(TimeSpan.FromMinutes(10));
        await ben.Fail("/AccountLink", Link("Ben", code), ErrorCodes.AccountLinkCodeNotFound);
    }

    [Fact]
    public async Task A_device_is_tied_to_one_player_only()
    {
        await using GameServer server = await GameServer.Start(m_folder.Path);
        using Visitor anna = await Visitor.Enter(server, ""), ben = await Visitor.Enter(server, "Ben");
        // The second value reports that the device belongs to another player, the first that the
        // player already has another device. "Ben" is taken, "Anna" is free and may be registered
        // twice, and Ben cannot add "tablet" to the device he has.
        Assert.Equal((false, true), await Register(anna, "Ben"));
        Assert.Equal((false, false), await Register(anna, "Anna"));
        Assert.Equal((false, false), await Register(anna, "Anna"));
        Assert.Equal((true, false), await Register(ben, "tablet"));
        using Visitor returned = await Visitor.Enter(server, "Anna");
        Assert.Equal(anna.AccountId, returned.AccountId);
    }

    [Fact]
    public async Task A_deleted_player_is_gone_from_the_device_and_after_a_restart()
    {
        long id;
        await using (GameServer server = await GameServer.Start(m_folder.Path))
        {
            using Visitor anna = await Visitor.Enter(server, "Anna"), ben = await Visitor.Enter(server, "Ben");
            id = anna.AccountId;
            // Ties the session "today" to Anna's account, which is how the deletion can find lines
            // that do not contain her id.
            await anna.Do("/PlayerSetAnalyticsSessionData", new SetAnalyticsSessionDataRequest { SessionId = "today" }, UpdateTypes.SetAnalyticsSessionData);
            string ways = $$"""{"af_customer_user_id":"{{ben.AccountId}}"}""", others = """{"session":{"session_id":"of Ben"}}""";
            File.WriteAllLines(Path.Combine(m_folder.Path, "attribution.jsonl"), [$$"""{"af_customer_user_id":"{{id}}"}""", ways]);
            // Only the line of Ben's session may stay. "today" is Anna's current session, and
            // "yesterday" is known as hers by the hexadecimal id in its second line, so its first
            // line must go too. The torn last line is no valid JSON and still has to be found by
            // the id.
            File.WriteAllLines(Path.Combine(m_folder.Path, "analytics.jsonl"),
            [
                """{"session":{"session_id":"today"}}""", """{"session":{"session_id":"yesterday"}}""", others, $$"""{"session":{"session_id":"yesterday"},"eventDetail":{"reference_id":"{{id:x}}.17"},"eventName":"resource_change"}""",
                $$"""{"eventDetail":{"reference_id":"{{id:x}}.18"},"sess""",          // the server had ended while it wrote this
            ]);
            string file = m_folder.Accounts.Single(path => path.Contains($"{id}", StringComparison.Ordinal));
            // Leaves a copy among the damaged files, which the deletion has to remove as well. The
            // running server still knows the account, so Anna can ask for it.
            File.WriteAllText(file, "torn");
            new AccountFile(Path.GetDirectoryName(file)!, id).Read();               // sets the damaged file aside
            Assert.Single(Directory.GetFiles(Path.Combine(m_folder.Path, "accounts", "damaged"), $"{id}*"));
            Assert.Null((await anna.Ask("/AccountDelete", new DeleteAccountRequest())).Error);
            using HttpResponseMessage answer = await anna.Post("/PlayerStateRefresh", []);
            Assert.Equal((HttpStatusCode)440, answer.StatusCode);
            // Of both logs exactly the lines that concern Ben remain.
            Assert.Equal([ways, others], [.. File.ReadAllLines(Path.Combine(m_folder.Path, "attribution.jsonl")), .. File.ReadAllLines(Path.Combine(m_folder.Path, "analytics.jsonl"))]);
            // This looks at the paths of the files, not at their contents: no name may still hold
            // the id.
            Assert.All(Directory.GetFiles(m_folder.Path, "*", SearchOption.AllDirectories), file => Assert.DoesNotContain($"{id}", file, StringComparison.Ordinal));
        }
        await using GameServer again = await GameServer.Start(m_folder.Path);
        using Visitor returned = await Visitor.Enter(again, "Anna");
        Assert.NotEqual(id, returned.AccountId);
    }

    /// <summary>A server for friends that strangers fill.</summary>
    [Fact]
    public void Only_who_has_left_without_having_done_anything_makes_room()
    {
        // Times are in milliseconds. The 2000 accounts logged in long before Now, so their age
        // alone would make them candidates for removal.
        const long Now = 10_000_000, LongAgo = 1000;
        var accounts = new AccountStore(m_folder.Path);
        Account[] all = [.. Enumerable.Range(0, 2000).Select(i => accounts.Add(new PlayerState { LastLoginTime = LongAgo }, Now))];
        // Finishing a change, even an empty one, marks the account as one that has done something.
        Array.ForEach(all, player => new StateChange(player).Finish(UpdateTypes.SetFlag, Now, evenIfEmpty: true));
        accounts.Add(new PlayerState { LastLoginTime = Now - 1000 }, Now);
        // At Now nobody can go: the 2000 have done something, and the last one came only a second
        // ago.
        Assert.False(accounts.MakeRoom(Now));
        // Eleven minutes later the newcomer's login is 661,000 milliseconds old. It has done
        // nothing, so it makes room, and just the 2000 remain.
        Assert.True(accounts.MakeRoom(Now + (11 * 60_000)));
        Assert.Equal(all.OrderBy(player => player.Id), accounts.All.OrderBy(player => player.Id));
    }

    [Fact]
    public async Task Updates_come_until_they_are_confirmed()
    {
        await using GameServer server = await GameServer.Start(m_folder.Path);
        using Visitor anna = await Visitor.Enter(server);
        var request = new SetFlagRequest { Flag = Flags.AdvertInterstitialDisabled, Value = true };
        // The first update is not confirmed when the second request is made, so the second answer
        // carries both, the older one first.
        Result first = await anna.Ask("/PlayerSetFlag", request), second = await anna.Ask("/PlayerSetFlag", request);
        Assert.Equal(2, second.StateUpdates!.Length);
        // The times must differ strictly, however quickly the requests follow each other.
        Assert.True(second.StateUpdates[0]!.Time < second.StateUpdates[1]!.Time);
        // A login shows the waiting updates but does not count as confirming them.
        Assert.Equal(2, (await anna.Login()).State!.UnseenUpdates!.Length);
        await anna.Confirm(first);
        Assert.Equal(second.StateUpdates[1]!.UpdateId, (await anna.Ask("/PlayerGetUpdates", new GetUpdatesRequest())).StateUpdates!.Single()!.UpdateId);
        await anna.Confirm(second);
        Assert.Null((await anna.Ask("/PlayerGetUpdates", new GetUpdatesRequest())).StateUpdates);
        // With this fault the server hands out the last update once more although it has been
        // confirmed, so a game can be tested against repeated updates.
        server.Faults.Add("/PlayerGetUpdates", Fault.Twice);
        Assert.Equal(second.StateUpdates[1]!.UpdateId, (await anna.Ask("/PlayerGetUpdates", new GetUpdatesRequest())).StateUpdates!.Single()!.UpdateId);
    }

    private static async Task<string> IssueCode(Visitor player) => (await player.Ask("/AccountLinkCode", new LinkCodeRequest { AccountId = player.AccountId })).LinkCodeResult!.Code!;

    private static LinkAccountRequest Link(string device, string code) =>
        new() { Identity = new Identity { DeviceAccountType = DeviceAccountTypes.IOSGameCenter, DeviceAccountId = device }, LinkCode = code };

    /// <summary>
    /// Turns the answer into a pair, so that a test can compare both conflicts at once.
    /// </summary>
    private static async Task<(bool Account, bool ExternalAccount)> Register(Visitor player, string device)
    {
        RegisterDeviceAccountResult result = (await player.Ask("/AccountRegisterDeviceAccount", new RegisterDeviceAccountRequest { DeviceAccountType = DeviceAccountTypes.IOSGameCenter, DeviceAccountId = device })).RegisterDeviceAccountResult!;
        return (result.AccountConflict, result.ExternalAccountConflict);
    }
}
