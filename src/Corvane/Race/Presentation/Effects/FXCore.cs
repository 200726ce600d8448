namespace Corvane.Race.Presentation;

/// <summary>A part of an effect, which ends by itself after a while.</summary>
public class FXCore : Component
{
    private readonly float m_duration = 1;
    private float m_expectedEndTime;
    private Action? m_onStopCallback;

    public enum State { Ready, Active, Ended }

    public State ActiveState { get; private set; }

    /// <summary>The kind of parameter that the part wants, or null.</summary>
    public virtual Type? ParamsType => null;

    public void CallOnStop(Action? action) => m_onStopCallback = action;

    public virtual bool OnStart(float time, IFXCoreParams? parameters)
    {
        if (ActiveState != State.Ready)
        {
            return false;
        }
        (ActiveState, m_expectedEndTime) = (State.Active, time + m_duration);
        return true;
    }

    public virtual void OnUpdate(float time)
    {
        if (ActiveState == State.Active && time >= m_expectedEndTime)
        {
            OnStop(time);
        }
    }

    public virtual bool OnStop(float time)
    {
        if (ActiveState != State.Active)
        {
            return false;
        }
        ActiveState = State.Ended;
        m_onStopCallback?.Invoke();
        return true;
    }

    /// <summary>Makes the part ready to play again.</summary>
    public virtual bool OnReset(bool stopFirst)
    {
        if (stopFirst)
        {
            OnStop((float)Time.Now);
        }
        ActiveState = State.Ready;
        return true;
    }
}
