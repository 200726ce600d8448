using ClientDataApi;

namespace ContentBuilder.Records;

/// <summary>How many cards of each rarity a box holds for certain, worked out from its draws, so that the game never promises anything else.</summary>
internal static class BoxMinimums
{
    public static void Fill(ChestTypeDefinition box) => box.RarityMinimums =
    [
        .. from kind in box.ChestSubTypeData ?? []
           from draw in kind.DrawsData ?? []
           where draw.CardsMinimum * draw.DrawsMinimum > 0
           group draw.CardsMinimum * draw.DrawsMinimum by (kind.GachaDrawType, draw.Rarity) into same
           select new ChestTypeRarirtyMinimum { GachaDrawType = same.Key.GachaDrawType, Rarity = same.Key.Rarity, Minimum = same.Sum() },
    ];
}
