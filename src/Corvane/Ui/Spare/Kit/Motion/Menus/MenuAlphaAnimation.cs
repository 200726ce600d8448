namespace Corvane.Ui.Kit;

/// <summary>Changes the opacity of a group along a curve of its own, once or round after round.</summary>
public sealed class MenuAlphaAnimation : Component
{
    private readonly AnimationCurve m_alphaOverTime = new();
    private readonly float m_cycleDuration = 1;
    private readonly bool m_playOnEnable;
    private readonly bool m_playInReverse;
    private readonly CanvasGroup m_canvasGroup = null!;
    private float m_ownAlpha = 1;
    private Routine? m_animation;

    public void StartAnimation(bool reverse) => Play(reverse, isRepeated: true);

    public void PlayOneShot(bool reverse) => Play(reverse, isRepeated: false);

    /// <summary>Stops at once and gives the group its own opacity back.</summary>
    public void StopAnimation()
    {
        if (m_animation is { IsDone: false })
        {
            StopRoutine(m_animation);
            m_canvasGroup.Alpha = m_ownAlpha;
        }
        m_animation = null;
    }

    /// <summary>Stops at the first or the last place of the curve.</summary>
    public void ForceTo(bool forceToStart)
    {
        StopAnimation();
        Show(forceToStart ? 0 : 1);
    }

    protected override void Awake() => m_ownAlpha = m_canvasGroup.Alpha;

    protected override void OnEnable()
    {
        if (m_playOnEnable)
        {
            StartAnimation(m_playInReverse);
        }
    }

    protected override void OnDisable() => StopAnimation();

    private void Play(bool reverse, bool isRepeated)
    {
        if (m_alphaOverTime.LastTime > 0 && SceneObject.ActiveInHierarchy)
        {
            StopAnimation();
            m_animation = StartRoutine(CurveSteps.Repeat(() => m_cycleDuration, share => Show(reverse ? 1 - share : share), () => isRepeated));
        }
    }

    private void Show(float share) => m_canvasGroup.Alpha = m_ownAlpha * m_alphaOverTime.Evaluate(m_alphaOverTime.LastTime * share);
}
