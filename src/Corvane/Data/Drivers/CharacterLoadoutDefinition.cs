using Tarvo.Enums;

namespace Corvane.Data.Drivers;

/// <summary>A team of drivers that the player puts together.</summary>
public sealed class CharacterLoadoutDefinition(ClientDataApi.CharacterLoadoutDefinition record) : DataDefinition<CharacterLoadout, CharacterLoadoutDefinition>
{
    public CharacterLoadout LoadoutID => record.CharacterLoadout;

    public int Index => record.Index;
}
