using ClientDataApi;
using Server.Races;
using StateServerApi;
using Tarvo.Enums;

namespace Server.Rules;

/// <summary>Racing with friends in a room of one's own. Every answer holds the whole room.</summary>
internal static class LobbyRules
{
    private const int UsualLaps = 3, MostLaps = 9, EqualLevelsOn = 1, EqualLevelsOff = -1;

    public static Result Create(Call call, CreatePrivateLobbyRequest request)
    {
        RaceMode mode = request.RaceMode == 0 ? RaceMode.Team2P : request.RaceMode;
        Call.Require(IsForFriends(mode), ErrorCodes.PrivateRaceInvalidRaceSetup);
        return Answer(call.Server.Lobbies.Open(new LobbyMember(call.Account.Id, PrivateLobbyRole.Host, NameRule.Take(call, request.PlayerName)), request.ApiVersion, new PrivateLobbyRaceSetup
        {
            Track = call.Game.Definitions.Tracks!.First(IsOnOffer)!.Track,
            Laps = UsualLaps,
            Mode = mode,
            Balance = EqualLevelsOn,
            GameplayModifiers = [],
        }));
    }

    public static Result Join(Call call, JoinPrivateLobbyRequest request)
    {
        if (!request.Bot)
        {
            return Answer(call.Server.Lobbies.Join(request.LobbyCode, new LobbyMember(call.Account.Id, PrivateLobbyRole.Player, NameRule.Take(call, request.PlayerName)), request.ApiVersion));
        }
        return Change(call, request.LobbyCode, (lobby, host, _) =>
        {
            RequireOpen(lobby, call, host, PrivateLobbyPermission.EditBotPlayerSetup);
            Call.Require(lobby.Members.Count < lobby.Mode.Teams, ErrorCodes.PrivateLobbyFull);
            lobby.Add(new LobbyMember(Math.Min(0, lobby.Members.Min(member => member.Id)) - 1, PrivateLobbyRole.Bot, null));
        });
    }

    public static Result SetRace(Call call, UpdatePrivateLobbyRaceSetupRequest request) => Change(call, request.LobbyCode, (lobby, member, _) =>
    {
        RequireOpen(lobby, call, member, PrivateLobbyPermission.EditRaceSetup);
        PrivateLobbyRaceSetup wanted = Call.Require(request.RaceSetup, ErrorCodes.PrivateRaceInvalidRaceSetup), race = lobby.Setup;
        bool isPossible = (wanted.Track == 0 || Array.Exists(call.Game.Definitions.Tracks!, track => track!.Track == wanted.Track && IsOnOffer(track)))
            && wanted.Laps is >= 0 and <= MostLaps
            && (wanted.Mode == 0 || (IsForFriends(wanted.Mode) && Array.Exists(call.Game.Definitions.RaceMode!, mode => mode!.RaceMode == wanted.Mode && mode.Teams >= lobby.Members.Count)))
            && wanted.Balance is 0 or EqualLevelsOn or EqualLevelsOff
            && Array.TrueForAll(wanted.GameplayModifiers ?? [], modifier => Array.Exists(call.Game.Definitions.GameplayModifiers!, one => one!.GameplayModifier == modifier));
        Call.Require(isPossible, ErrorCodes.PrivateRaceInvalidRaceSetup);
        (race.Track, race.Laps) = (wanted.Track != 0 ? wanted.Track : race.Track, wanted.Laps != 0 ? wanted.Laps : race.Laps);
        (race.Mode, race.Balance) = (wanted.Mode != 0 ? wanted.Mode : race.Mode, wanted.Balance != 0 ? wanted.Balance : race.Balance);
        race.GameplayModifiers = wanted.GameplayModifiers ?? race.GameplayModifiers;
    });

    public static Result SetPlayer(Call call, UpdatePrivateLobbyPlayerSetupRequest request) => Change(call, request.LobbyCode, (lobby, member, _) =>
    {
        PrivateLobbyPlayerSetup wanted = Call.Require(request.PlayerSetup, ErrorCodes.InvalidParameters);
        LobbyMember changed = Call.Require(lobby.Find(wanted.PlayerId), ErrorCodes.PrivateLobbyTargetPlayerNotFound);
        RequireOpen(lobby, call, member, changed == member ? PrivateLobbyPermission.EditOwnPlayerSetup
            : changed.IsComputer ? PrivateLobbyPermission.EditBotPlayerSetup : PrivateLobbyPermission.EditOtherPlayerSetup);
        Call.Require(wanted.CharacterLoadout == 0 || call.State.CharacterLoadouts!.Any(set => set!.Type == wanted.CharacterLoadout), ErrorCodes.InvalidParameters);
        Call.Require(wanted.GlimletLoadout == 0 || call.State.GlimletLoadouts!.Any(set => set!.Type == wanted.GlimletLoadout), ErrorCodes.InvalidParameters);
        changed.Drivers = wanted.CharacterLoadout != 0 ? wanted.CharacterLoadout : changed.Drivers;
        changed.PowerUps = wanted.GlimletLoadout != 0 ? wanted.GlimletLoadout : changed.PowerUps;
    });

    public static Result SetReady(Call call, ReadyForPrivateRaceRequest request) => Change(call, request.LobbyCode, (lobby, member, _) =>
    {
        Call.Require(lobby.Status == PrivateLobbyStatus.Open, ErrorCodes.PrivateLobbyUnexpectedStatus);
        member.Status = request.Ready ? PrivateLobbyPlayerStatus.Ready : PrivateLobbyPlayerStatus.Idle;
    });

