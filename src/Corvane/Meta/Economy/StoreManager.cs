using Corvane.Backend.Player;
using Corvane.Backend.Requests;
using Corvane.Data;
using Corvane.Data.Store;
using StateServerApi;
using Tarvo.Enums;
using Resource = Tarvo.Enums.Resources;

namespace Corvane.Meta.Economy;

/// <summary>Sells the offers of the store for what the player earns in the game. Real money buys nothing here.</summary>
public static class StoreManager
{
    /// <summary>The player has bought something, and has it.</summary>
    public static FastAction? OnPurchaseComplete { get; set; }

    /// <summary>The player wanted something that costs more than there is.</summary>
    public static FastAction? OnCannotAfford { get; set; }

    /// <summary>The sections of a page of the store, or of all pages, that are always open, in the order in which they are shown.</summary>
    public static IReadOnlyList<StoreLayoutDefinition> GetActiveStoreBundleLayoutDefinitions(StoreSubPages subPage = 0) =>
    [
        .. (DataManager.GameDefinitions?.StoreLayout ?? []).OfType<ClientDataApi.StoreLayoutDefinition>().Select(record => new StoreLayoutDefinition(record))
            .Where(layout => !layout.EventOnly && (subPage == 0 || layout.StoreSubPage == subPage)).Order(),
    ];

    /// <summary>What a bundle costs the local player.</summary>
    public static ResourceAmount GetResourceAmountCost(StoreBundleDefinition bundle)
    {
        int amount = bundle.GetCost(out Resource resource);
        return new ResourceAmount(resource, amount);
    }

    /// <summary>Goes on when the player can pay, and says so otherwise.</summary>
    public static void AttemptTransaction(ResourceAmount? price, Action? callback)
    {
        if (ResourceManager.CanAfford(price))
        {
            callback?.Invoke();
        }
        else
        {
            OnCannotAfford.Invoke();
        }
    }

    /// <summary>Buys a bundle. The callback gets what was in it, or null when nothing was bought.</summary>
    /// <param name="bundle">What is on offer for the game's own money.</param>
    /// <param name="callback">Comes exactly once.</param>
    /// <param name="quantity">How many of them.</param>
    /// <param name="eventId">The live event that offers it, if any.</param>
    public static void PurchaseStoreBundle(StoreBundles bundle, Action<ContentReceived?>? callback, int quantity = 1, string? eventId = null)
    {
        if (StoreBundleDefinition.Get(bundle) is not { IsIAP: false })
        {
            callback?.Invoke(null);
            return;
        }
        PlayerRequest.Post(Endpoints.StorePurchaseBundle, new PurchaseBundleRequest { Bundle = bundle, Quantity = quantity, EventId = eventId }, UpdateTypes.BundlePurchase, update =>
        {
            if (update is not null)
            {
                OnPurchaseComplete.Invoke();
            }
            callback?.Invoke(update is null ? null : new ContentReceived(update));
        }, new StoreBundlePurchase(bundle, quantity));
    }
}
