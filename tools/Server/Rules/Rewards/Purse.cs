using ClientDataApi;
using Server.Accounts;
using StateServerApi;
using Tarvo.Enums;

namespace Server.Rules;

/// <summary>What things cost, and whether a player can pay. Prices come from the game's definitions alone.</summary>
internal static class Purse
{
    /// <summary>Takes the price of a bundle from the player, so many times; without enough the rule is broken.</summary>
    public static void Pay(this Call call, StoreBundles bundle, int times = 1)
    {
        if (FindEntry(call, bundle).Costs is [{ } price, ..])
        {
            call.Pay(price.Type, (long)price.Amount * times);
        }
    }

    public static void Pay(this Call call, Resources type, long amount)
    {
        Resource owned = call.State.Resource(type);
        Call.Require(amount >= 0, ErrorCodes.ResourceIllegalAmount);
        Call.Require(owned.Amount >= amount, ErrorCodes.ResourceInsufficientAmount);
        owned.Amount -= (int)amount;
    }

    /// <summary>What a bundle costs and holds for a player of this league.</summary>
    public static StoreTierContentAndCost FindEntry(Call call, StoreBundles bundle)
    {
        StoreBundleDefinition definition = Call.Require(call.Game.Definitions.StoreBundles!.FirstOrDefault(one => one!.StoreBundle == bundle), ErrorCodes.StoreUnknownStoreBundle);
        StoreTierContentAndCost?[] entries = definition.CostAndContents ?? [];
        return Call.Require(Array.Find(entries, entry => entry!.Tier == call.State.Tier) ?? Array.Find(entries, entry => entry!.Tier == 0), ErrorCodes.StoreMissingContent);
    }
}
