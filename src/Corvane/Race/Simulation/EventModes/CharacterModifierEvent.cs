namespace Corvane.Race.Simulation;

/// <summary>A special part that a racer plays in a race.</summary>
public abstract class CharacterModifierEvent(Character owner)
{
    private bool m_started;

    protected Character Owner => owner;

    public void Start() => m_started = m_started || OnStart();

    public void Stop()
    {
        if (m_started)
        {
            m_started = false;
            OnStop();
        }
    }

    public void Update()
    {
        if (m_started)
        {
            OnUpdate();
        }
    }

    /// <summary>Begins the part; false when this racer cannot play it here.</summary>
    protected abstract bool OnStart();

    protected virtual void OnStop() => QXEventDispatch.UnregisterAllInterests(this);

    protected virtual void OnUpdate()
    {
    }
}
