using RaceServerAPI;
using Server.Accounts;
using Server.Game;
using Tarvo.Enums;

namespace Server.Races;

/// <summary>What is settled of a race before anyone is there.</summary>
internal sealed class RaceSetup
{
    public string Id { get; init; } = AccountStore.MakeSecret();

    /// <summary>The scene of the course.</summary>
    public required string Track { get; init; }

    public required IReadOnlyList<RaceTeam> Teams { get; init; }

    public int Laps { get; init; } = 3;

    /// <summary>What has to be driven, if not a lap of the course.</summary>
    public Lap? Lap { get; init; }

    public RaceType Type { get; init; } = RaceType.Online;

    public RaceMode Mode { get; init; } = RaceMode.Team2P;

    public GameplayModifier[] Modifiers { get; init; } = [];

    /// <summary>The round of the board for which a time trial counts.</summary>
    public int BoardRound { get; init; }

    /// <summary>Whom all others follow in some races.</summary>
    public PlayerInformation? Leader { get; init; }

    /// <summary>Milliseconds that players have to come.</summary>
    public int Patience { get; init; } = 10_000;

    /// <summary>Milliseconds from the moment when all are ready to the start.</summary>
    public int Countdown { get; init; } = 8000;

    /// <summary>Milliseconds after which the race ends, whoever still drives.</summary>
    public int Longest { get; init; } = 600_000;
}
