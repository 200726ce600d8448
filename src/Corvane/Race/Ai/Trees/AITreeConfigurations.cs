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

/// <summary>The tree for some tiers of players.</summary>
public sealed record AITreeTier(Tiers[] Tiers, AITreeFileWrapper AITreeFileWrapper)
{
    public bool Contains(Tiers tier) => Array.IndexOf(Tiers, tier) >= 0;
}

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

/// <summary>The trees for drivers of a profile.</summary>
public sealed record AITreeConfiguration(CharacterProfile Profile, AITreeTierWithDefault AITreeTierWithDefault);

/// <summary>The tree that steers a kind of projectile.</summary>
public sealed record AITreeWeapon(Glimlet Weapon, AITreeFileWrapper AITreeFileWrapper);
