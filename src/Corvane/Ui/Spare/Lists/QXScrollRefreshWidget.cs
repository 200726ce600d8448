namespace Corvane.Ui.Lists;

/// <summary>Asks for new entries when a list is pulled far enough beyond its top and let go. A clip follows the finger, another one runs until they have come.</summary>
public sealed class QXScrollRefreshWidget : Component
{
    private readonly QXScrollRect m_scrollRect = null!;

    /// <summary>The share of the window's height that is a whole pull.</summary>
    private readonly float m_dragThreshold = 0.15f;

    /// <summary>The share of a whole pull that is enough.</summary>
    private readonly float m_activationPercentage = 0.6f;
    private readonly ClipPlayer? m_animation;
    private readonly string m_animationNamePull = "";
    private readonly string m_animationNameLoad = "";
    private readonly string m_animationNameEnd = "";
    private readonly EngineEvent m_onCancel = new();
    private readonly EngineEvent m_onComplete = new();
    private float m_progress;

    /// <summary>Comes when new entries are wanted; whoever fetches them calls the callback when they are there.</summary>
    public EngineEvent<Action> OnActivate { get; } = new();

    public bool Refreshing { get; private set; }

    protected override void OnEnable()
    {
        m_scrollRect.OnRubberDrag += OnDrag;
        m_scrollRect.OnDragReleased += OnEndDrag;
    }

    protected override void OnDisable()
    {
        m_scrollRect.OnRubberDrag -= OnDrag;
        m_scrollRect.OnDragReleased -= OnEndDrag;
    }

    private void OnDrag(float pull)
    {
        if (!Refreshing)
        {
            m_progress = Maths.Clamp01(pull / m_dragThreshold);
            Play(m_animationNamePull, speed: 0, from: m_progress);
        }
    }

    private void OnEndDrag()
    {
        float progress = m_progress;
        m_progress = 0;
        if (progress >= m_activationPercentage)
        {
            Refreshing = true;
            Play(m_animationNameLoad, speed: 1, from: 0);
            OnActivate.Invoke(Complete);
        }
        else if (progress > 0)
        {
            Play(m_animationNamePull, speed: -1, from: progress);
            m_onCancel.Invoke();
        }
    }

    private void Complete()
    {
        if (Refreshing)
        {
            Refreshing = false;
            Play(m_animationNameEnd, speed: 1, from: 0);
            m_onComplete.Invoke();
        }
    }

    private void Play(string clip, float speed, float from)
    {
        if (m_animation.OrNull() is { } player && clip.Length > 0)
        {
            player.Play(clip);
            (player[clip].Speed, player[clip].NormalizedTime) = (speed, from);
            player[clip].Sample();
        }
    }
}
