namespace Corvane.Race.Presentation;

/// <summary>Turns the view over like a card while left and right are exchanged: it narrows to nothing and opens again mirrored.</summary>
public sealed class CameraViewInversion : Component
{
    private readonly float m_secondsToFlip = 1;
    private Camera m_thisCamera = null!;
    private float m_invertRange;
    private float m_target;

    public void ActivateInvert() => m_target = 1;

    public void DeactivateInvert() => m_target = 0;

    protected override void Awake() => m_thisCamera = GetComponent<Camera>()!;

    protected override void OnEnable()
    {
        QXEventDispatch.RegisterInterest(EventNames.ReverseControlsBegin, this);
        QXEventDispatch.RegisterInterest(EventNames.ReverseControlsEnd, this);
    }

    protected override void OnDisable() => QXEventDispatch.UnregisterAllInterests(this);

    protected override void Update()
    {
        if (m_invertRange == m_target)
        {
            return;
        }
        m_invertRange = Maths.MoveTowards(m_invertRange, m_target, Time.Delta / m_secondsToFlip);
        float turned = EaseUtilities.InOutSinusoidal(m_invertRange), width = Math.Abs(1 - (2 * turned));
        m_thisCamera.IsMirrored = turned > 0.5f;
        m_thisCamera.Viewport = new Rect((1 - width) / 2, m_thisCamera.Viewport.Y, width, m_thisCamera.Viewport.Height);
    }

    private void Event_ReverseControlsBegin() => ActivateInvert();

    private void Event_ReverseControlsEnd() => DeactivateInvert();
}
