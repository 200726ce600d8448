using Tarvo.Enums;

namespace Corvane.Data.Drivers;

/// <summary>A step of a driver's rank ladder.</summary>
public sealed class CharacterRankDefinition(ClientDataApi.CharacterRankDefinition record)
{
    public Characters Character => record.Character;

    public int Rank => record.Rank;

    /// <summary>The rank as players read it: they begin with the first.</summary>
    public int Number => Rank + 1;

    /// <summary>The experience that it takes from the rank below.</summary>
    public int RankXPRequired => record.RankXPRequired;

    /// <summary>The bundle whose cost is the price.</summary>
    public StoreBundles RankBundle => record.RankBundle;

    public Sprite? CostIcon => record.Image?.CostIcon.Asset<Sprite>();

    public Sprite?[] RewardIcons => [.. record.Image?.RewardIcons?.Select(name => name.Asset<Sprite>()) ?? []];
}
