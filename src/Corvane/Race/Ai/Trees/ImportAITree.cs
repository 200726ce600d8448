using System.Collections;
using System.Runtime.ExceptionServices;
using Corvane.Platform;
using Corvane.Race.Simulation;
using Tarvo.Enums;

namespace Corvane.Race.Ai;

/// <summary>Reads all behaviour trees once, when the game starts, and knows which of them is for whom.</summary>
public sealed class ImportAITree : ComponentSingleton<ImportAITree>
{
    private readonly string m_aiTreeDirectory = "ai";
    private readonly string m_weaponsDirectory = "projectiles";
    private readonly AITreeFileWrapper m_aiTreeDefaultFile = new("balanced_friend.json");

    /// <summary>The first one is for a new player's first race. In the upper leagues leaders also step aside for racers that they would run into.</summary>
    private readonly AITreeTierWithDefault m_aiTreeLocalDominantFile = new(
        new AITreeFileWrapper("leader_first_race.json"),
        new AITreeTier([Tiers.Tier0], new AITreeFileWrapper("leader_league_1.json")),
        new AITreeTier([Tiers.Tier1, Tiers.Tier2], new AITreeFileWrapper("leader_league_2.json")),
        new AITreeTier([Tiers.Tier3, Tiers.Tier4], new AITreeFileWrapper("leader_league_4.json")),
        new AITreeTier([Tiers.Tier5, Tiers.Tier6, Tiers.Tier7], new AITreeFileWrapper("leader_league_6.json")),
        new AITreeTier([Tiers.Tier8, Tiers.Tier9, Tiers.Tier10], new AITreeFileWrapper("leader_league_9.json")));

    private readonly AITreeFileWrapper m_aiTreeNetworkCharacterFile = new("follow_road.json");
    private readonly AITreeFileWrapper m_aiTreeNetworkFallbackFile = new("silent_racer.json");
    private readonly AITreeFileWrapper m_postRaceDrivingFile = new("after_race.json");
    private readonly AITreeFileWrapper m_aiTreeSlipstreamMayhemFile = new("slipstream_leader.json");
    private readonly AITreeConfiguration[] m_configurations =
    [
        TreesFor(CharacterProfile.Aggressive, "aggressive"),
        TreesFor(CharacterProfile.Balanced, "balanced"),
        TreesFor(CharacterProfile.Competitive, "competitive"),
        TreesFor(CharacterProfile.Defensive, "defensive"),
        TreesFor(CharacterProfile.Supportive, "supportive"),
    ];

    /// <summary>The first also steers projectiles that have no tree of their own; the trees of drivers could not.</summary>
    private readonly AITreeWeapon[] m_weapons =
    [
        new(Glimlet.ProjectileRocket, new("bounce.json")),
        new(Glimlet.ProjectileBomb, new("bounce.json")),
        new(Glimlet.ProjectileHoming, new("homing.json")),
        new(Glimlet.ProjectileQuake, new("lane.json")),
    ];

    private readonly Dictionary<string, string> m_storedJSON = [];
    private Routine? m_import;

    public enum ImportingState { Uninitialised, Importing, Complete }

    public ImportingState State { get; private set; }

    /// <summary>Begins to read all trees; later calls change nothing.</summary>
    public void LoadBehaviourTrees()
    {
        if (State == ImportingState.Uninitialised)
        {
            m_import = StartRoutine(LoadTreeConfigurations());
        }
    }

    /// <summary>Steps that end once all trees are there.</summary>
    public IEnumerator WaitForTrees()
    {
        LoadBehaviourTrees();
        while (State != ImportingState.Complete)
        {
            if (m_import?.Failure is { } failure)
            {
                throw new DamagedContentException((failure as DamagedContentException)?.File ?? m_aiTreeDirectory, failure);
            }
            yield return null;
        }
    }

    /// <summary>Steps that read a tree and hand it over, or null when its file is faulty. Each call makes a tree of its own.</summary>
    public IEnumerator ImportJsonTree(string filePath, Action<AIBehaviourTree?> onTreeLoaded)
    {
        string path = Path.Combine(m_aiTreeDirectory, filePath);
        if (!m_storedJSON.ContainsKey(path))
        {
            yield return JSONExtensions.ImportJsonFile(path, text => m_storedJSON[path] = text);
        }
        DamagedContentException.Guard(path, () => onTreeLoaded(JSONSerializer.Decode<AIBehaviourTree>(m_storedJSON[path])));
    }

