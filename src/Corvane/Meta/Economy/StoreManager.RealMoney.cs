using Corvane.Data.Store;

namespace Corvane.Meta.Economy;

/// <summary>Offers for real money. A desktop has no store that takes it, so that such a purchase ends as soon as it begins.</summary>
public sealed partial class StoreManager
{
    private static IEnumerable<StoreBundleDefinition> IAPs => StoreBundleDefinition.GetAll().Where(bundle => bundle is { Enabled: true, IsIAP: true });

    /// <summary>Takes what a platform's store says of a product. Several offers may sell the same one.</summary>
    public static void OnStoreProductFetched(string productId)
    {
        foreach (StoreBundleDefinition offer in IAPs.Where(offer => offer.ProductId == productId))
        {
            offer.OnStoreResponse.Invoke();
        }
    }

    /// <summary>Begins to buy an offer for real money. All such offers hear of it, and of the end.</summary>
    public static void PurchaseIAPBundle(StoreBundleDefinition bundle)
    {
        foreach (StoreBundleDefinition offer in IAPs)
        {
            (offer.ProductId == bundle.ProductId ? offer.OnPurchaseInProgress : offer.OnOtherPurchaseInProgress).Invoke();
        }
        OnPurchaseCompleteCommon();
    }

    private static void OnPurchaseCompleteCommon()
    {
        foreach (StoreBundleDefinition offer in IAPs)
        {
            offer.OnAnyPurchaseComplete.Invoke();
        }
    }
}
