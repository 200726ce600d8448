using StateServerApi;
using Tarvo.Enums;

namespace Corvane.Meta.Economy;

/// <summary>The cards and resources that one change of the player's state brought, for whoever shows them.</summary>
public sealed class ContentReceived
{
    /// <param name="update">The change; one that names nothing brought nothing.</param>
    /// <param name="multiplier">How many times the usual amount it brought; the amounts count it already.</param>
    public ContentReceived(PlayerStateUpdate update, int multiplier = 1)
        : this(update.Updates?.FirstOrDefault(change => change is { Operation: UpdateOperations.Set, Delta.LastChest: not null })?.Delta?.LastChest, multiplier)
    {
    }

    /// <param name="content">What the player has got last.</param>
    /// <param name="multiplier">As above.</param>
    public ContentReceived(LastChest? content, int multiplier = 1)
    {
        (Record, Multiplier) = (content, multiplier);
        GatchaCardDeltas =
        [
            .. from kind in content?.Cards ?? []
               where kind is not null
               from card in kind.Value ?? []
               where card is not null
               let one = new GatchaCardDelta(kind.Type, card.Type, card.Value, card.Source)
               where one.IsKnown
               select one,
        ];
    }

    /// <summary>What came in two changes.</summary>
    public ContentReceived(ContentReceived first, ContentReceived second)
        : this(new LastChest { Cards = [.. first.Record?.Cards ?? [], .. second.Record?.Cards ?? []] })
    {
    }

    /// <param name="drivers">Drivers who have come without a box.</param>
    public ContentReceived(IEnumerable<Characters> drivers) =>
        (Multiplier, GatchaCardDeltas) = (1, [.. drivers.Select(driver => new GatchaCardDelta(GachaCardType.CharacterSpeed, (int)driver, 1, 0))]);

    /// <summary>All that this game knows; the player has the rest all the same.</summary>
    public IReadOnlyList<GatchaCardDelta> GatchaCardDeltas { get; }

    /// <summary>As the server has told it; null for what came otherwise.</summary>
    public LastChest? Record { get; }

    public int Multiplier { get; }

    /// <summary>It came out of a box of the player's own, which can be had a second time.</summary>
    public bool CanBeDoubled { get; init; }
}
