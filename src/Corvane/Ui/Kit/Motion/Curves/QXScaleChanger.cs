using Corvane.Ui.Framework;

namespace Corvane.Ui.Kit;

/// <summary>Makes an element larger or smaller for as long as it is wanted, such as the chosen one in a bar.</summary>
public sealed class QXScaleChanger : Component
{
    private readonly Transform? m_targetedTransform;
    private readonly ScaleDirection m_scaleDirection;
    private readonly bool m_useUnscaledTime = true;
    private readonly EngineEvent m_onScaleFinished = new();
    private readonly EngineEvent m_onUnScaleFinished = new();
    private Vector3 m_cachedScaleOnStartAnimation = Vector3.One;
    private Routine? m_animation;

    public enum ScaleDirection { Increase, Decrease }

    public EngineEvent OnScaleFinished => m_onScaleFinished;

    public EngineEvent OnUnScaleFinished => m_onUnScaleFinished;

    private Transform Target => m_targetedTransform.OrNull() ?? Transform;

    public void Scale()
    {
        SceneObject.SetActive(true);
        if (m_animation is not { IsDone: false } && SceneObject.ActiveInHierarchy)
        {
            m_cachedScaleOnStartAnimation = Target.LocalScale;
            Animate(m_onScaleFinished, isBackwards: false);
        }
    }

    /// <summary>Goes back to the size from which <see cref="Scale"/> began.</summary>
    public void UnScale()
    {
        if (SceneObject.ActiveInHierarchy)
        {
            StopRoutine(m_animation);
            Animate(m_onUnScaleFinished, isBackwards: true);
        }
    }

    protected override void OnDisable() => StopRoutine(m_animation);

    private void Animate(EngineEvent finished, bool isBackwards) => m_animation = StartRoutine(CurveSteps.Run(
        style => m_scaleDirection == ScaleDirection.Increase ? style.ScaleChangerIncreaseCurve : style.ScaleChangerDecreaseCurve,
        scale => Target.LocalScale = m_cachedScaleOnStartAnimation * scale,
        () =>
        {
            m_animation = null;
            finished.Invoke();
        },
        isBackwards, isGameTime: !m_useUnscaledTime));
}
