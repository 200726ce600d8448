namespace Corvane.Ui.Kit;

/// <summary>Lets an element bob up and down until it is told to stop; it ends on the ground.</summary>
public sealed class MenuSimpleBounce : Component
{
    private readonly RectTransform? m_bounceTarget;
    private readonly BounceStyle m_bounceStyle = BounceStyle.Pulsed;
    private readonly bool m_playOnEnable;
    private Vector2 m_startPosition;
    private bool m_playing;
    private Routine? m_animation;

    /// <summary>One soft rise in each round, or two quick ones.</summary>
    public enum BounceStyle { Smooth, Pulsed }

    /// <summary>Seconds that a round takes.</summary>
    public float BounceDuration { get; set; } = 1;

    /// <summary>How high it goes.</summary>
    public float BouncePixelHeight { get; set; } = 16;

    public void StartBouncing()
    {
        if (!m_playing && m_bounceTarget.OrNull() is { SceneObject.ActiveInHierarchy: true })
        {
            m_playing = true;
            StopRoutine(m_animation);
            m_animation = StartRoutine(CurveSteps.Repeat(() => BounceDuration, Show, () => m_playing));
        }
    }

    /// <summary>Lets the element finish its round and rest then.</summary>
    public void StopBouncing() => m_playing = false;

    /// <summary>Stops at once, on the ground.</summary>
    public void Reset()
    {
        StopRoutine(m_animation);
        m_playing = false;
        if (m_bounceTarget.OrNull() is { } target)
        {
            target.AnchoredPosition = m_startPosition;
        }
    }

    protected override void Awake() => m_startPosition = m_bounceTarget.OrNull()?.AnchoredPosition ?? default;

    protected override void OnEnable()
    {
        if (m_playOnEnable)
        {
            StartBouncing();
        }
    }

    protected override void OnDisable() => Reset();

    private void Show(float share)
    {
        float height = m_bounceStyle == BounceStyle.Smooth ? (1 - MathF.Cos(MathF.Tau * share)) / 2 : MathF.Abs(MathF.Sin(MathF.Tau * share));
        m_bounceTarget!.AnchoredPosition = m_startPosition + new Vector2(0, BouncePixelHeight * height);
    }
}
