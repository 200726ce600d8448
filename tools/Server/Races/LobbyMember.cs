using Tarvo.Enums;

namespace Server.Races;

/// <summary>Somebody who sits in a room: a player, or a computer driver whom the host has asked in.</summary>
/// <param name="id">The account, or a negative number for a computer.</param>
/// <param name="role">What they may do there.</param>
/// <param name="name">As the others read it.</param>
internal sealed class LobbyMember(long id, PrivateLobbyRole role, string? name)
{
    public long Id => id;

    public PrivateLobbyRole Role => role;

    public string? Name => name;

    public bool IsComputer => role == PrivateLobbyRole.Bot;

    public PrivateLobbyPlayerStatus Status { get; set; } = role == PrivateLobbyRole.Bot ? PrivateLobbyPlayerStatus.Ready : PrivateLobbyPlayerStatus.Idle;

    /// <summary>The sets that they race with; 0 for the one that is active.</summary>
    public CharacterLoadout Drivers { get; set; }

    public GlimletLoadout PowerUps { get; set; }

    /// <summary>When their game asked for something the last time.</summary>
    public long LastAsked { get; set; }

    /// <summary>Whether they have said yes to another race.</summary>
    public bool WantsRematch { get; set; }
}
