using Tarvo.Enums;

namespace Corvane.Data.Racing;

/// <summary>How many teams race, and how many racers each has.</summary>
public sealed class RaceModeDefinition(ClientDataApi.RaceModeDefinition record) : DataDefinition<RaceMode, RaceModeDefinition>
{
    public RaceMode RaceMode => record.RaceMode;

    public int Teams => record.Teams;

    public int CharactersPerTeam => record.CharactersPerTeam;
}
