using Tarvo.Enums;

namespace Corvane.Data.Progress;

/// <summary>What it takes to leave a level of the player, and what the level brings.</summary>
public sealed class PlayerLevelDefinition(ClientDataApi.PlayerLevel record) : DataDefinition<int, PlayerLevelDefinition>
{
    public int Level => record.Level;

    /// <summary>The experience that leads to the next level; 0 on the highest one.</summary>
    public int RequiredXPToLevelUp => record.RequiredXPToLevelUp;

    /// <summary>How much sooner a racer recovers from a hit, for each ring that it holds.</summary>
    public float DamageDurationRingReduction => record.DamageDurationRingReduction;

    /// <summary>The chest for reaching the level.</summary>
    public ChestType Reward => record.Reward;
}
