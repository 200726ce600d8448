using Corvane.Race.Simulation;

namespace Corvane.Race.Presentation;

/// <summary>Whom a card over a racer tells about.</summary>
public sealed class ViewTeamPlayerIndicatorParameters : ViewParameters
{
    public Character? Character { get; init; }
}
