using Corvane.Ui.Framework;

namespace Corvane.Ui.Kit;

/// <summary>Shakes an element for a moment and puts it back.</summary>
public sealed class QXShake : Component
{
    /// <summary>Each shake has a part of the noise to itself.</summary>
    private const int MaximumRandomValue = 10000;

    private readonly bool m_shakeOnEnable;
    private readonly float m_duration = 0.4f;

    /// <summary>Units to each side, and how that changes with the time; without a curve it fades away.</summary>
    private readonly float m_intensityScale = 20;
    private readonly QXCurve? m_intensityCurve;

    /// <summary>Turns a second, and how that changes.</summary>
    private readonly float m_speedScale = 22;
    private readonly QXCurve? m_speedCurve;
    private readonly EngineEvent m_onShakeBegin = new();
    private readonly EngineEvent m_onShakePerformed = new();
    private RectTransform? m_target;
    private Vector2 m_originalPosition;
    private Routine? m_shakeRoutine;

    public EngineEvent OnShakeBegin => m_onShakeBegin;

    public EngineEvent OnShakePerformed => m_onShakePerformed;

    private RectTransform Target => m_target.OrNull() ?? (RectTransform)Transform;

    /// <summary>Shakes another element from now on. One that is being shaken is put back.</summary>
    public void SetTarget(RectTransform target)
    {
        EndShake();
        m_target = target;
    }

    public void BeginShake()
    {
        EndShake();
        m_originalPosition = Target.AnchoredPosition;
        float place = Random.Shared.Next(MaximumRandomValue), before = 0;
        m_shakeRoutine = StartRoutine(CurveSteps.Glide(m_duration, share =>
        {
            place += (share - before) * m_duration * m_speedScale * (m_speedCurve.OrNull()?.SampleNormalised(share) ?? 1);
            before = share;
            Target.AnchoredPosition = m_originalPosition + (new Vector2(Noise.At(place, 0, 0), Noise.At(place, 1, 0)) * m_intensityScale * (m_intensityCurve.OrNull()?.SampleNormalised(share) ?? 1 - share));
        }, Finish));
        m_onShakeBegin.Invoke();
    }

    public void EndShake()
    {
        if (m_shakeRoutine is not null)
        {
            StopRoutine(m_shakeRoutine);
            m_shakeRoutine = null;
            Target.AnchoredPosition = m_originalPosition;
        }
    }

    protected override void OnEnable()
    {
        if (m_shakeOnEnable)
        {
            BeginShake();
        }
    }

    protected override void OnDisable() => EndShake();

    private void Finish()
    {
        EndShake();
        m_onShakePerformed.Invoke();
    }
}
