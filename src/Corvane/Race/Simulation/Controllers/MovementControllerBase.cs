namespace Corvane.Race.Simulation;

/// <summary>Moves a racer; its states decide how.</summary>
public abstract class MovementControllerBase
{
    private StateMachine<State>? m_stateMachine;

    public enum State { RollingStart, Running, Jumping, Falling, DeathFalling }

    public bool Enabled { get; set; }

    public bool IsRunningState => InState(State.Running);

    public bool IsJumpingState => InState(State.Jumping);

    public bool IsFallingState => InState(State.Falling);

    public bool InOrPendingFallingState => InOrPendingState(State.Falling);

    protected Character Character { get; private set; } = null!;

    public bool InState(State state) => m_stateMachine?.getState == state;

    /// <summary>Whether the racer is in a state or about to enter it.</summary>
    public bool InOrPendingState(State state) => InState(state) || m_stateMachine?.GetPendingState == state;

    public virtual void Initialise(Character character)
    {
        Character = character;
        m_stateMachine = new StateMachine<State>(this);
    }

    protected void Request(State state) => m_stateMachine!.SetState(state);

    protected void Step(float dt)
    {
        m_stateMachine!.UpdateStateChanges();
        m_stateMachine.Update(dt);
    }
}
