using Tarvo.Enums;

namespace Corvane.Data.Rewards;

/// <summary>Helps to list what chests and bundles give.</summary>
public static class RewardUtilities
{
    /// <summary>Makes whole drivers of cards: each time that speed, power and technique of one driver lie together in the list.</summary>
    public static void TransferFullCharactersFromSubCardListToCharacterList<T>(List<T> cards, List<CharacterChange> characters) where T : CharacterCardChange
    {
        int first = 0;
        var seen = new HashSet<TuneUpCard>();
        for (int i = 0; i < cards.Count; i++)
        {
            if (cards[i].Character != cards[first].Character)
            {
                first = i;
                seen.Clear();
            }
            if (cards[i].TuneUpCardType != 0 && seen.Add(cards[i].TuneUpCardType) && seen.Count == 3)
            {
                List<T> set = [.. cards[first..(i + 1)].Where(card => card.TuneUpCardType != 0)];
                characters.Add(new CharacterChange(cards[i].Character, set.Sum(card => card.Delta), MadeOfSubParts: true));
                cards.RemoveAll(card => set.Exists(used => ReferenceEquals(used, card)));
                (first, i) = (0, -1);
                seen.Clear();
            }
        }
    }

    /// <summary>The type of card that a draw gives; 0 when it can be several, or none.</summary>
    public static GachaCardType MapDrawTypeToGatchaType(GachaDrawType drawType) => drawType switch
    {
        GachaDrawType.Character or GachaDrawType.QuestPoints or GachaDrawType.CarPart
            or GachaDrawType.ProfileItem or GachaDrawType.ProfileBadge or GachaDrawType.ProfileTitle => 0,
        // Values are hashes of their names, so equal names have equal values.
        _ => (GachaCardType)drawType,
    };
}
