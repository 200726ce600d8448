using System.Globalization;
using Corvane.App;
using Corvane.Backend;
using Corvane.Platform;
using Corvane.Screens.App;
using Corvane.Screens.Flow;
using Corvane.Screens.Lobby;
using Corvane.Ui.Framework;
using Engine;
using Pictures.Commands;
using Quillon;
using Server;
using Server.Accounts;
using Server.Faults;
using Server.Races;
using Server.Rules;
using StateServerApi;
using Tarvo.Enums;
using PlayerStateManager = Corvane.Backend.Player.PlayerStateManager;
using Resource = StateServerApi.Resource;

namespace Pictures;

/// <summary>A server for one game that is looked at, with a new player.</summary>
internal static class OnlineStart
{
    /// <summary>Seconds after which it is told why the player is not at home.</summary>
    private const double Patience = 20;

    private static GameServer? s_server;

    private static Account Own => s_server!.Accounts.Find(AccountManager.AccountId)!;

    /// <summary>Lets the server know what the player was given, so that it can be spent.</summary>
    public static void Tell(PlayerStateDelta given)
    {
        if (s_server is null)
        {
            return;
        }
        PlayerState state = Own.State;
        foreach (Resource? resource in given.Resources ?? [])
        {
            state.Resource(resource!.Type).Amount = resource.Amount;
        }
        foreach (PlayerGlimlet? powerUp in given.Glimlets ?? [])
        {
            (PlayerStash held, PlayerStash stash) = (state.Cards(powerUp!.Type), powerUp.Stashes![0]!);
            (held.Level, held.Amount) = (stash.Level, stash.Amount);
        }
        foreach (PlayerCharacter? driver in given.Characters ?? [])
        {
            state.Character(driver!.Type).Rank = driver.Rank;
        }
        if (given.Chests is { } boxes)
        {
            state.Chests = [.. (state.Chests ?? []).Where(box => !Array.Exists(boxes, one => one!.Type == box!.Type)), .. boxes.Select(box => box!.Copy())];
        }
        if (given.Quests is { } quests)
        {
            state.Quests = [.. (state.Quests ?? []).Where(quest => !Array.Exists(quests, one => one!.Type == quest!.Type)), .. quests.Select(quest => quest!.Copy())];
        }
    }

    /// <summary>Lets time pass on the server.</summary>
    public static void Pass(TimeSpan time)
    {
        s_server!.Clock.Advance(time);
        ServerTime.RefreshServerTime();
        PlayerStateManager.Instance!.DoGetNewUpdates();
    }

    /// <summary>Lets the next call of a path go wrong, as in "/accounts/login,Ban".</summary>
    public static void Fail(string fault)
    {
        (string path, string name) = (fault.Split(',')[0], fault.Split(',')[^1]);
        s_server!.Faults.Add(path, double.TryParse(name, CultureInfo.InvariantCulture, out double seconds) ? Fault.Late(seconds) : Fault.Parse(name));
    }

    /// <summary>Lets each call go wrong, or none any more.</summary>
    public static void Lose(bool isLost)
    {
        s_server!.Faults.Clear();
        if (isLost)
        {
            s_server.Faults.Add(Fault.Refused);
        }
    }

    /// <summary>Changes what the server keeps of the player, of which the game hears at once.</summary>
    public static void Change(Action<Call> make)
    {
        Account account = Own;
        account.Turn.Wait();
        try
        {
            var change = new StateChange(account);
            make(new Call(s_server!, account));
            change.Finish(Tarvo.Enums.UpdateTypes.AdminChange, s_server!.Clock.Now, evenIfEmpty: false);
        }
        finally
        {
            account.Turn.Release();
        }
        PlayerStateManager.Instance!.DoGetNewUpdates();
    }

    /// <summary>Lets the server have another player, who has won so many races this week.</summary>
    public static void AddPlayer(string name, int wins)
    {
        PlayerState state = s_server!.Game.MakeOfflinePlayer();
        state.PlayerName = name;
        var call = new Call(s_server, s_server.Accounts.Add(state, s_server.Clock.Now));
        for (int i = 0; i < wins; i++)
        {
            BoardRules.CountWin(call);
        }
    }

    /// <summary>Lets friends come into the room that the player has opened. They are ready, and stay for half a minute.</summary>
    public static void Invite(int count)
    {
        GameServer server = s_server!;
        PrivateLobby room = ProcessManager.GetSystem<PrivateRaceManager>()!.Cache.Lobby ?? throw new MistakenCommandException("open a room first, and wait a second for it");
        int free = server.Game.Definitions.RaceMode!.First(mode => mode!.RaceMode == room.Race.Mode)!.Teams - room.Players.Count;
        if (count > free)
        {
            throw new MistakenCommandException($"a room for {room.Race.Mode} has seats for {free} more");
        }
        (string Name, Characters Driver)[] friends = [("Juno", Characters.Bulmo), ("Tamo", Characters.Lirra), ("Ilka", Characters.Pimblet)];
        foreach ((string name, Characters driver) in friends.Take(count))
        {
            PlayerState state = server.Game.MakeOfflinePlayer();
            (state.PlayerName, state.CharacterLoadouts![0]!.CharacterSlots![0]!.Character) = (name, driver);
            long id = server.Accounts.Add(state, server.Clock.Now).Id;
            server.Lobbies.Join(room.Code, new LobbyMember(id, PrivateLobbyRole.Player, name), room.ApiVersion);
            server.Lobbies.Ask(room.Code, id, (_, member, _) => member.Status = PrivateLobbyPlayerStatus.Ready);
        }
    }

    /// <summary>Begins the game.</summary>
    /// <param name="fault">What the server does wrong once, as in "/accounts/login,Ban"; null for nothing.</param>
    /// <param name="hasOtherGames">The server tells of games that are made up.</param>
    /// <param name="kept">Where game and server keep their files.</param>
    public static void Begin(string? fault, bool hasOtherGames, string kept)
    {
        string home = FolderFor("server");
        GameServer server = s_server = Task.Run(() => GameServer.Start(home, seed: 1)).GetAwaiter().GetResult();
        server.Stopping.Register(static () => Environment.Exit(130));        // it takes Ctrl+C from this program
        if (hasOtherGames)
        {
            Directory.CreateSymbolicLink(Path.Combine(home, "other_games"), Path.Combine(AppContext.BaseDirectory, "other_games"));
        }
        HomeServices.Locate(new Uri(server.Url));
        if (fault is not null)
        {
            Fail(fault);
        }
        Paths.Writable = FolderFor("player");
        QXDeviceAccount.SignIn(new GameCenterLocalPlayer("device", "Mika"));
        URLManager.GatekeeperURL = new Uri(server.Url + "/gatekeeper");
        Game.Start();

        string FolderFor(string what) => Directory.CreateDirectory(Path.GetFullPath(Path.Combine(kept, what))).FullName;
    }

    /// <summary>Runs frames until the player is at home, agreeing to what is asked.</summary>
    public static void GoHome(Action runFrame)
    {
        AppFlow.Instance!.SkipsFirstRun = true;
        double told = Time.UnscaledNow + Patience;
        while (!AppFlow.Instance.IsGameReady || MenuSystem.Instance.IsTransitioning)
        {
            Scenes.FindComponent<ConsentDialog>()?.Action_OnConfirmPressed();
            runFrame();
            if (Time.UnscaledNow > told)
            {
                told = double.PositiveInfinity;
                Console.Error.WriteLine($"Home does not come: the game is at {AppFlow.Instance.GetPhase} and says '{Scenes.FindComponent<DialogGeneralInformation>()?.Title.Value}'");
            }
        }
    }
}
