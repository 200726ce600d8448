namespace Corvane.Ui.Kit;

/// <summary>Moves elements in a straight line, either to their place in the scene or away from it.</summary>
public sealed class UIRectTransformPositionAnimator : Component
{
    private readonly RectToMove[] m_rectTransformToMove = [];
    private readonly Direction m_direction;
    private readonly float m_duration;
    private readonly bool m_resetToScenePosition = true;
    private readonly bool m_playOnEnable;
    private readonly EngineEvent m_onAnimationComplete = new();
    private Routine? m_movement;

    public enum Direction { StartAtSceneValue, EndAtSceneValue }

    public void StartMovement()
    {
        if (!SceneObject.ActiveInHierarchy)
        {
            return;
        }
        StopRoutine(m_movement);
        if (m_duration <= 0)
        {
            UpdatedRectTransformAnchoredPosition(1);
            return;
        }
        m_movement = StartRoutine(CurveSteps.Glide(m_duration, UpdatedRectTransformAnchoredPosition));
    }

    /// <summary>Shows a place on the way, from 0 to 1.</summary>
    public void UpdatedRectTransformAnchoredPosition(float progress)
    {
        float away = m_direction == Direction.StartAtSceneValue ? Maths.Clamp01(progress) : 1 - Maths.Clamp01(progress);
        foreach (RectToMove rect in m_rectTransformToMove)
        {
            rect.Show(away);
        }
        if (progress >= 1)
        {
            m_onAnimationComplete.Invoke();
        }
    }

    protected override void Awake() => Array.ForEach(m_rectTransformToMove, rect => rect.Remember());

    protected override void OnEnable()
    {
        if (m_direction == Direction.EndAtSceneValue)
        {
            UpdatedRectTransformAnchoredPosition(0);
        }
        if (m_playOnEnable)
        {
            StartMovement();
        }
    }

    /// <summary>Elements that do not move with each showing move once, when they are seen first.</summary>
    protected override void Start()
    {
        if (!m_playOnEnable)
        {
            StartMovement();
        }
    }

    protected override void OnDisable()
    {
        StopRoutine(m_movement);
        float away = !m_resetToScenePosition && m_direction == Direction.StartAtSceneValue ? 1 : 0;
        Array.ForEach(m_rectTransformToMove, rect => rect.Show(away));
    }

    /// <summary>An element with the way that leads from its place in the scene.</summary>
    public sealed class RectToMove
    {
        private readonly RectTransform m_targetRect = null!;
        private readonly Vector2 m_positionOffset;
        private Vector2 m_scenePosition;

        public void Remember() => m_scenePosition = m_targetRect.AnchoredPosition;

        public void Show(float away) => m_targetRect.AnchoredPosition = m_scenePosition + (m_positionOffset * away);
    }
}
