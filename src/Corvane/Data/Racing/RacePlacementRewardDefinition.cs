using Tarvo.Enums;
using Record = ClientDataApi.RacePlacementRewardDefinition;

namespace Corvane.Data.Racing;

/// <summary>What each role earns in each place. Every record adds one kind of reward to its role.</summary>
public abstract class RacePlacementRewardDefinition : DataDefinition<CharacterRoles, RacePlacementRewardDefinition.RacePlacement>
{
    private static readonly Rewards s_defaultRewards = new();

    /// <summary>Adds a record's rewards to those of its role.</summary>
    public static RacePlacement ConvertInstance(Record racePlacementRewards)
    {
        RacePlacement placement = Get(racePlacementRewards.CharacterRole) ?? new RacePlacement(racePlacementRewards.CharacterRole);
        placement.SynergyMultiplier = racePlacementRewards.SynergyMultiplier;
        int[] amounts = racePlacementRewards.Amount ?? [];
        for (int i = 0; i < amounts.Length; i++)
        {
            if (i == placement.Rewards.Count)
            {
                placement.Rewards.Add(new Rewards());
            }
            if (racePlacementRewards.Resource != 0)
            {
                placement.Rewards[i].Resources[racePlacementRewards.Resource] = amounts[i];
            }
            if (!string.IsNullOrEmpty(racePlacementRewards.ScoreStat))
            {
                placement.Rewards[i].ScoreStats[racePlacementRewards.ScoreStat] = amounts[i];
            }
        }
        return placement;
    }

    /// <summary>What a role earns in a place, counted from 0; nothing where the data has none.</summary>
    public static Rewards GetRewards(CharacterRoles characterRole, int racePlacement, out int synergyMultiplier)
    {
        synergyMultiplier = 1;
        if (Get(characterRole) is not { } placement || racePlacement < 0 || racePlacement >= placement.Rewards.Count)
        {
            return s_defaultRewards;
        }
        synergyMultiplier = placement.SynergyMultiplier;
        return placement.Rewards[racePlacement];
    }

    /// <summary>All rewards of one role.</summary>
    public sealed class RacePlacement(CharacterRoles characterRole)
    {
        public CharacterRoles CharacterRole { get; } = characterRole;

        /// <summary>One for each place, the winner's first.</summary>
        public List<Rewards> Rewards { get; } = [];

        /// <summary>The factor for a full synergy team.</summary>
        public int SynergyMultiplier { get; set; }
    }

    /// <summary>What one place earns.</summary>
    public sealed class Rewards
    {
        public Dictionary<Tarvo.Enums.Resources, int> Resources { get; } = [];

        public Dictionary<string, int> ScoreStats { get; } = [];
    }
}
