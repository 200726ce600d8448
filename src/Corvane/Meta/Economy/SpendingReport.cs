using Corvane.Platform.Metrics;
using StateServerApi;
using Tarvo.Enums;
using Resource = Tarvo.Enums.Resources;

namespace Corvane.Meta.Economy;

/// <summary>Tells analytics what the player has spent, and what a purchase has brought.</summary>
internal static class SpendingReport
{
    /// <summary>Tells what was paid with a change that the player has asked for, whatever it was.</summary>
    public static void TellCost(PlayerStateUpdate update)
    {
        foreach (Resource currency in new[] { Resource.SoftCurrencyA, Resource.HardCurrencyA })
        {
            if (ResourceManager.GetChange(currency, update) is < 0 and int cost)
            {
                MetricsCollector.ResourceSpend(currency, cost, update.UpdateId ?? "");
            }
        }
    }

    public static void TellContent(PlayerStateUpdate update, ContentReceived content)
    {
        foreach (GatchaCardDelta card in content.GatchaCardDeltas)
        {
            if (card.GatchaCardType == GachaCardType.Glimlet)
            {
                string coins = MetricsEvent.TokenBucket(ResourceManager.GetServerResourceAmount(Resource.SoftCurrencyA));
                MetricsCollector.Collect(new MetricsEvent.PurchaseGlimlets(ResourceManager.GetChange(Resource.SoftCurrencyA, update), coins, card.Name, card.AmountDelta, card.Rarity.GetString()));
            }
            MetricsCollector.Collect(new MetricsEvent.ResourceChange(card.Type, card.AmountDelta, card.Name, card.GatchaCardType.GetString(), IsSpend: false, update.UpdateId ?? ""));
        }
    }
}
