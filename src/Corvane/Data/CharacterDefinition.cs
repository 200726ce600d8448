using Tarvo.Enums;
using CharacterUpgradeData = ClientDataApi.CharacterUpgradeData;
using Record = ClientDataApi.CharacterDefinition;

namespace Corvane.Data;

/// <summary>A driver: who it is, how it drives, and what its cards bring to its kart.</summary>
public sealed class CharacterDefinition : DataDefinition<Characters, CharacterDefinition>
{
    private readonly Dictionary<GachaCardType, CharacterUpgradeData> m_upgrades = [];

    public CharacterDefinition(Record record)
    {
        Record = record;
        foreach (ClientDataApi.CharacterUpgrades? upgrade in record.UpgradeData ?? [])
        {
            if (upgrade?.Data is [{ } first, ..])
            {
                m_upgrades[upgrade.Type] = first;
            }
        }
    }

    public Record Record { get; }

    public Characters Character => Record.Character;

    /// <summary>The part of asset names that stands for the driver.</summary>
    public string Tag => Record.Tag ?? "";

    public float Mass => Record.Mass;

    public CharacterProfile CharacterProfile => Record.CharacterProfile;

    /// <summary>What one kind of card brings, or null.</summary>
    public CharacterUpgradeData? GetUpgradeData(GachaCardType type) => m_upgrades.GetValueOrDefault(type);
}
