using Corvane.Localisation;
using Tarvo.Enums;
using Record = ClientDataApi.QuestDefinition;

namespace Corvane.Data.Progress;

/// <summary>A task for the player, and what it earns.</summary>
public sealed class QuestDefinition(Record record) : DataDefinition<Quests, QuestDefinition>
{
    public Quests QuestId => record.Quest;

    public QuestType QuestType => record.QuestType;

    public Strings NameStringID => record.Label?.Name ?? 0;

    public Strings DescriptionStringID => record.Label?.Description ?? 0;

    public string Name => StringTable.GetString(NameStringID);

    public string Description => StringTable.GetString(DescriptionStringID);

    public int Requirement => record.Requirement;

    /// <summary>What counts towards it.</summary>
    public IReadOnlyList<ClientDataApi.ScoringDefinition?> QuestScoring => record.QuestScoring ?? [];

    public StoreBundles RewardBundle => record.Reward;

    /// <summary>The bundle whose cost exchanges the quest for another one.</summary>
    public StoreBundles RefreshCostBundle => record.RefreshCost;

    /// <summary>How the quest is dressed.</summary>
    public UIMetaData ProcessedUIMetaData { get; } = UIMetaData.Read(record.MetaData);
}