    /// <summary>Names the nodes of a tree that was read.</summary>
    public static void LoadTree(AIBehaviourTree? tree)
    {
        if (tree is null)
        {
            QXOutput.LogError("AI behaviour tree JSON file could not be loaded.");
            return;
        }
        tree.Load();
    }

    /// <summary>The tree for drivers of a profile, for a tier of players if one is given.</summary>
    public AIBehaviourTree? GetTreeForCharacter(CharacterProfile profile, Tiers? tier = null) =>
        Array.Find(m_configurations, entry => entry.Profile == profile) is { } found ? TreeOf(found.AITreeTierWithDefault, tier) : m_aiTreeDefaultFile.AIBehaviourTree;

    /// <summary>The tree for a team's leader that this device drives.</summary>
    public AIBehaviourTree? GetTreeForLocalDominantCharacter(Tiers? tier = null) => TreeOf(m_aiTreeLocalDominantFile, tier);

    public AIBehaviourTree? GetTreeForWeapon(Glimlet kind) =>
        (Array.Find(m_weapons, entry => entry.Weapon == kind) ?? m_weapons[0]).AITreeFileWrapper.AIBehaviourTree;

    /// <summary>The tree of another player's racer.</summary>
    public AIBehaviourTree? GetTreeForNetworkCharacter() => m_aiTreeNetworkCharacterFile.AIBehaviourTree;

    /// <summary>The tree that steers another player's racer while nothing is heard of it.</summary>
    public AIBehaviourTree? GetTreeForNetworkFallback() => m_aiTreeNetworkFallbackFile.AIBehaviourTree;

    /// <summary>The tree that drives the player's racer on after the finish.</summary>
    public AIBehaviourTree? GetPostRaceDrivingBehaviourTree() => m_postRaceDrivingFile.AIBehaviourTree;

    /// <summary>The tree for a driver with a part of its own in an event.</summary>
    public AIBehaviourTree? GetTreeForCharacterModifier(CharacterBase.Modifier modifier)
    {
        if (modifier == CharacterBase.Modifier.SlipstreamMayhemLeader)
        {
            return m_aiTreeSlipstreamMayhemFile.AIBehaviourTree;
        }
        QXOutput.LogError($"No AI tree for character modifier '{modifier}' found.");
        return null;
    }

    /// <summary>The rivals of a league have trees of their own; the others are for the player's friends, and for all in a new player's first race.</summary>
    private static AITreeConfiguration TreesFor(CharacterProfile profile, string manner) =>
        new(profile, new(new($"{manner}_friend.json"), new AITreeTier(Enum.GetValues<Tiers>(), new($"{manner}_rival.json"))));

    private static AIBehaviourTree? TreeOf(AITreeTierWithDefault trees, Tiers? tier) =>
        tier is { } known ? trees.GetAIBehaviourTree(known) : trees.GetDefaultAIBehaviourTree();

    private IEnumerator LoadTreeConfigurations()
    {
        State = ImportingState.Importing;
        IEnumerator[] files =
        [
            m_aiTreeDefaultFile.ImportAndLoad(this),
            m_aiTreeLocalDominantFile.ImportAndLoad(this),
            m_aiTreeNetworkCharacterFile.ImportAndLoad(this),
            m_aiTreeNetworkFallbackFile.ImportAndLoad(this),
            m_postRaceDrivingFile.ImportAndLoad(this),
            m_aiTreeSlipstreamMayhemFile.ImportAndLoad(this),
            .. m_configurations.Select(configuration => configuration.AITreeTierWithDefault.ImportAndLoad(this)),
            .. m_weapons.Select(weapon => weapon.AITreeFileWrapper.ImportAndLoad(this, m_weaponsDirectory)),
        ];
        foreach (Routine file in Array.ConvertAll(files, StartRoutine))     // side by side, since each file takes a frame
        {
            yield return file;
            if (file.Failure is { } failure)
            {
                ExceptionDispatchInfo.Throw(failure);
            }
        }
        State = ImportingState.Complete;
    }
}
