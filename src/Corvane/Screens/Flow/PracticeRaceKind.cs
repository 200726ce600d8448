using System.Collections.Immutable;
using Tarvo.Enums;

namespace Corvane.Screens.Flow;

/// <summary>The rules of a practice race.</summary>
public sealed record PracticeRaceKind(string Label, RaceMode Mode, params GameplayModifier[] Modifiers)
{
    /// <summary>All that are offered, in their order.</summary>
    public static ImmutableArray<PracticeRaceKind> All { get; } =
    [
        new("LABEL_RACE_KIND_PLAIN", RaceMode.Team2P),
        new("LABEL_RACE_KIND_SPEED_GATES", RaceMode.Team2P, GameplayModifier.SpeedGates),
        new("LABEL_RACE_KIND_GRIMBOT_BLAST", RaceMode.Team2P, GameplayModifier.GrimbotBlast),
        new("LABEL_RACE_KIND_SLIPSTREAM_MAYHEM", RaceMode.Team2P, GameplayModifier.SlipstreamMayhem),
        new("LABEL_RACE_KIND_COLLECTABLES", RaceMode.Team2P, GameplayModifier.Collectables),
        new("LABEL_RACE_KIND_TIME_TRIAL", RaceMode.TimeTrial1P),
    ];

    /// <summary>The first driver races alone, without helpers and without rivals.</summary>
    public bool IsTimeTrial => Mode == RaceMode.TimeTrial1P;
}
