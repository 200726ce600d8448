using Corvane.Ui.Kit;

namespace Corvane.Race.Presentation;

/// <summary>Covers the power-up button while its racer cannot fire; the cover fades as time runs out, and its lock bursts at the end.</summary>
public sealed class PowerUpBlocker : Component
{
    private readonly CanvasGroup m_canvasGroup = null!;
    private readonly QXPop m_pop = null!;
    private readonly HUDBoobyTrapEffects m_lock = null!;
    private readonly AnimationCurve m_alphaCurve = new();
    private readonly EngineEvent m_onBlocked = new();
    private readonly EngineEvent m_onFreed = new();
    private Routine? m_blocking;

    /// <summary>Blocks for so many seconds from now on.</summary>
    public void Activate(float seconds)
    {
        StopRoutine(m_blocking);
        m_pop.SceneObject.SetActive(false);         // a lock that has burst is whole again
        m_pop.Pop();
        m_onBlocked.Invoke();
        m_blocking = StartRoutine(CurveSteps.Glide(seconds, share => m_canvasGroup.Alpha = m_alphaCurve.Evaluate(share), m_lock.Explode, isGameTime: true));
    }

    public void Deactivate()
    {
        StopRoutine(m_blocking);
        m_lock.Explode();
        m_onFreed.Invoke();
    }
}
