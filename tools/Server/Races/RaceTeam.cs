using RaceServerAPI;
using Server.Accounts;

namespace Server.Races;

/// <summary>One player's drivers in a race, or a computer's.</summary>
/// <param name="accountId">Whose team it is; 0 for a computer's.</param>
/// <param name="isComputer">Whether a computer leads it.</param>
/// <param name="racers">Its leader first.</param>
internal sealed class RaceTeam(long accountId, bool isComputer, PlayerInformation[] racers)
{
    public long AccountId => accountId;

    /// <summary>The player's account, for which a game that loads too long counts; null for a computer, for who has none, and for friends, who wait for each other.</summary>
    public Account? Account { get; init; }

    /// <summary>By this the player's game proves that it belongs here.</summary>
    public string Token { get; init; } = AccountStore.MakeSecret();

    public PlayerInformation[] Racers => racers;

    /// <summary>Whether a computer leads it, from the beginning or because nobody came.</summary>
    public bool IsComputer { get; set; } = isComputer;

    /// <summary>The game that drives it.</summary>
    public Link? Link { get; set; }

    /// <summary>Whether its game was told over this link how far the race is.</summary>
    public bool KnowsPhase { get; set; }

    /// <summary>When the connection broke; 0 while it stands.</summary>
    public long LostSince { get; set; }

    /// <summary>Updates of the race since its game said something.</summary>
    public int Unanswered { get; set; }

    /// <summary>Set when its game drives no racers any more, neither its own nor computer ones.</summary>
    public bool IsGone { get; set; }

    /// <summary>Set when its player has begun another race, on any thread: nobody drives two at a time.</summary>
    public bool IsElsewhere { get; set; }

    /// <summary>Set when its player gave the race up. Who leaves after the finish line has not.</summary>
    public bool HasLeft { get; set; }

    /// <summary>Milliseconds after "Go!" at which it did; 0 before it, too.</summary>
    public long LeftAfter { get; set; }

    /// <summary>The session index of its leader.</summary>
    public int First { get; set; }

    public Statistics Statistics { get; } = new();

    /// <summary>What its game may say that is passed on: all games of a race together stay far below what others take for a flood.</summary>
    public Allowance PassedOn { get; } = new(60, perSecond: 30);

    /// <summary>How often its game may say what no game says before it loses the connection.</summary>
    public Allowance Mistakes { get; } = new(10, perSecond: 0);

    public bool IsPlaying => !IsComputer && !HasLeft;

    /// <summary>Who races without an account has only the token to show, whoever they are elsewhere.</summary>
    public bool Admits(string? shown, long account) => !IsComputer && shown == Token && (accountId == 0 || account == accountId);

    public bool Contains(int index) => index >= First && index < First + racers.Length;
}
