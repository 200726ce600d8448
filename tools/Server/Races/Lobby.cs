using ClientDataApi;
using RaceServerAPI;
using Server.Accounts;
using StateServerApi;
using Tarvo.Enums;

namespace Server.Races;

/// <summary>
/// A room in which friends meet for one race after the other. It belongs to who opened it, and closes without them.
/// Nothing here runs by itself: <see cref="Advance"/> brings the room up to the time of each request.
/// </summary>
internal sealed class Lobby(GameServer server, string code, int version)
{
    /// <summary>Milliseconds: how long a game may be silent in an open room, how long the race waits for all to confirm, and how long the first who wants another one waits for the others.</summary>
    private const long PatienceForGames = 30_000, PatienceForConfirmations = 10_000, PatienceForRematch = 40_000;

    /// <summary>Milliseconds after which a game that says nothing keeps nobody from another race. A lost one may return to a race for as long.</summary>
    private const long PatienceForTheLost = 10_000;

    private readonly List<LobbyMember> m_members = [];
    private readonly HashSet<long> m_thrownOut = [];
    private PrivateLobbyStatus m_status = PrivateLobbyStatus.Open;
    private Race? m_race;
    private long m_raceOpened;

    /// <summary>Until when those who want another race wait for the others; 0 while nobody does.</summary>
    private long m_rematchExpires;

    public string Code => code;

    /// <summary>The race protocol of the host's game.</summary>
    public int Version => version;

    public required PrivateLobbyRaceSetup Setup { get; init; }

    /// <summary>When the room closed; 0 as long as it is there.</summary>
    public long Closed { get; private set; }

    public IReadOnlyList<LobbyMember> Members => m_members;

    public PrivateLobbyStatus Status => m_status;

    public RaceModeDefinition Mode => server.Game.Definitions.RaceMode!.First(mode => mode!.RaceMode == Setup.Mode)!;

    /// <summary>The race that is being driven or has just been, for those who take part in it.</summary>
    public Race? Race => m_race;

    public LobbyMember? Find(long id) => m_members.Find(member => member.Id == id);

    public void Add(LobbyMember member) => m_members.Add(member);

    /// <summary>Takes somebody out. The host takes the room along.</summary>
    public void Remove(LobbyMember member, long now)
    {
        m_members.Remove(member);
        Closed = member.Role == PrivateLobbyRole.Host ? now : Closed;
    }

    /// <summary>Takes somebody out for good.</summary>
    public void ThrowOut(LobbyMember member, long now)
    {
        m_thrownOut.Add(member.Id);
        Remove(member, now);
    }

    public bool HasThrownOut(long id) => m_thrownOut.Contains(id);

    /// <summary>Does what time has brought about since the last request.</summary>
    public void Advance(long now)
    {
        if (Closed != 0)
        {
            return;
        }
        if (m_status == PrivateLobbyStatus.RaceStarting && (AllAre(PrivateLobbyPlayerStatus.WaitingForPlayers) || now - m_raceOpened >= PatienceForConfirmations))
        {
            m_status = PrivateLobbyStatus.RaceActive;
            SetAll(PrivateLobbyPlayerStatus.Racing);
        }
        bool isRaceOver = m_status == PrivateLobbyStatus.RaceActive && server.Races.Find(m_race!.Setup.Id) is null;
        if (isRaceOver)
        {
            LobbyMember[] here = [.. m_members.Where(member => !member.IsComputer && SilenceOf(member, now) < PatienceForTheLost)];
            m_rematchExpires = m_rematchExpires == 0 && Array.Exists(here, member => member.WantsRematch) ? now + PatienceForRematch : m_rematchExpires;
            bool isDecided = m_rematchExpires != 0 && (now >= m_rematchExpires || Array.TrueForAll(here, member => member.WantsRematch));
            if (here.Length > 0 && isDecided)
            {
                Reopen(here, now);
            }
        }
        if (isRaceOver || m_status == PrivateLobbyStatus.Open)
        {
            foreach (LobbyMember silent in m_members.FindAll(member => !member.IsComputer && SilenceOf(member, now) >= PatienceForGames))
            {
                Remove(silent, now);
            }
        }
    }