    /// <summary>Opens the race. Who asks again gets the same one.</summary>
    public static Result QueueRace(Call call, PrivateLobbyRequest request) => Change(call, request.LobbyCode, (lobby, member, now) =>
    {
        RequireRight(call, member, PrivateLobbyPermission.StartRace);
        if (lobby.Status == PrivateLobbyStatus.Open)
        {
            Call.Require(lobby.Members.All(one => one.Status == PrivateLobbyPlayerStatus.Ready), ErrorCodes.PrivateRacePlayersMustBeReady);
            lobby.Start(now);
        }
    });

    /// <summary>Tells a player where the race is.</summary>
    public static Result AcknowledgeRace(Call call, AcknowledgePrivateRaceRequest request) => call.Server.Lobbies.Ask(request.LobbyCode, call.Account.Id, (lobby, member, now) =>
    {
        Call.Require(lobby.Race is { IsOpen: true }, ErrorCodes.PrivateLobbyUnexpectedStatus);
        if (lobby.Status == PrivateLobbyStatus.RaceStarting)
        {
            member.Status = PrivateLobbyPlayerStatus.WaitingForPlayers;
        }
        lobby.Advance(now);
        RaceSetup race = lobby.Race!.Setup;
        Result result = Answer(lobby.Describe());
        result.StartRaceResult = new StartRaceResult
        {
            Success = true,
            Id = race.Id,
            Host = call.Server.Races.Url,
            Token = race.Teams.First(team => team.AccountId == member.Id).Token,
            HostTier = call.Server.Accounts.Find(lobby.Members[0].Id)?.State.Tier ?? call.State.Tier,
        };
        return result;
    });

    public static Result FinishRace(Call call, PrivateLobbyRequest request) => Change(call, request.LobbyCode, (_, member, _) =>
        member.Status = member.Status == PrivateLobbyPlayerStatus.Racing ? PrivateLobbyPlayerStatus.FinishedRace : member.Status);

    public static Result Rematch(Call call, RematchPrivateRaceRequest request) => Change(call, request.LobbyCode, (lobby, member, _) =>
        member.WantsRematch = lobby.Status == PrivateLobbyStatus.RaceActive && request.Accept);

    public static Result Poll(Call call, PrivateLobbyRequest request) => Change(call, request.LobbyCode, (_, _, _) => { });

    /// <summary>Shows what the others in the room drive with.</summary>
    public static Result ShowPlayers(Call call, FetchPrivateLobbyPlayerDetailsRequest request)
    {
        (PrivateLobbyResult room, long[] members) = call.Server.Lobbies.Ask(request.LobbyCode, call.Account.Id, (lobby, _, _) =>
            (lobby.Describe(), lobby.Members.Select(member => member.Id).Intersect(request.PlayerIds ?? []).ToArray()));
        room.LobbyDetails = new PrivateLobbyDetails { PlayerStates = [.. members.Select(call.Server.Accounts.Find).OfType<Accounts.Account>().Select(UpdateRules.ForOthers)] };
        return Answer(room);
    }

    public static Result Kick(Call call, KickPlayerFromPrivateLobbyRequest request) => Change(call, request.LobbyCode, (lobby, member, now) =>
    {
        RequireOpen(lobby, call, member, PrivateLobbyPermission.KickOtherPlayer);
        LobbyMember kicked = Call.Require(lobby.Find(request.PlayerId), ErrorCodes.PrivateLobbyTargetPlayerNotFound);
        Call.Require(kicked.Role != PrivateLobbyRole.Host, ErrorCodes.PrivateLobbyCannotKickHost);
        lobby.ThrowOut(kicked, now);
    });

    public static Result Leave(Call call, PrivateLobbyRequest request) => Answer(call.Server.Lobbies.Ask(request.LobbyCode, call.Account.Id, (lobby, member, now) =>
    {
        lobby.Remove(member, now);
        return new PrivateLobbyResult { LobbyCode = lobby.Code };
    }));

    private static Result Answer(PrivateLobbyResult room) => new() { PrivateLobbyResult = room };

    /// <summary>Applies a rule to a room and shows what has become of it.</summary>
    private static Result Change(Call call, string? code, Action<Lobby, LobbyMember, long> rule) => Answer(call.Server.Lobbies.Ask(code, call.Account.Id, (lobby, member, now) =>
    {
        rule(lobby, member, now);
        lobby.Advance(now);
        return lobby.Describe();
    }));

    private static void RequireRight(Call call, LobbyMember member, PrivateLobbyPermission right) =>
        Call.Require(call.Game.Definitions.PrivateLobbyRoles!.First(role => role!.PrivateLobbyRole == member.Role)!.PrivateLobbyPermission?.Contains(right) == true, ErrorCodes.PrivateLobbyPermissionRequired);

    private static void RequireOpen(Lobby lobby, Call call, LobbyMember member, PrivateLobbyPermission right)
    {
        RequireRight(call, member, right);
        Call.Require(lobby.Status == PrivateLobbyStatus.Open, ErrorCodes.PrivateLobbyUnexpectedStatus);
    }

    private static bool IsOnOffer(TrackDefinition? track) => track!.IncludeInTracksArray;

    private static bool IsForFriends(RaceMode mode) => mode is RaceMode.Team2P or RaceMode.Solo4P;
}
