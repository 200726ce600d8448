using Tarvo.Enums;

namespace Corvane.Data.Rewards;

/// <summary>Cards from a bundle that make a driver better.</summary>
public sealed record StoreBundleCharacterCardChange(Characters Character, StoreBundleCategory BundleCategory, int Delta) : CharacterCardChange(
    BundleCategory switch
    {
        StoreBundleCategory.CharacterSpeed => TuneUpCard.Speed,
        StoreBundleCategory.CharacterTechnique => TuneUpCard.Technique,
        StoreBundleCategory.CharacterPower => TuneUpCard.Power,
        _ => 0,
    }, Character, Delta);
