using Corvane.Data.Drivers;
using Tarvo.Enums;

namespace Corvane.Screens.Garage;

/// <summary>What a driver can do by itself.</summary>
public sealed class StatModifierCharacter(CharacterDefinition definition) : IStatModifier
{
    public (int First, int Second) GetStatValues(GachaCardType type) =>
        definition.GetUpgradeData(type) is { } data ? (data.DisplayedStat1, data.DisplayedStat2) : default;
}
