using Corvane.Backend.Player;
using Corvane.Backend.Requests;
using Corvane.Data;
using Corvane.Data.Chests;
using Corvane.Data.Store;
using Corvane.Meta.LiveEvents;
using Corvane.Meta.Platform;
using Corvane.Platform;
using StateServerApi;
using Tarvo.Enums;
using Resource = Tarvo.Enums.Resources;

namespace Corvane.Meta.Economy;

/// <summary>Sells the offers of the store for what the player earns in the game.</summary>
public sealed partial class StoreManager : ComponentSingleton<StoreManager>, INotificationSource
{
    /// <summary>The player has bought something, and has it.</summary>
    public static FastAction? OnPurchaseComplete { get; set; }

    /// <summary>The player wanted something that costs more than there is.</summary>
    public static FastAction? OnCannotAfford { get; set; }

    /// <summary>The server has not answered the last purchase yet, or is lost; until then there is no other one.</summary>
    public static bool IsPurchasing => RESTPrediction.GetAllPredictionObjectsByType<StoreBundlePurchase>().Any();

    /// <summary>Whether the player could use nothing more of an offer. There is always something in a box.</summary>
    public static bool HasAll(StoreBundleDefinition bundle) => bundle.Chest == 0 && bundle.StoreBundleContent is { Count: > 0 } contents
        && contents.OfType<ClientDataApi.StoreBundleContent>().All(PlayerStateManager.Instance!.LocalPlayerState.IsBundlePurchased);

    /// <summary>Whether an offer can be had on this device, where nothing costs real money.</summary>
    public static bool IsOnOffer(StoreBundleDefinition bundle) =>
        bundle.ValidForPlatform && !(bundle.IsIAP && (!bundle.Enabled || QXStore.Ask(bundle.ProductId) != QXStore.ErrorCodes.None));

    /// <summary>
    /// The open sections of a page of the store, or of all pages, in the order in which they are shown. Live events open some once more with offers of their
    /// own, and close others.
    /// </summary>
    public static IReadOnlyList<StoreLayout> GetActiveStoreBundleLayoutDefinitions(StoreSubPages subPage = 0) =>
    [
        .. (DataManager.GameDefinitions?.StoreLayout ?? []).OfType<ClientDataApi.StoreLayoutDefinition>().Select(record => new StoreLayoutDefinition(record))
            .Where(layout => subPage == 0 || layout.StoreSubPage == subPage).Order().SelectMany(GetOpenLayouts),
    ];

    /// <summary>What a bundle costs the local player. Only a platform's store knows prices in real money.</summary>
    public static ResourceAmount GetResourceAmountCost(StoreBundleDefinition bundle)
    {
        if (bundle.IsIAP)
        {
            return new ResourceAmount(Resource.Currency, "");
        }
        int amount = bundle.GetCost(out Resource resource);
        return new ResourceAmount(resource, amount);
    }

    /// <summary>The driver whom a bundle brings first, or for whom the box in it is.</summary>
    public static bool TryGetCharacterTypeFromStoreBundleDefinition(StoreBundleDefinition? bundle, out Characters character)
    {
        character = bundle?.StoreBundleContent switch
        {
            [{ Category: StoreBundleCategory.Character } driver, ..] => (Characters)driver.Item,
            [{ Category: StoreBundleCategory.ChestCategory }, ..] => ChestDefinitions.GetChestTypeDefinition(bundle.Chest)?.SpecificCharacterCards.FirstOrDefault()?.Character ?? 0,
            _ => 0,
        };
        return character != 0;
    }

    /// <summary>The resource that is the first content of a bundle.</summary>
    public static bool TryGetResourceFromStoreBundleDefinition(StoreBundleDefinition? bundle, out Resource resource, out int amount)
    {
        (resource, amount) = bundle?.StoreBundleContent is [{ Category: StoreBundleCategory.Resource } content, ..] ? ((Resource)content.Item, content.Quantity) : default;
        return resource != 0;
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
            ContentReceived? content = update is null ? null : new ContentReceived(update);
            if (content is not null)
            {
                SpendingReport.TellContent(update!, content);
                OnPurchaseComplete.Invoke();
            }
            callback?.Invoke(content);
        }, new StoreBundlePurchase(bundle, quantity));
    }

    void INotificationSource.ScheduleNotifications(NotificationManager notifications)
    {
        if (RESTClient.IsOffline)
        {
            return;
        }
        IEnumerable<(Notification Notification, DateTime End)> ends =
            from layout in GetActiveStoreBundleLayoutDefinitions()
            let end = layout.EventEnrolment?.End
            where end is not null && layout.LayoutDefinition is { ValidForPlatform: true, Notification: not 0 }
                && layout.LayoutDefinition.Contents.Any(offer => StoreBundleDefinition.Get(offer) is { ValidForPlatform: true })
            select (layout.LayoutDefinition.Notification, end.Value);
        foreach ((Notification notification, DateTime end) in ends.Distinct())
        {
            notifications.ScheduleNotification(end, notification);
        }
    }

    private static IEnumerable<StoreLayout> GetOpenLayouts(StoreLayoutDefinition layout)
    {
        bool isClosed = layout.EventOnly;
        foreach (EventInstance one in EventManager.Instance.OrNull()?.GetEventInstances() ?? [])
        {
            foreach (EventEffectTypes effect in one.GetStoreEffects(mustBeVisible: true).Where(effect => effect.StoreLayoutId.Length > 0 && effect.StoreLayoutId == layout.StoreSection).Select(effect => effect.Type))
            {
                if (effect == EventEffectTypes.EnableStoreLayout)
                {
                    yield return new StoreLayout(layout, one.GetEnrolment(), one.Definition.AssetBundleName is { Length: > 0 } bundle ? bundle : null);
                }
                isClosed |= effect == EventEffectTypes.DisableStoreLayout;
            }
        }
        if (!isClosed)
        {
            yield return new StoreLayout(layout, null, null);
        }
    }
}
