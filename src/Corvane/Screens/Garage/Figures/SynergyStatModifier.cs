using Corvane.Data.Drivers;
using Corvane.Meta.Roster;
using Tarvo.Enums;

namespace Corvane.Screens.Garage;

/// <summary>How much better a driver is among its synergy team.</summary>
public sealed class SynergyStatModifier(CharacterDefinition definition, CharactersManager.SynergyLevel level) : IStatModifier
{
    public (int First, int Second) GetStatValues(GachaCardType type)
    {
        if (level == CharactersManager.SynergyLevel.None || definition.GetUpgradeData(type, boosted: true) is not { } boosted)
        {
            return default;
        }
        (int first, int second) = new StatModifierCharacter(definition).GetStatValues(type);
        return (boosted.DisplayedStat1 - first, boosted.DisplayedStat2 - second);
    }
}
