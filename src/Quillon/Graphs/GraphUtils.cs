using Quillon.Objects;

namespace Quillon.Graphs;

/// <summary>What state machines and behaviour trees look up.</summary>
public static class GraphUtils
{
    /// <summary>The data asset that an item of a graph refers to. A missing one is reported; no name means none.</summary>
    public static T? FindByName<T>(string? name, string graphItemName) where T : DataAsset
    {
        T? found = ObjectUtils.FindByNameSafe<T>(name);
        if (found == null && !string.IsNullOrEmpty(name))
        {
            QXOutput.LogError($"Referenced data asset '{name}' not found. Used by '{graphItemName}'. Add to graph's referenced data asset array");
        }
        return found;
    }
}
