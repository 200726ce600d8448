using Tarvo.Enums;
using Record = StateServerApi.PlayerStash;

namespace Corvane.Backend.Player;

/// <summary>The cards of one kind that a player holds for something.</summary>
/// <param name="Level">The level that they were brought to.</param>
/// <param name="Amount">The cards towards the next level.</param>
/// <param name="LevelWhenLastViewedSkills">The level at which the player last looked at what they do.</param>
public readonly record struct PlayerStash(int Level, int Amount, int LevelWhenLastViewedSkills)
{
    /// <summary>What a change leaves of it.</summary>
    internal PlayerStash Apply(Record change, UpdateOperations operation, bool reverse) => new(
        operation.Apply(reverse, Level, change.Level, change.LevelIsSet),
        operation.Apply(reverse, Amount, change.Amount, change.AmountIsSet),
        operation.Apply(reverse, LevelWhenLastViewedSkills, change.LevelWhenLastViewedSkills, change.LevelWhenLastViewedSkillsIsSet));
}
