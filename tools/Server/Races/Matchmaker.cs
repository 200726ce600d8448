using ClientDataApi;
using RaceServerAPI;
using Server.Accounts;
using Server.Boards;
using Server.Rules;
using StateServerApi;
using Tarvo.Enums;

namespace Server.Races;

/// <summary>Brings players together who want the same kind of race, and fills up with computer drivers.</summary>
internal sealed class Matchmaker(GameServer server)
{
    /// <summary>Milliseconds that a player waits for others, and after which one who does not ask any more is forgotten.</summary>
    private const long PatienceForOthers = 5_000, PatienceForQuestions = 10_000;

    /// <summary>Milliseconds after which somebody whose game is silent is not there any more.</summary>
    private const long PatienceForSilence = 30_000;

    /// <summary>Players whose leagues lie further apart do not meet: one of them could only lose.</summary>
    private const int MostLeaguesApart = 2;

    private readonly Lock m_lock = new();
    private readonly Dictionary<long, Seeker> m_seekers = [];

    /// <summary>Puts a player in the queue, or tells one who is there how far it has come.</summary>
    /// <param name="account">Who wants to race.</param>
    /// <param name="request">What kind of race.</param>
    /// <param name="name">What the others are to read; null for no name.</param>
    public StartRaceResult Search(Account account, StartRaceRequest request, string? name)
    {
        lock (m_lock)
        {
            long now = server.Clock.Now;
            foreach (Seeker gone in m_seekers.Values.Where(one => now - one.LastAsked > PatienceForQuestions).ToArray())
            {
                m_seekers.Remove(gone.Account.Id);
            }
            // a token of 0 begins a search anew
            if (!m_seekers.TryGetValue(account.Id, out Seeker? seeker) || request.MatchmakingToken != seeker.Token)
            {
                seeker = m_seekers[account.Id] = new Seeker(account, LeagueOf(account).TierIndex, request, name, server.Chance.Between(1, int.MaxValue - 1), now);
            }
            seeker.LastAsked = now;
            if (seeker.Race is null)
            {
                TryMatch(seeker, now);
            }
            if (seeker.Race is not { } race)
            {
                return new StartRaceResult
                {
                    MatchPlayersWaiting = m_seekers.Values.Count(one => one.Suits(seeker)),
                    MatchmakingToken = seeker.Token,
                    DebugJson = request.Debug ? $$"""{"League":{{seeker.League}},"SecondsWaited":{{(now - seeker.Since) / 1000}}}""" : null,
                };
            }
            return new StartRaceResult
            {
                Success = true,
                Id = race.Id,
                Host = server.Races.Url,
                Token = race.Teams.First(team => team.AccountId == account.Id).Token,
                HostTier = seeker.HostTier,
                MatchmakingToken = seeker.Token,
            };
        }
    }

    /// <summary>Takes a player out of the queue; false if their race stands already.</summary>
    public bool Cancel(Account account)
    {
        lock (m_lock)
        {
            return m_seekers.TryGetValue(account.Id, out Seeker? seeker) && seeker.Race is null && m_seekers.Remove(account.Id);
        }
    }

    /// <summary>Opens a race when enough players are there, or the first one has waited long enough.</summary>
    private void TryMatch(Seeker seeker, long now)
    {
        RaceModeDefinition mode = server.Game.Definitions.RaceMode!.First(one => one!.RaceMode == seeker.Request.RaceMode)!;
        List<Seeker> players = FindCompany(seeker, mode.Teams);
        if (players.Count < mode.Teams && now - players[0].Since < PatienceForOthers && IsAnybodyElseThere(players, now))
        {
            return;
        }
        BoardRound? week = mode.RaceMode == RaceMode.TimeTrial1P ? FindWeek(seeker.Request.LeaderboardUniqueId, now) : null;
        List<RaceTeam> teams = [.. players.Select(one => TryMakeTeam(one, mode)).OfType<RaceTeam>()];
        if (teams.Count < players.Count)
        {
            Call.Require(m_seekers.ContainsKey(seeker.Account.Id), ErrorCodes.InvalidParameters);
            return;                                                         // the others are matched when they ask again
        }
        Open(players, teams, mode, seeker.Request.GameplayModifiers ?? [], week);
    }

    /// <summary>Those who can race the seeker and each other, the first who came first.</summary>
    private List<Seeker> FindCompany(Seeker seeker, int most)
    {
        List<Seeker> players = [];
        foreach (Seeker one in m_seekers.Values.Where(one => one.Suits(seeker)).OrderBy(one => one.Since))
        {
            if (players.Count < most && players.TrueForAll(one.Suits))
            {
                players.Add(one);
            }
        }
        return players;
    }

