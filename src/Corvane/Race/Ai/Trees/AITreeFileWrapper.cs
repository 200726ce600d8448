using System.Collections;
using Tarvo.Enums;

namespace Corvane.Race.Ai;

/// <summary>The name of a tree's file, and the tree once it is loaded.</summary>
public sealed class AITreeFileWrapper(string aiTreeFileName)
{
    public string AITreeFileName { get; } = aiTreeFileName;

    /// <summary>Null until loaded, and when the file was faulty.</summary>
    public AIBehaviourTree? AIBehaviourTree { get; private set; }

    /// <summary>Steps that read the file from a folder below that of all trees.</summary>
    public IEnumerator ImportAndLoad(ImportAITree importer, string directory = "")
    {
        if (!string.IsNullOrWhiteSpace(AITreeFileName))
        {
            yield return importer.ImportJsonTree(Path.Combine(directory, AITreeFileName), tree =>
            {
                AIBehaviourTree = tree;
                ImportAITree.LoadTree(tree);
            });
        }
    }
}
