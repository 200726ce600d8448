using StateServerApi;
using Tarvo.Enums;

namespace Corvane.Data.LiveEvents;

/// <summary>How often the player has bought an offer of an event.</summary>
public sealed record EventPurchase(StoreBundles StoreBundleId, int PurchaseCount)
{
    public EventPurchase(EventPurchaseCount record) : this(record.StoreBundleId, record.PurchaseCount)
    {
    }

    public EventPurchaseCount ToRecord() => new() { StoreBundleId = StoreBundleId, PurchaseCount = PurchaseCount };
}
