using System.Collections;
using Tarvo.Enums;

namespace Corvane.Race.Ai;

/// <summary>Trees by tier, and one for all the others.</summary>
public sealed record AITreeTierWithDefault(AITreeFileWrapper? DefaultAITreeFileWrapper, params AITreeTier[] AITreeTiers)
{
    public AIBehaviourTree? GetDefaultAIBehaviourTree() => DefaultAITreeFileWrapper?.AIBehaviourTree;

    /// <summary>The first loaded tree for a tier, else the default one.</summary>
    public AIBehaviourTree? GetAIBehaviourTree(Tiers tier) =>
        Array.Find(AITreeTiers, entry => entry.AITreeFileWrapper.AIBehaviourTree is not null && entry.Contains(tier))?.AITreeFileWrapper.AIBehaviourTree
        ?? GetDefaultAIBehaviourTree();

    public IEnumerator ImportAndLoad(ImportAITree importer)
    {
        yield return DefaultAITreeFileWrapper?.ImportAndLoad(importer);
        foreach (AITreeTier tier in AITreeTiers)
        {
            yield return tier.AITreeFileWrapper.ImportAndLoad(importer);
        }
    }
}
