namespace Quillon;

/// <summary>What a named pool holds, and how it grows and shrinks.</summary>
public sealed class PoolProperties
{
    private readonly string m_poolName = "";
    private readonly SceneObject? m_template;
    private readonly int m_initialSize;
    private readonly int m_maximumSize;
    private readonly int m_cullSize;
    private readonly Behaviour m_behaviour;
    private readonly bool m_keepObjectsEnabled;

    public PoolProperties()
    {
    }

    public PoolProperties(string name, SceneObject template, int initialSize, int maximumSize, int cullSize = 0, Behaviour behaviour = 0, bool keepObjectsEnabled = false)
    {
        (m_poolName, m_template, m_initialSize, m_maximumSize) = (name, template, initialSize, maximumSize);
        (m_cullSize, m_behaviour, m_keepObjectsEnabled) = (cullSize, behaviour, keepObjectsEnabled);
    }

    [Flags]
    public enum Behaviour
    {
        /// <summary>A full pool takes back its oldest instance and hands it out anew.</summary>
        CycleUsed = 1,

        /// <summary>Instances stay where their user has put them.</summary>
        ExternalOwnership = 2,

        /// <summary>The pool grows beyond its largest size.</summary>
        ExpandIfFull = 4,

        /// <summary>Delays are in real seconds.</summary>
        IgnoreTimeScale = 64,
    }

    /// <summary>The name by which the pool is found, in letters of any size.</summary>
    public string Name => m_poolName;

    public SceneObject? Template => m_template.OrNull();

    public int InitialSize => m_initialSize;

    public int MaximumSize => m_maximumSize;

    /// <summary>The size that culling leaves.</summary>
    public int CullSize => m_cullSize;

    /// <summary>Whether instances stay switched on while nobody uses them.</summary>
    public bool KeepObjectsEnabled => m_keepObjectsEnabled;

    public bool Has(Behaviour behaviour) => (m_behaviour & behaviour) != 0;
}
