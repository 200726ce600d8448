using ClientDataApi;
using Tarvo.Enums;

namespace ContentBuilder.Records;

/// <summary>Finds offers that nobody could buy: how many of an offer a player has had is only counted within an event.</summary>
internal static class ShelfChecks
{
    /// <summary>The offers that lack something, and what it is.</summary>
    public static IEnumerable<(object Record, string Lack)> Run(GameDefinitions definitions)
    {
        StoreLayoutDefinition[] shelves = [.. definitions.StoreLayout?.OfType<StoreLayoutDefinition>() ?? []];
        HashSet<string?> opened = [.. from one in definitions.Events ?? []
                                      from effect in one.EventEffects ?? []
                                      where effect.EventEffectType == EventEffectTypes.EnableStoreLayout
                                      select effect.StoreLayout];
        foreach (StoreBundleDefinition offer in definitions.StoreBundles?.OfType<StoreBundleDefinition>().Where(offer => offer.PurchaseLimit > 0) ?? [])
        {
            StoreLayoutDefinition[] holders = Array.FindAll(shelves, shelf => shelf.Content?.Contains(offer.StoreBundle) == true);
            if (holders.Length == 0)
            {
                yield return (offer, $"{offer.StoreBundle} has a PurchaseLimit, which needs the shelf of an event, and stands on none");
            }
            else if (Array.Find(holders, shelf => !shelf.EventOnly || !opened.Contains(shelf.StoreSection)) is { } shelf)
            {
                yield return (offer, $"{offer.StoreBundle} has a PurchaseLimit, which needs the shelf of an event: '{shelf.StoreSection}' {(shelf.EventOnly ? "is opened by none" : "is not EventOnly")}");
            }
        }
    }
}
