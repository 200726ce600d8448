using System.Security.Cryptography;
using Server.Rules;
using StateServerApi;
using Tarvo.Enums;

namespace Server.Races;

/// <summary>All rooms of friends. They live in memory alone, and one request at a time looks at them.</summary>
internal sealed class Lobbies(GameServer server)
{
    private const int CodeLength = 4, MostLobbies = 100;

    /// <summary>Rooms that a player can open in a minute, and codes that lead nowhere.</summary>
    private const int MostOpened = 5, MostMisses = 10;

    /// <summary>Without vowels no code is a word.</summary>
    private const string Letters = "bcdfghjklmnpqrstvwxz";

    /// <summary>Milliseconds in which those who sat in a room that closed can still hear why.</summary>
    private const long MemoryOfClosed = 60_000;

    private readonly Lock m_lock = new();
    private readonly Dictionary<string, Lobby> m_lobbies = [];
    private readonly MinuteCounts m_opened = new(MostOpened), m_misses = new(MostMisses);

    /// <summary>Opens a room for a player, who leaves any other one.</summary>
    public PrivateLobbyResult Open(LobbyMember host, int version, PrivateLobbyRaceSetup setup)
    {
        lock (m_lock)
        {
            long now = Advance();
            Call.Require(!m_opened.IsFull(host.Id, now), ErrorCodes.PrivateLobbyCodeGenerationFailed);
            m_opened.Add(host.Id, now);
            LeaveAll(host.Id, now);
            Call.Require(m_lobbies.Values.Count(lobby => lobby.Closed == 0) < MostLobbies, ErrorCodes.PrivateLobbyCodeGenerationFailed);
            string code;
            do
            {
                code = RandomNumberGenerator.GetString(Letters, CodeLength);
            }
            while (m_lobbies.ContainsKey(code));
            var lobby = new Lobby(server, code, version) { Setup = setup };
            return Enter(m_lobbies[code] = lobby, host, now);
        }
    }

    /// <summary>Lets a player into a room, who leaves any other one. Who sits there already keeps the seat.</summary>
    public PrivateLobbyResult Join(string? code, LobbyMember guest, int version)
    {
        lock (m_lock)
        {
            long now = Advance();
            Lobby lobby = Call.Require(Seek(code, guest.Id, now), ErrorCodes.PrivateLobbyNotFound);
            if (lobby.Find(guest.Id) is { } seated)
            {
                seated.LastAsked = now;
                return lobby.Describe();
            }
            Call.Require(version == lobby.Version, ErrorCodes.PrivateLobbyIncompatibleClientVersion);
            Call.Require(lobby.Members.Count < lobby.Mode.Teams, ErrorCodes.PrivateLobbyFull);
            Call.Require(lobby.Status == PrivateLobbyStatus.Open, ErrorCodes.PrivateLobbyUnexpectedStatus);
            LeaveAll(guest.Id, now);
            return Enter(lobby, guest, now);
        }
    }

    /// <summary>Has a rule look at a room for one of its members, and returns what it makes of it.</summary>
    public T Ask<T>(string? code, long player, Func<Lobby, LobbyMember, long, T> rule)
    {
        lock (m_lock)
        {
            m_lobbies.GetValueOrDefault(code ?? "")?.Find(player)?.LastAsked = server.Clock.Awake;      // who asks is not gone, however long that took
            long now = Advance();
            Lobby lobby = Call.Require(m_lobbies.GetValueOrDefault(code ?? ""), ErrorCodes.PrivateLobbyNotFound);
            Call.Require(lobby.Closed == 0, ErrorCodes.PrivateLobbyHostDisconnected);
            LobbyMember member = Call.Require(lobby.Find(player), ErrorCodes.PrivateLobbyCallerNotFromLobby);
            return rule(lobby, member, now);
        }
    }

    /// <summary>The room to which a code leads a player. Who misses again and again is guessing, and finds none for a while.</summary>
    private Lobby? Seek(string? code, long player, long now)
    {
        if (m_misses.IsFull(player, now))
        {
            return null;
        }
        if (m_lobbies.GetValueOrDefault(code ?? "") is { Closed: 0 } lobby && !lobby.HasThrownOut(player))
        {
            return lobby;
        }
        m_misses.Add(player, now);
        return null;
    }

    private static PrivateLobbyResult Enter(Lobby lobby, LobbyMember member, long now)
    {
        member.LastAsked = now;
        lobby.Add(member);
        return lobby.Describe();
    }

    private void LeaveAll(long player, long now)
    {
        foreach (Lobby lobby in m_lobbies.Values.Where(lobby => lobby.Closed == 0))
        {
            if (lobby.Find(player) is { } member)
            {
                lobby.Remove(member, now);
            }
        }
    }

    /// <summary>Brings all rooms up to the present, and returns it.</summary>
    private long Advance()
    {
        long now = server.Clock.Awake;
        foreach (Lobby lobby in m_lobbies.Values.ToArray())
        {
            lobby.Advance(now);
            if (lobby.Closed != 0 && now - lobby.Closed >= MemoryOfClosed)
            {
                m_lobbies.Remove(lobby.Code);
            }
        }
        return now;
    }
}
