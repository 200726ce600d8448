using Tarvo.Enums;
using Record = StateServerApi.CharacterRank;

namespace Corvane.Backend.Player;

/// <summary>A driver's rank, and the experience towards the next one.</summary>
public readonly record struct CharacterRank(int Level, int XP)
{
    /// <summary>The rank as players read it: they begin with the first.</summary>
    public int Number => Level + 1;

    /// <summary>What a change leaves of it.</summary>
    internal CharacterRank Apply(Record? change, UpdateOperations operation, bool reverse) => change is null ? this : new(
        operation.Apply(reverse, Level, change.Level, change.LevelIsSet),
        operation.Apply(reverse, XP, change.Xp, change.XpIsSet));
}
