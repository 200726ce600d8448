namespace Corvane.Ui.Kit;

/// <summary>Makes panels grow by moving one edge of each outwards, and shrink again.</summary>
public sealed class MenuPanelResizer : Component
{
    private readonly ResizeTarget[] m_ResizeTarget = [];
    private readonly float m_additionalSpace = 240;
    private readonly float m_transitionDuration = 0.15f;
    private readonly bool m_useEasing = true;
    private float m_expanded;
    private float m_goal;
    private Routine? m_move;

    public void Expand() => MoveTo(1);

    public void Contract() => MoveTo(0);

    /// <summary>Puts all edges back at once.</summary>
    public void ResetToDefault()
    {
        StopRoutine(m_move);
        Show(m_goal = 0);
    }

    protected override void Awake() => Array.ForEach(m_ResizeTarget, static target => target.Remember());

    /// <summary>Panels that are hidden on their way are where they were going when they are seen again.</summary>
    protected override void OnDisable()
    {
        StopRoutine(m_move);
        Show(m_goal);
    }

    /// <summary>Goes on from where the edges are, so that a change of mind does not let them jump.</summary>
    private void MoveTo(float goal)
    {
        if (SceneObject.ActiveInHierarchy)
        {
            StopRoutine(m_move);
            float from = m_expanded;
            m_goal = goal;
            m_move = StartRoutine(CurveSteps.Glide(
                m_transitionDuration,
                share => Show(float.Lerp(from, goal, m_useEasing ? Maths.Clamp01(EaseUtilities.OutElastic(share)) : share))));
        }
    }

    private void Show(float expanded)
    {
        m_expanded = expanded;
        Array.ForEach(m_ResizeTarget, target => target.Show(m_additionalSpace * expanded));
    }

    /// <summary>A panel, and which of its edges moves where.</summary>
    public sealed class ResizeTarget
    {
        private readonly RectTransform m_target = null!;
        private readonly Edges m_edgeToMove;
        private readonly Movement m_direction;
        private float m_rest;

        public enum Edges { Top, Bottom }

        public enum Movement { Up, Down }

        internal void Remember() => m_rest = m_edgeToMove == Edges.Top ? m_target.OffsetMax.Y : m_target.OffsetMin.Y;

        internal void Show(float way)
        {
            float place = m_rest + (m_direction == Movement.Up ? way : -way);
            if (m_edgeToMove == Edges.Top)
            {
                m_target.OffsetMax = m_target.OffsetMax with { Y = place };
            }
            else
            {
                m_target.OffsetMin = m_target.OffsetMin with { Y = place };
            }
        }
    }
}