    /// <summary>Opens the race for all who are there; computers drive for the rest.</summary>
    public void Start(long now)
    {
        RaceModeDefinition mode = Mode;
        List<RaceTeam> teams = [.. m_members.Where(member => !member.IsComputer).Select(member =>
            new RaceTeam(member.Id, isComputer: false, Racers.From(server.Game, StateOf(member), mode.CharactersPerTeam, member.Name)))];
        GameplayModifier[] modifiers = Setup.GameplayModifiers ?? [];
        PlayerInformation? leader = Racers.FindLeader(server.Game, modifiers);
        Racers.FillUp(server, teams, leader, mode, like: StateOf(m_members[0]));
        m_race = server.Races.Open(new RaceSetup
        {
            Track = server.Game.Definitions.Tracks!.First(track => track!.Track == Setup.Track)!.SceneName!,
            Laps = Setup.Laps,
            Type = RaceType.Private,
            Mode = Setup.Mode,
            Modifiers = modifiers,
            Leader = leader,
            Teams = teams,
        });
        (m_status, m_raceOpened, m_rematchExpires) = (PrivateLobbyStatus.RaceStarting, now, 0);
    }

    /// <summary>The whole room, as every request is answered: a game drops whoever is missing.</summary>
    public PrivateLobbyResult Describe() => new()
    {
        LobbyCode = code,
        LobbySetup = new PrivateLobbySetup { Status = m_status, ApiVersion = version, RaceId = m_race?.Setup.Id },
        RaceSetup = new PrivateLobbyRaceSetup { Track = Setup.Track, Laps = Setup.Laps, Mode = Setup.Mode, Balance = Setup.Balance, GameplayModifiers = Setup.GameplayModifiers },
        PlayerSetups = [.. m_members.Select(member => new PrivateLobbyPlayerSetup
        {
            PlayerId = member.Id,
            Role = member.Role,
            Status = member.Status,
            CharacterLoadout = member.Drivers,
            GlimletLoadout = member.PowerUps,
            PlayerName = member.Name,
        })],
        RematchSetup = m_status != PrivateLobbyStatus.RaceActive ? null : new PrivateLobbyRematchSetup
        {
            PlayerIds = [.. m_members.Where(member => member.WantsRematch).Select(member => member.Id)],
            ExpiryMs = m_rematchExpires == 0 ? 0 : m_rematchExpires + server.Clock.Now - server.Clock.Awake,
        },
    };

    /// <summary>How long nothing has been heard of a player's game, neither here nor in the race.</summary>
    private long SilenceOf(LobbyMember member, long now)
    {
        long sinceAsked = now - member.LastAsked;
        RaceTeam? team = m_race?.Setup.Teams.First(team => team.AccountId == member.Id);
        return team is null ? sinceAsked : team.Link is not null ? 0 : Math.Min(sinceAsked, server.Races.Now - team.LostSince);
    }

    /// <summary>After a race the room is there for all who still play, whether they have made up their mind or not.</summary>
    /// <param name="here">The players whose games are not silent.</param>
    /// <param name="now">When that is.</param>
    private void Reopen(LobbyMember[] here, long now)
    {
        foreach (LobbyMember gone in m_members.FindAll(member => !member.IsComputer && !here.Contains(member)))
        {
            Remove(gone, now);
        }
        foreach (LobbyMember member in m_members)
        {
            (member.WantsRematch, member.LastAsked) = (false, now);
        }
        SetAll(PrivateLobbyPlayerStatus.Idle);
        (m_status, m_race) = (PrivateLobbyStatus.Open, null);
    }

    /// <summary>A player's state with the sets chosen here, and with equal levels if the host wants them.</summary>
    private PlayerState StateOf(LobbyMember member)
    {
        PlayerState state = server.Accounts.Find(member.Id)?.CopySettledState() ?? server.Game.MakeOfflinePlayer();
        state.ActiveCharacterLoadout = member.Drivers != 0 ? member.Drivers : state.ActiveCharacterLoadout;
        state.ActiveGlimletLoadout = member.PowerUps != 0 ? member.PowerUps : state.ActiveGlimletLoadout;
        if (Setup.Balance > 0 && EqualLevel is { } level)
        {
            foreach (PlayerStash? cards in state.Glimlets!.SelectMany(powerUp => powerUp!.Stashes ?? []).Where(cards => cards!.Level > 0))
            {
                cards!.Level = level;
            }
        }
        return state;
    }

    /// <summary>The level that every power-up counts as when levels are equal.</summary>
    private int? EqualLevel => server.Game.Definitions.RaceBalance?.FirstOrDefault(balance => balance!.RaceType == RaceType.Private) is { } rules
        ? server.Game.Definitions.RaceGlimletBalance?.FirstOrDefault(balance => balance!.RaceGlimletBalance == rules.GlimletBalance)?.Level : null;

    private bool AllAre(PrivateLobbyPlayerStatus status) => m_members.TrueForAll(member => member.IsComputer || member.Status == status);

    private void SetAll(PrivateLobbyPlayerStatus status)
    {
        foreach (LobbyMember member in m_members.Where(member => !member.IsComputer))
        {
            member.Status = status;
        }
    }
}
