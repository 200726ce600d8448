using Corvane.Backend.Player;
using Corvane.Data;
using Corvane.Data.Chests;
using Tarvo.Enums;

namespace Corvane.Meta;

/// <summary>Knows all chests of the game.</summary>
public sealed class ChestsManager : ISystem
{
    private readonly Dictionary<ChestType, ChestTypeDefinition> m_chestTypeDefinitions = [];
    private readonly Dictionary<ChestCategory, ChestCategoryDefinition> m_chestCategoryDefinitions = [];
    private readonly Dictionary<ChestOrigin, ChestOriginDefinition> m_chestOriginDefinitions = [];

    public ChestsManager()
    {
        ClientDataApi.ChestCategoryDefinition[] categories = [.. DataManager.GameDefinitions?.ChestCategory?.OfType<ClientDataApi.ChestCategoryDefinition>() ?? []];
        foreach (ClientDataApi.ChestCategoryDefinition category in categories)
        {
            m_chestCategoryDefinitions[category.ChestCategory] = new ChestCategoryDefinition(category);
        }
        foreach (ClientDataApi.ChestTypeDefinition chest in DataManager.GameDefinitions?.ChestType?.OfType<ClientDataApi.ChestTypeDefinition>() ?? [])
        {
            if (Array.Find(categories, category => category.ChestCategory == chest.ChestCategory) is { } category)
            {
                m_chestTypeDefinitions[chest.ChestType] = new ChestTypeDefinition(chest, category);
            }
        }
        foreach (ClientDataApi.ChestOriginDefinition origin in DataManager.GameDefinitions?.ChestOrigin?.OfType<ClientDataApi.ChestOriginDefinition>() ?? [])
        {
            m_chestOriginDefinitions[origin.ChestOrigin] = new ChestOriginDefinition(origin);
        }
    }

    public ChestTypeDefinition? GetChestTypeDefinition(ChestType type) => m_chestTypeDefinitions.GetValueOrDefault(type);

    public ChestCategoryDefinition? GetChestCategoryDefinition(ChestCategory category) => m_chestCategoryDefinitions.GetValueOrDefault(category);

    public ChestOriginDefinition? GetChestOriginDefinition(ChestOrigin origin) => m_chestOriginDefinitions.GetValueOrDefault(origin);

    /// <summary>The chest of a category that players of the local player's tier find; 0 and an error when there is none.</summary>
    public ChestType GetChestTypeFromCategory(ChestCategory category)
    {
        Tiers tier = PlayerStateManager.Instance.OrNull()?.LocalPlayerState.Tier ?? 0;
        ChestTypeDefinition? found = m_chestTypeDefinitions.Values.FirstOrDefault(chest => chest.Category == category && chest.Tier == 0)
            ?? m_chestTypeDefinitions.Values.Where(chest => chest.Tier == tier).OrderBy(chest => chest.OrderInTier).FirstOrDefault(chest => chest.Category == category);
        if (found is null)
        {
            QXOutput.LogError($"GetChestTypeFromCategory: Could not find chest for category {category.GetString()} in tier {tier.GetString()}");
        }
        return found?.Type ?? 0;
    }
}
