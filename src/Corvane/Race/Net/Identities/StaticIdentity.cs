namespace Corvane.Race.Net;

/// <summary>Numbers an object of a scene: from 1 to 999 within its scene, and with the scene's own number across all of them.</summary>
public sealed class StaticIdentity : Component, IInstanceIdentity
{
    /// <summary>Scene 2 numbers its objects from 2000 on: all games give one object the same number without asking one another.</summary>
    private const int MAX_IDENTITIES_PER_SCENE = 1000;
    private const string ERROR_IDENTITY_LIMIT_EXCEEDED = "StaticIdentity: There are more static identities in the scene than the maximum allowed.";
    private const string ERROR_DUPLICATED_SCENE_ID = "StaticIdentity: Could not register an identity with a duplicated scene id.";
    private const string ERROR_INVALID_SCENE_ID = "StaticIdentity: Could not register an identity with an invalid scene id.";

    /// <summary>By the number of the scene times 1000 and the number within it.</summary>
    private static readonly Dictionary<int, StaticIdentity> s_identities = [];

    private readonly Component? m_identityComponent = null;
    private readonly RuntimeBehaviour m_runtimeBehaviour = RuntimeBehaviour.None;
    private int m_sceneID;

    /// <summary>What the object does about its number by itself.</summary>
    [Flags]
    public enum RuntimeBehaviour { None = 0, RegisterOnCreate = 1, ResolveDuplicatedID = 2, ResolveInvalidID = 4 }

    public InstanceIdentityType IdentityType => InstanceIdentityType.Static;

    public int Identifier => StaticID;

    /// <summary>The number across all scenes; 0 for none.</summary>
    public int StaticID { get; private set; }

    /// <summary>The number within the scene; 0 for none.</summary>
    public int SceneID => m_sceneID;

    public static StaticIdentity? GetIdentity(int staticID) => s_identities.GetValueOrDefault(staticID);

    /// <summary>The component that the object with a number stands for, or null.</summary>
    public static T? GetIdentityComponent<T>(int staticID) where T : class => GetIdentity(staticID).OrNull()?.m_identityComponent as T;

    /// <summary>Takes a number within the scene, or the next free one when the object may do so.</summary>
    public void InitialiseIdentity(int id)
    {
        ResetIdentity();
        int first = SceneObject.Scene.Index * MAX_IDENTITIES_PER_SCENE;
        m_sceneID = ChooseSceneID(id, first);
        if (m_sceneID > 0)
        {
            StaticID = first + m_sceneID;
            s_identities.Add(StaticID, this);
        }
    }

    public void ResetIdentity()
    {
        if (StaticID != 0)
        {
            s_identities.Remove(StaticID);
        }
        (m_sceneID, StaticID) = (0, 0);
    }

    protected override void Awake()
    {
        if (m_runtimeBehaviour.HasFlag(RuntimeBehaviour.RegisterOnCreate))
        {
            InitialiseIdentity(m_sceneID);
        }
    }

    protected override void OnDestroy() => ResetIdentity();

    private int ChooseSceneID(int id, int first)
    {
        if (id is >= 1 and < MAX_IDENTITIES_PER_SCENE && !s_identities.ContainsKey(first + id))
        {
            return id;
        }
        if (!m_runtimeBehaviour.HasFlag(id <= 0 ? RuntimeBehaviour.ResolveInvalidID : RuntimeBehaviour.ResolveDuplicatedID))
        {
            QXOutput.LogError(id <= 0 ? ERROR_INVALID_SCENE_ID : ERROR_DUPLICATED_SCENE_ID, this);
            return 0;
        }
        for (int free = 1; free < MAX_IDENTITIES_PER_SCENE; free++)
        {
            if (!s_identities.ContainsKey(first + free))
            {
                return free;
            }
        }
        QXOutput.LogError(ERROR_IDENTITY_LIMIT_EXCEEDED, this);
        return 0;
    }
}
