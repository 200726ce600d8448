using ClientDataApi;
using Server.Accounts;
using StateServerApi;
using Tarvo.Enums;

namespace Server.Rules;

/// <summary>Buying for coins and prisms. Nothing costs real money.</summary>
internal static class StoreRules
{
    private const int MostAtOnce = 100;

    public static void Purchase(Call call, PurchaseBundleRequest request)
    {
        if (request.Bundle == StoreBundles.PlayerRenameToken)
        {
            NameRule.Buy(call);
            return;
        }
        if (request.Bundle == StoreBundles.AdvertUnavailableFallback)
        {
            ChestRules.Double(call);
            return;
        }
        Call.Require(request.Quantity is >= 1 and <= MostAtOnce, ErrorCodes.StoreIllegalQuantity);
        StoreBundleDefinition offer = Call.Require(Array.Find(call.Game.Definitions.StoreBundles!, one => one!.StoreBundle == request.Bundle), ErrorCodes.StoreUnknownStoreBundle);
        // the definitions also name rewards, which cost nothing: only what stands on a shelf is for sale
        Call.Require(offer.StoreBundleType == StoreBundleType.Item && call.Game.Definitions.StoreLayout!.Any(shelf => shelf!.Content!.Contains(offer.StoreBundle) && IsOpen(call, shelf)), ErrorCodes.StoreBundleDisabled);
        Call.Require(!HasAll(call, offer), ErrorCodes.StorePurchaseLimitReached);
        if (offer.PurchaseLimit > 0)
        {
            CountInEvent(call, request, offer.PurchaseLimit);
        }
        call.Pay(offer.StoreBundle, request.Quantity);
        call.Give(offer.StoreBundle, request.Quantity);
    }

    /// <summary>Whether a shelf is open: live events open some and close others for those who take part.</summary>
    private static bool IsOpen(Call call, StoreLayoutDefinition shelf)
    {
        HashSet<EventEffectTypes> effects = [.. EventRules.GetStoreEffects(call, shelf.StoreSection)];
        return effects.Contains(EventEffectTypes.EnableStoreLayout) || !(shelf.EventOnly || effects.Contains(EventEffectTypes.DisableStoreLayout));
    }

    /// <summary>Whether the offer holds nothing that the player could use.</summary>
    private static bool HasAll(Call call, StoreBundleDefinition offer) => Purse.FindEntry(call, offer.StoreBundle).Contents!.All(content => content!.Category switch
    {
        StoreBundleCategory.ProfileItem => call.State.Owns((ProfileItem)content.Item),
        StoreBundleCategory.Glimlet => Cards.StillNeeded(call, (Glimlet)content.Item) == 0,
        StoreBundleCategory.Character => call.State.Owns((Characters)content.Item),
        StoreBundleCategory.CarPart => call.State.Owns((CarPart)content.Item),
        _ => false,
    });

    private static void CountInEvent(Call call, PurchaseBundleRequest request, int limit)
    {
        PlayerEventState part = Call.Require(Array.Find(call.State.Events ?? [], one => one!.EventId == request.EventId && one.Start <= call.Now && call.Now < one.End), ErrorCodes.StoreNoActiveEventEnrolment);
        EventPurchaseCount? count = Array.Find(part.Purchases ?? [], one => one!.StoreBundleId == request.Bundle);
        if (count is null)
        {
            part.Purchases = [.. part.Purchases ?? [], count = new EventPurchaseCount { StoreBundleId = request.Bundle }];
        }
        count.PurchaseCount += request.Quantity;
        Call.Require(count.PurchaseCount <= limit, ErrorCodes.StorePurchaseLimitReached);
    }
}
