using System.Collections;

namespace Corvane.Race.Presentation;

/// <summary>Bursts into its segments, each flying out of its corner on a way of its own. It is whole again when it is switched on anew.</summary>
public sealed class HUDBoobyTrapEffects : Component
{
    private readonly TrapSegment[] m_segments = [];
    private readonly float m_minTravel = 60;
    private readonly float m_maxTravel = 160;
    private readonly float m_minScale = 1;
    private readonly float m_maxArc = 40;

    /// <summary>Degrees in a sixtieth of a second.</summary>
    private readonly float m_angularVelocity = 6;
    private readonly float m_duration = 0.4f;
    private readonly AnimationCurve m_alphaOverTime = new();
    private readonly EngineEvent m_onExplodeComplete = new();
    private bool m_isSpent;

    /// <summary>Which way a segment flies, across and along.</summary>
    public enum Direction { Up, Down, Left, Right }

    public void Explode()
    {
        if (IsActiveAndEnabled && !m_isSpent && m_duration > 0)
        {
            m_isSpent = true;
            StartRoutine(Burst());
        }
    }

    protected override void Awake() => Array.ForEach(m_segments, segment => segment.Home = segment.Place.AnchoredPosition);

    protected override void OnEnable()
    {
        m_isSpent = false;
        foreach (TrapSegment segment in m_segments)
        {
            (float sine, float cosine) = MathF.SinCos((45 + Rng.Shared.Range(-m_maxArc / 2, m_maxArc / 2)) * Maths.DegreesToRadians);
            segment.Way = segment.Signs * new Vector2(cosine, sine) * Rng.Shared.Range(m_minTravel, m_maxTravel);
            segment.Spin = Rng.Shared.Range(-m_angularVelocity, m_angularVelocity);
            segment.Scale = Rng.Shared.Range(m_minScale, 1);
            segment.Show(0, 1, 0);
        }
    }

    private IEnumerator Burst()
    {
        for (float time = 0; time < m_duration; time += Time.Delta)
        {
            float share = time / m_duration;
            Array.ForEach(m_segments, segment => segment.Show(share, m_alphaOverTime.LastTime > 0 ? m_alphaOverTime.Evaluate(share * m_alphaOverTime.LastTime) : 1, time * 60));
            yield return null;
        }
        Array.ForEach(m_segments, segment => segment.Show(1, 0, 0));
        m_onExplodeComplete.Invoke();
    }

    /// <summary>One of the pictures, and the way that it takes this time.</summary>
    public sealed class TrapSegment
    {
        private readonly Image m_segment = null!;
        private readonly Direction m_directionHorizontal;
        private readonly Direction m_directionVertical;

        internal RectTransform Place => (RectTransform)m_segment.Transform;

        internal Vector2 Signs => new(m_directionHorizontal == Direction.Left ? -1 : 1, m_directionVertical == Direction.Down ? -1 : 1);

        internal Vector2 Home { get; set; }

        internal Vector2 Way { get; set; }

        internal float Spin { get; set; }

        internal float Scale { get; set; }

        internal void Show(float share, float alpha, float steps)
        {
            Place.AnchoredPosition = Home + (Way * share);
            Place.LocalScale = new Vector3(Maths.Lerp(1, Scale, share));
            Place.LocalEulerAngles = new Vector3(0, 0, Spin * steps);
            m_segment.Colour = m_segment.Colour.WithAlpha(alpha);
        }
    }
}
