using Tarvo.Enums;

namespace Corvane.Data.Drivers;

/// <summary>The colours of a team.</summary>
public sealed class TeamDefinition(ClientDataApi.TeamDefinition record) : DataDefinition<Team, TeamDefinition>
{
    public Team TeamID => record.Team;

    public Colour PaintColour1 { get; } = record.PaintColour1.ToColour();

    public Colour PaintColour2 { get; } = record.PaintColour2.ToColour();

    public Colour UiColor { get; } = record.UiColour.ToColour();
}
