using Corvane.Backend.Player;
using Corvane.Platform.Metrics;
using StateServerApi;
using Tarvo.Enums;
using Resource = Tarvo.Enums.Resources;

namespace Corvane.Meta.Economy;

/// <summary>Tells analytics what a purchase has cost and brought. It notes what the player has when it is made, which is before the server is asked.</summary>
internal sealed class SpendingReport
{
    private static readonly Resource[] s_currencies = [Resource.SoftCurrencyA, Resource.HardCurrencyA];

    private readonly int[] m_before = [.. s_currencies.Select(ResourceManager.GetServerResourceAmount)];

    public void Send(PlayerStateUpdate update, ContentReceived content)
    {
        string id = update.UpdateId ?? "";
        for (int i = 0; i < s_currencies.Length; i++)
        {
            if (m_before[i] - ResourceManager.GetServerResourceAmount(s_currencies[i]) is > 0 and int spent)
            {
                MetricsCollector.ResourceSpend(s_currencies[i], spent, id);
            }
        }
        int coins = ResourceManager.GetServerResourceAmount(s_currencies[0]);
        foreach (GatchaCardDelta card in content.GatchaCardDeltas)
        {
            if (card.GatchaCardType == GachaCardType.Glimlet)
            {
                MetricsCollector.Collect(new MetricsEvent.PurchaseGlimlets(coins - m_before[0], MetricsEvent.TokenBucket(coins), card.Name, card.AmountDelta, card.Rarity.GetString()));
            }
            MetricsCollector.Collect(new MetricsEvent.ResourceChange(card.Type, card.AmountDelta, card.Name, card.GatchaCardType.GetString(), IsSpend: false, id));
        }
    }
}
