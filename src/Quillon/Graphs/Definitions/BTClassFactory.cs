using System.Collections;

namespace Quillon.Graphs;

/// <summary>Builds behaviour trees from their definitions.</summary>
public static class BTClassFactory
{
    private static readonly BTLoader s_loader = new();

    /// <summary>Steps that read a file of the content and build its trees.</summary>
    /// <param name="relativePath">The file.</param>
    /// <param name="onDone">Gets the trees and what was wrong, once; either may be null.</param>
    /// <param name="reuseExisting">Trees that are there already are held once more, and not built.</param>
    /// <param name="isOverwriteOk">New trees may take the places of others of their names.</param>
    public static IEnumerator ConstructBTsFromFile(string relativePath, Action<Dictionary<string, BehaviourTree>?, List<string>?> onDone, bool reuseExisting, bool isOverwriteOk) =>
        s_loader.LoadFile(null, relativePath, (graphs, errors) => onDone(graphs, errors), reuseExisting, isOverwriteOk);

    /// <summary>The same with a text, whose includes lie in a folder, or in the content.</summary>
    public static IEnumerator ConstructBTs(string text, Action<Dictionary<string, BehaviourTree>?, List<string>?> onDone, string? includeFolder, bool reuseExisting, bool isOverwriteOk) =>
        s_loader.Load(text, (graphs, errors) => onDone(graphs, errors), includeFolder, reuseExisting, isOverwriteOk);
}
