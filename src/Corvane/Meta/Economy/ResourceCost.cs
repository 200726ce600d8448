using Corvane.Backend.Player;
using Corvane.Backend.Requests;

namespace Corvane.Meta.Economy;

/// <summary>What a request will cost that the server has not answered yet.</summary>
public sealed class ResourceCost(ResourceAmount cost) : RESTPrediction.PredicitionData
{
    public Tarvo.Enums.Resources ResourceType => cost.Type;

    public int Cost => cost.Amount;
}