    /// <summary>Opens a race on a course of the lowest league among its players, or of the week.</summary>
    private void Open(List<Seeker> players, List<RaceTeam> teams, RaceModeDefinition mode, GameplayModifier[] modifiers, BoardRound? week)
    {
        TierDefinition tier = players.Select(one => LeagueOf(one.Account)).MinBy(one => one.TierIndex)!;
        Tracks track = week is null ? PickCourse(tier, [.. players.Select(one => one.Account)]) : Trials.CourseOf(server.Game, week).Track;
        PlayerInformation? leader = Racers.FindLeader(server.Game, modifiers);
        Racers.FillUp(server, teams, leader, mode, like: players[0].Account.State);
        var race = new RaceSetup
        {
            Track = server.Game.Definitions.Tracks!.First(one => one!.Track == track)!.SceneName!,
            Laps = week is null ? tier.LeagueRaceLaps : Trials.LapsOf(server.Game, week),
            BoardRound = week?.UniqueId ?? 0,
            Mode = mode.RaceMode,
            Modifiers = modifiers,
            Leader = leader,
            Teams = teams,
        };
        if (week is null)
        {
            TrophyRules.Project(server, race);
        }
        server.Races.Open(race);
        foreach (Seeker player in players)
        {
            (player.Race, player.HostTier) = (race, week is null ? tier.Tier : Tiers.Tier0);     // times are compared across leagues
        }
    }

    /// <summary>Whether there are players who may still come: nobody waits on an empty server, or for those who have just begun to race or never meet them.</summary>
    private bool IsAnybodyElseThere(List<Seeker> players, long now) => server.Accounts.All.Any(other => other.LastCall > 0 && now - other.LastCall < PatienceForSilence
        && players.TrueForAll(player => player.Account != other && player.CanMeet(other, LeagueOf(other).TierIndex)) && !server.Races.IsRacing(other.Id));

    private TierDefinition LeagueOf(Account account) => TrophyRules.League(server, account.State);

    /// <summary>
    /// A course of the league that the fewest of the players have had in their round, and rather none that they have just driven. A round is over when a player has
    /// had all of them.
    /// </summary>
    private Tracks PickCourse(TierDefinition tier, Account[] players)
    {
        foreach (Account player in players.Where(player => !tier.TracksInRotation!.Except(player.TracksOfRound).Any()))
        {
            player.TracksOfRound = [];
        }
        Tracks chosen = server.Chance.Pick<Tracks>([.. tier.TracksInRotation!
            .GroupBy(track => (players.Count(player => player.TracksOfRound.Contains(track)), players.Count(player => player.LastTrack == track))).MinBy(courses => courses.Key)!]);
        foreach (Account player in players)
        {
            (player.LastTrack, player.TracksOfRound) = (chosen, [.. player.TracksOfRound.Union([chosen])]);
        }
        return chosen;
    }

    /// <summary>A player whose team cannot be made leaves the queue alone.</summary>
    private RaceTeam? TryMakeTeam(Seeker player, RaceModeDefinition mode)
    {
        try
        {
            return server.Races.MakeTeam(player.Account.Id, player.Name, mode.CharactersPerTeam);
        }
        catch (Exception failure)
        {
            Console.Error.WriteLine($"{player.Account.Id} cannot race: {failure}");
            m_seekers.Remove(player.Account.Id);
            return null;
        }
    }

    /// <summary>The present week of time trials. A game that still shows another one has to look again.</summary>
    private BoardRound FindWeek(int shown, long now)
    {
        BoardRound week = Board.TimeTrial.RoundAt(server, now)!;
        Call.Require(shown == 0 || shown == week.UniqueId, ErrorCodes.RaceMissingLeaderboadUniqueId);
        return week;
    }

    /// <summary>A player in the queue.</summary>
    private sealed class Seeker(Account account, int league, StartRaceRequest request, string? name, int token, long since)
    {
        public Account Account => account;

        public int League => league;

        public StartRaceRequest Request => request;

        public int Token => token;

        public long Since => since;

        /// <summary>As the others read it.</summary>
        public string? Name { get; } = name;

        public long LastAsked { get; set; }

        public RaceSetup? Race { get; set; }

        public Tiers HostTier { get; set; }

        /// <summary>Whether two players can be in the same race.</summary>
        public bool Suits(Seeker other) => this == other || (Race is null && CanMeet(other.Account, other.League) && request.RaceMode == other.Request.RaceMode
            && request.ApiVersion == other.Request.ApiVersion && (request.GameplayModifiers ?? []).Order().SequenceEqual((other.Request.GameplayModifiers ?? []).Order()));

        /// <summary>Whether this player and another one who may come are about as good, and neither keeps the other waiting.</summary>
        public bool CanMeet(Account other, int otherLeague) => Math.Abs(league - otherLeague) <= MostLeaguesApart && !account.LoadsTooLong && !other.LoadsTooLong;
    }
}
