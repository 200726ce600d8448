using Tarvo.Enums;
using CharacterUpgradeData = ClientDataApi.CharacterUpgradeData;
using Record = ClientDataApi.CharacterDefinition;

namespace Corvane.Data;

/// <summary>A driver: who it is, how it drives, and what its cards bring to its kart.</summary>
public sealed class CharacterDefinition : DataDefinition<Characters, CharacterDefinition>
{
    private readonly Dictionary<GachaCardType, CharacterUpgradeData> m_upgrades = [];
    private readonly Dictionary<GachaCardType, CharacterUpgradeData> m_boostedUpgrades = [];

    public CharacterDefinition(Record record)
    {
        Record = record;
        foreach (ClientDataApi.CharacterUpgrades? upgrade in record.UpgradeData ?? [])
        {
            if (upgrade?.Data is [{ } first, ..])
            {
                m_upgrades[upgrade.Type] = first;
                m_boostedUpgrades[upgrade.Type] = upgrade.BoostedData ?? first;
            }
        }
    }

    public Record Record { get; }

    public Characters Character => Record.Character;

    /// <summary>The part of asset names that stands for the driver.</summary>
    public string Tag => Record.Tag ?? "";

    public float Mass => Record.Mass;

    public CharacterProfile CharacterProfile => Record.CharacterProfile;

    /// <summary>The synergy teams that the driver belongs to.</summary>
    public IReadOnlyList<SynergyTeam> SynergyTeams => Record.SynergyTeams ?? (Record.SynergyTeam == 0 ? [] : [Record.SynergyTeam]);

    /// <summary>What one kind of card brings, or null; more for a driver among its synergy team.</summary>
    public CharacterUpgradeData? GetUpgradeData(GachaCardType type, bool boosted = false) => (boosted ? m_boostedUpgrades : m_upgrades).GetValueOrDefault(type);

    /// <summary>The experience that leads to a rank; 0 when there is no such rank.</summary>
    public int GetRankXPRequired(int rank) => Record.CharacterRanks?.LastOrDefault(record => record?.Rank == rank)?.RankXPRequired ?? 0;
}
