using Corvane.Data;
using Tarvo.Enums;

namespace Corvane.Race.Net;

/// <summary>A race to be run without a server.</summary>
public sealed class LocalSetupData
{
    public RaceType RaceType { get; init; } = RaceType.Practice;

    public RaceMode RaceMode { get; init; } = RaceMode.Team2P;

    public required TrackDefinition TrackDefinition { get; init; }

    /// <summary>The drivers of the first team; the first one is the player's.</summary>
    public required IReadOnlyList<Characters> CharactersTeamA { get; init; }

    public required IReadOnlyList<Characters> CharactersTeamB { get; init; }

    /// <summary>Without a player, computer drivers race alone.</summary>
    public bool IncludeLocalPlayer { get; init; } = true;
}
