namespace Corvane.Race.Presentation;

/// <summary>Keeps effects of each kind for use again and again.</summary>
public sealed class FXPool(Transform parent)
{
    private readonly Dictionary<FXType, SceneObjectPool<FXGroup>> m_effectPools = [];
    private bool m_initialised;

    /// <summary>Makes the pools; false when they are there already.</summary>
    public bool Initialise(FXDefinition[] definitions)
    {
        if (m_initialised)
        {
            return false;
        }
        m_initialised = true;
        foreach (FXDefinition definition in definitions)
        {
            if (definition.m_effect.OrNull() is { } effect)
            {
                m_effectPools[definition.m_type] = SceneObjectPool<FXGroup>.CreatePool(effect, parent, definition.m_startSize, SceneObjectPool<FXGroup>.Behaviour.ExpandIfFull);
            }
        }
        return true;
    }

    public bool Clear()
    {
        if (!m_initialised)
        {
            return false;
        }
        m_initialised = false;
        foreach (SceneObjectPool<FXGroup> pool in m_effectPools.Values)
        {
            pool.DespawnAndDestroyEntirePool();
        }
        m_effectPools.Clear();
        return true;
    }

    /// <summary>An effect to place and play, or null when there is none of this kind.</summary>
    public FXGroup? Acquire(FXType type) => m_effectPools.GetValueOrDefault(type)?.SpawnInstance();
}
