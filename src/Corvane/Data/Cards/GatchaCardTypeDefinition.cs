using Tarvo.Enums;

namespace Corvane.Data.Cards;

public sealed class GatchaCardTypeDefinition(ClientDataApi.GachaCardTypeDefinition record) : DataDefinition<GachaCardType, GatchaCardTypeDefinition>
{
    public GachaCardType GatchaCardType => record.GachaCardType;

    /// <summary>The place among the types in lists of rewards.</summary>
    public int Order => record.Order;
}
