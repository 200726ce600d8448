using Tarvo.Enums;

namespace Corvane.Data.Profile;

/// <summary>Something with which players dress their banner, whatever its kind.</summary>
public interface IProfileItemDefinition
{
    ProfileItem ProfileItem { get; }

    ProfileItemType ProfileItemType { get; }

    Rarities Rarity { get; }

    /// <summary>Whose progress unlocks it; 0 for none.</summary>
    ProgressionReward ProgressionReward { get; }

    Strings Name { get; }

    /// <summary>The name of its sprite; a general sign for what has none.</summary>
    string Picture { get; }

    int SortOrder { get; }

    /// <summary>Which of the player's stashes holds its level.</summary>
    GachaCardType GachaCardType { get; }

    GachaInventoryType GachaInventoryType { get; }
}
