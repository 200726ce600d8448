using Tarvo.Enums;
using Record = ClientDataApi.RewardScheduleDefinition;

namespace Corvane.Data.Rewards;

/// <summary>A step on the way through a row of rewards: what it takes, and the bundle that it pays out.</summary>
public sealed class RewardScheduleDefinition(Record record)
{
    private static readonly Dictionary<int, List<RewardScheduleDefinition>> s_definitions = [];

    /// <summary>The row to which the step belongs.</summary>
    public int RewardSchedule => record.RewardSchedule;

    public int Requirement => record.Requirement;

    public RewardScheduleRequirementTypes RequirementType => record.RequirementType;

    public StoreBundles Reward => record.Reward;

    /// <summary>Paid out in place of a reward that the player cannot have.</summary>
    public StoreBundles RewardFallback => record.RewardFallback;

    public int VisualSortOrder => record.VisualSortOrder;

    public int RewardId => record.RewardId;

    /// <summary>Replaces all rows.</summary>
    public static void PopulateDictionary(Record?[]? records)
    {
        s_definitions.Clear();
        foreach (IGrouping<int, RewardScheduleDefinition> schedule in records?.OfType<Record>().Select(record => new RewardScheduleDefinition(record)).GroupBy(step => step.RewardSchedule) ?? [])
        {
            s_definitions[schedule.Key] = [.. schedule.OrderBy(step => step.Requirement)];
        }
    }

    /// <summary>The steps of a row, the easiest first; none for an unknown row.</summary>
    public static IReadOnlyList<RewardScheduleDefinition> Get(int schedule) => s_definitions.GetValueOrDefault(schedule) ?? [];
}
