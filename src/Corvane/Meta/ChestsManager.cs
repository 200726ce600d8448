using Corvane.Backend.Player;
using Corvane.Data.Chests;
using Tarvo.Enums;

namespace Corvane.Meta;

/// <summary>Knows all chests of the game.</summary>
public sealed class ChestsManager : ISystem
{
    public ChestTypeDefinition? GetChestTypeDefinition(ChestType type) => ChestDefinitions.GetChestTypeDefinition(type);

    public ChestCategoryDefinition? GetChestCategoryDefinition(ChestCategory category) => ChestDefinitions.GetChestCategoryDefinition(category);

    public ChestOriginDefinition? GetChestOriginDefinition(ChestOrigin origin) => ChestDefinitions.GetChestOriginDefinition(origin);

    /// <summary>The chest of a category that players of the local player's tier find; 0 and an error when there is none.</summary>
    public ChestType GetChestTypeFromCategory(ChestCategory category) =>
        ChestDefinitions.GetChestTypeFromCategory(category, PlayerStateManager.Instance.OrNull()?.LocalPlayerState.Tier ?? 0);
}
