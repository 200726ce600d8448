using StateServerApi;
using Tarvo.Enums;

namespace Corvane.Backend.Player;

/// <summary>How much a player has of something that can be counted: money, experience, trophies.</summary>
public sealed class ResourceState(Resource record) : StateValueContainer<Resource>
{
    /// <summary>Hears the new amount whenever the local player's changes.</summary>
    public static FastAction<Tarvo.Enums.Resources, int>? OnResourceChanged { get; set; }

    public Tarvo.Enums.Resources Type { get; } = record.Type;

    public int Amount { get; private set; } = record.Amount;

    public override void IngestUpdate(Resource record, UpdateOperations operation, bool reverse)
    {
        int before = Amount;
        Amount = operation.Apply(reverse, Amount, record.Amount, record.AmountIsSet);
        if (Amount == before)
        {
            return;
        }
        OnResourceChanged.Invoke(Type, Amount);
        if (Amount > before && !reverse)
        {
            Platform.Metrics.MetricsCollector.PlayerStateCurrencyGain(Type, Amount - before);
        }
    }

    public override Resource ToRecord() => new() { Type = Type, Amount = Amount };
}
