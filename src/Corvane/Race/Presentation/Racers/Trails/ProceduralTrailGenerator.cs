using Corvane.Platform;

namespace Corvane.Race.Presentation;

/// <summary>Draws a ribbon where its object has been in the last seconds, from places that it keeps at even intervals.</summary>
[ExecutionOrder(FrameOrder.Trails)]
public sealed class ProceduralTrailGenerator : Component
{
    private const int FewestCaptures = 2;

    private readonly BandRenderer m_meshFilter = null!;
    private readonly ProceduralTrailQualityConfig? m_qualityConfigs;
    private readonly Gradient m_colour = new();
    private readonly Queue<Capture> m_captures = new();
    private int m_captureCount = FewestCaptures;
    private Capture m_newest;
    private float m_trailLength;
    private float m_captureFrequency;
    private float m_trailWidth;
    private bool m_initialised;
    private (Vector3 Place, Vector3 Right)? m_end;

    /// <param name="trailLifetime">For how many seconds a place belongs to the trail.</param>
    /// <param name="trailWidth">Metres from edge to edge.</param>
    public void Initialise(float trailLifetime, float trailWidth)
    {
        (m_initialised, m_trailWidth, m_end) = (true, trailWidth, null);
        UpdateTrailLifetime(trailLifetime);
    }

    public void UpdateTrailLifetime(float trailLifetime) => m_captureFrequency = trailLifetime / m_captureCount;

    /// <summary>Lets the ribbon end where the object is now: it grows no further, and fades. Nothing new rises from it.</summary>
    public void Release()
    {
        m_end ??= (Transform.Position, Transform.Right);
        GetComponent<ParticleSystem>().OrNull()?.Stop();
    }

    public void Clear()
    {
        m_initialised = false;
        m_captures.Clear();
        m_trailLength = 0;
        m_meshFilter.Clear();
    }

    protected override void OnEnable()
    {
        m_captureCount = Math.Max(FewestCaptures, m_qualityConfigs.OrNull()?.GetCaptureQualityConfig(SupportedFeatures.GetCurrentLocalSetting()).CaptureCount ?? 0);
        m_captures.EnsureCapacity(m_captureCount + 1);
    }

    protected override void LateUpdate()
    {
        if (m_initialised && SceneRenderer.Current is not null)
        {
            if (m_end is null)
            {
                Sample();
            }
            else if (m_captures.Count > 0 && Time.Now - m_captures.Peek().Time > m_captureFrequency * m_captureCount)
            {
                Forget();
            }
            Draw();
        }
    }

    /// <summary>Keeps the object's place once in an interval, and forgets the oldest one for it.</summary>
    private void Sample()
    {
        if (m_captures.Count > 0 && Time.Now - m_newest.Time < m_captureFrequency)
        {
            return;
        }
        if (m_captures.Count >= m_captureCount)
        {
            Forget();
        }
        float distance = m_captures.Count > 0 ? Vector3.Distance(Transform.Position, m_newest.Position) : 0;
        m_newest = new Capture(Transform.Position, Transform.Right, Time.Now, distance);
        m_captures.Enqueue(m_newest);
        m_trailLength += distance;
    }

    private void Forget()
    {
        m_captures.Dequeue();
        m_trailLength -= m_captures.Count > 0 ? m_captures.Peek().Distance : 0;
    }

    /// <summary>From the oldest place to where the object is now.</summary>
    private void Draw()
    {
        m_meshFilter.Clear();
        if (m_captures.Count == 0)
        {
            return;
        }
        (Vector3 end, Vector3 across) = m_end ?? (Transform.Position, Transform.Right);
        float ahead = Vector3.Distance(end, m_newest.Position), length = m_trailLength + ahead, left = length;
        bool isFirst = true;
        foreach (Capture capture in m_captures)
        {
            left -= isFirst ? 0 : capture.Distance;
            isFirst = false;
            Add(capture.Position, capture.Right, left);
        }
        Add(end, across, 0);

        void Add(Vector3 place, Vector3 right, float behind) =>
            m_meshFilter.Add(place, right * (m_trailWidth / 2), m_colour.Evaluate(length > 0 ? Maths.Clamp01(behind / length) : 0));
    }

    /// <param name="Distance">Metres from the place before.</param>
    private readonly record struct Capture(Vector3 Position, Vector3 Right, double Time, float Distance);
}
