using Corvane.Data.Cards;
using Tarvo.Enums;

namespace Corvane.Data.Rewards;

/// <summary>Cards from a chest that make a driver better.</summary>
public sealed record GatchaCharacterCardChange(GachaCard CharacterCard, Characters Character, GachaDrawType Drawype, Rarities Rarity, int Delta) : CharacterCardChange(
    (Drawype == GachaDrawType.Character ? GatchaCardDefinition.Get(CharacterCard)?.GatchaCardType : RewardUtilities.MapDrawTypeToGatchaType(Drawype)) switch
    {
        GachaCardType.CharacterSpeed => TuneUpCard.Speed,
        GachaCardType.CharacterTechnique => TuneUpCard.Technique,
        GachaCardType.CharacterPower => TuneUpCard.Power,
        _ => 0,
    }, Character, Delta);
