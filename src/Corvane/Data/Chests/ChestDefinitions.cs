using Tarvo.Enums;

namespace Corvane.Data.Chests;

/// <summary>All chests of the game: their places, their categories, and each category as every tier finds it.</summary>
public static class ChestDefinitions
{
    private static readonly Dictionary<ChestType, ChestTypeDefinition> s_chestTypes = [];
    private static readonly Dictionary<ChestCategory, ChestCategoryDefinition> s_chestCategories = [];
    private static readonly Dictionary<ChestOrigin, ChestOriginDefinition> s_chestOrigins = [];

    public static ChestTypeDefinition? GetChestTypeDefinition(ChestType type) => s_chestTypes.GetValueOrDefault(type);

    public static ChestCategoryDefinition? GetChestCategoryDefinition(ChestCategory category) => s_chestCategories.GetValueOrDefault(category);

    public static ChestOriginDefinition? GetChestOriginDefinition(ChestOrigin origin) => s_chestOrigins.GetValueOrDefault(origin);

    /// <summary>The chests that are only in one tier, in the order in which the tier lists them.</summary>
    public static IReadOnlyList<ChestTypeDefinition> GetChestDefsForTier(Tiers tier) => [.. s_chestTypes.Values.Where(chest => chest.Tier == tier && tier != 0).OrderBy(chest => chest.OrderInTier)];

    /// <summary>The chest of a category that players of a tier find; 0 and an error when there is none.</summary>
    public static ChestType GetChestTypeFromCategory(ChestCategory category, Tiers tier)
    {
        ChestTypeDefinition? found = s_chestTypes.Values.FirstOrDefault(chest => chest.Category == category && chest.Tier == 0)
            ?? GetChestDefsForTier(tier).FirstOrDefault(chest => chest.Category == category);
        if (found is null)
        {
            QXOutput.LogError($"GetChestTypeFromCategory: Could not find chest for category {category.GetString()} in tier {tier.GetString()}");
        }
        return found?.Type ?? 0;
    }

    /// <summary>Replaces all of them.</summary>
    public static void Populate(ClientDataApi.GameDefinitions definitions)
    {
        s_chestTypes.Clear();
        s_chestCategories.Clear();
        s_chestOrigins.Clear();
        var categories = new Dictionary<ChestCategory, ClientDataApi.ChestCategoryDefinition>();
        foreach (ClientDataApi.ChestCategoryDefinition category in definitions.ChestCategory?.OfType<ClientDataApi.ChestCategoryDefinition>() ?? [])
        {
            categories[category.ChestCategory] = category;
            s_chestCategories[category.ChestCategory] = new ChestCategoryDefinition(category);
        }
        foreach (ClientDataApi.ChestTypeDefinition chest in definitions.ChestType?.OfType<ClientDataApi.ChestTypeDefinition>() ?? [])
        {
            if (categories.TryGetValue(chest.ChestCategory, out ClientDataApi.ChestCategoryDefinition? category))
            {
                s_chestTypes[chest.ChestType] = new ChestTypeDefinition(chest, category);
            }
        }
        foreach (ClientDataApi.ChestOriginDefinition origin in definitions.ChestOrigin?.OfType<ClientDataApi.ChestOriginDefinition>() ?? [])
        {
            s_chestOrigins[origin.ChestOrigin] = new ChestOriginDefinition(origin);
        }
    }
}
