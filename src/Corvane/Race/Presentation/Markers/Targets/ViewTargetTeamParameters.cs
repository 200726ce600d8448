using Tarvo.Enums;

namespace Corvane.Race.Presentation;

/// <summary>Which team a label marks.</summary>
public sealed class ViewTargetTeamParameters : ViewTargetParameters
{
    public Team TargetTeam { get; init; } = Team.TeamA;
}
