using Tarvo.Enums;

namespace Corvane.Data.Racing;

/// <summary>Between how many laps a type of race may have.</summary>
public sealed class RaceTypeDefinition(ClientDataApi.RaceTypeDefinition record) : DataDefinition<RaceType, RaceTypeDefinition>
{
    public RaceType RaceType => record.RaceType;

    public int LapsMin => record.LapsMin;

    public int LapsMax => record.LapsMax;
}
