using Tarvo.Enums;

namespace Corvane.Data.Cards;

/// <summary>A set of power-ups that a player puts together.</summary>
public sealed class GlimletLoadoutDefinition(ClientDataApi.GlimletLoadoutDefinition record) : DataDefinition<GlimletLoadout, GlimletLoadoutDefinition>
{
    public GlimletLoadout LoadoutID => record.GlimletLoadout;

    public int Index => record.Index;
}
