/*
 * Shapes one push through attack, decay, sustain and release. Initialise starts the attack; Update
 * first reads the strength for the current state and then decides whether to move on. Sustain
 * holds until the returned action is called, or for a one-shot boost just for a single update.
 * Once the release has run its time, IsComplete tells the owner to take the envelope back.
 */
using Corvane.Data.Racing;

namespace Corvane.Race.Presentation;

/// <summary>The strength of one boost's push over time. Envelopes are used again and again.</summary>
public sealed class BoostCameraEnvelope
{
    /// <summary>
    /// One delegate serves each use of this envelope, so a caller must drop it after calling it;
    /// later it could end a push that another boost has begun here.
    /// </summary>
    private readonly Action m_release;
    private BoostCameraDefinition m_definition = null!;
    private State m_state;
    private double m_stateChangeTime;
    private float m_timeInState;
    private float m_releaseVelocity;

    public BoostCameraEnvelope() => m_release = Release;

    private enum State { Attack, Decay, Sustain, Release }

    /// <summary>The strength now.</summary>
    public float Velocity { get; private set; }

    /// <summary>It has let go and is over.</summary>
    public bool IsComplete { get; private set; }

    /// <summary>Begins anew; the action lets go, and there is none when that happens by itself.</summary>
    public Action? Initialise(BoostCameraDefinition definition)
    {
        (m_definition, Velocity, IsComplete) = (definition, 0, false);
        Enter(State.Attack, definition.Attack);
        return definition.OneShot ? null : m_release;
    }

    public void Update(float dt)
    {
        Velocity = m_state switch
        {
            State.Attack => m_definition.AttackEasing.Evaluate(m_timeInState),
            State.Decay => m_definition.DecayEasing.Evaluate(m_timeInState),
            State.Sustain => m_definition.Sustain,
            _ => m_releaseVelocity * m_definition.ReleaseEasing.Evaluate(m_timeInState),
        };
        m_timeInState += dt;
        if (m_state == State.Sustain)
        {
            if (m_definition.OneShot)
            {
                Release();
            }
        }
        else if (Time.Now >= m_stateChangeTime)
        {
            switch (m_state)
            {
                case State.Attack:
                    Enter(State.Decay, m_definition.Decay);
                    break;
                case State.Decay:
                    Enter(State.Sustain, float.MaxValue);
                    break;
                default:
                    IsComplete = true;
                    break;
            }
        }
    }

    private void Release()
    {
        // A second call during the release must not restart it from the lower strength.
        if (m_state != State.Release)
        {
            // The release starts from the strength last computed, even in mid-attack: from 0.6, an
            // easing value of 0.5 gives 0.3. Before the first update this is 0.
            m_releaseVelocity = Velocity;
            Enter(State.Release, m_definition.Release);
        }
    }

    private void Enter(State state, float seconds) => (m_state, m_stateChangeTime, m_timeInState) = (state, Time.Now + seconds, 0);
}
