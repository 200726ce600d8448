namespace Engine;

/// <summary>Something that code listens to and that scenes bind methods to. A listener that fails is logged; the next one is called.</summary>
public sealed class EngineEvent : IAuthoredEvent
{
    private Action[] m_listeners = [];
    private readonly List<AuthoredCall> m_authored = [];

    public void AddListener(Action listener) => m_listeners = [.. m_listeners, listener];

    public void RemoveListener(Action listener) => m_listeners = Listeners.Without(m_listeners, listener);

    /// <summary>Removes the listeners that code added; what the scene binds stays.</summary>
    public void RemoveAllListeners() => m_listeners = [];

    public void Add(AuthoredCall call) => m_authored.Add(call);

    public void Invoke()
    {
        for (int i = 0; i < m_authored.Count; i++)
        {
            m_authored[i].Invoke<object?>(null);
        }
        foreach (Action listener in m_listeners)
        {
            Listeners.Call(listener);
        }
    }
}

/// <summary>An event that hands a value to its listeners.</summary>
public sealed class EngineEvent<T> : IAuthoredEvent
{
    private Action<T>[] m_listeners = [];
    private readonly List<AuthoredCall> m_authored = [];

    public void AddListener(Action<T> listener) => m_listeners = [.. m_listeners, listener];

    public void RemoveListener(Action<T> listener) => m_listeners = Listeners.Without(m_listeners, listener);

    /// <summary>Removes the listeners that code added; what the scene binds stays.</summary>
    public void RemoveAllListeners() => m_listeners = [];

    public void Add(AuthoredCall call) => m_authored.Add(call);

    public void Invoke(T value)
    {
        for (int i = 0; i < m_authored.Count; i++)
        {
            m_authored[i].Invoke(value);
        }
        foreach (Action<T> listener in m_listeners)
        {
            Listeners.Call(listener, value);
        }
    }
}
