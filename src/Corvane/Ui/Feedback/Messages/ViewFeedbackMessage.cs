using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Ui.Feedback;

/// <summary>A toast: slides in, stays for a while and slides out.</summary>
public abstract class ViewFeedbackMessage : Component, IPoolable<ViewFeedbackMessage>
{
    private readonly CanvasGroup m_mainVisibilityHandler = null!;
    private readonly QXAudioTypes m_onSpawnAudioType;
    private readonly float m_visibilityTime = 2.4f;
    private readonly float m_timeToSpawn = 0.22f;
    private readonly float m_timeToDismiss = 0.18f;
    private readonly float m_timeToReorder = 0.22f;
    private double m_shownAt;
    private Vector3 m_place;
    private (Vector3 Place, float Alpha) m_from;
    private (Vector3 Place, float Alpha) m_to;
    private float m_moveTime;
    private float m_moveLength;
    private bool m_isLeaving;

    /// <summary>Whether the toast has been seen long enough.</summary>
    public bool ShouldDismiss => Time.UnscaledNow - m_shownAt > m_visibilityTime + ExtraTime;

    public FeedbackMessage Told { get; private set; } = null!;

    public FeedbackMessageTypes MessageType => Told.MessageType;

    /// <summary>The seconds that this toast needs beyond those of its kind, since it has more to tell.</summary>
    protected virtual float ExtraTime => 0;

    public virtual void SetUp(FeedbackMessage message, Vector3 from, Vector3 to)
    {
        Told = message;
        m_shownAt = Time.UnscaledNow;
        Show(from, 0);
        m_isLeaving = false;
        Move(to, 1, m_timeToSpawn);
        QXUIEffectManager.Instance.OrNull()?.PlayAudioClip(m_onSpawnAudioType);
    }

    public void MoveTo(Vector3 place) => Move(place, 1, m_timeToReorder);

    public void Dismiss(Vector3 to)
    {
        m_isLeaving = true;
        Move(to, 0, m_timeToDismiss);
    }

    public void ClearInstance() => m_mainVisibilityHandler.Alpha = 0;

    protected override void Update()
    {
        if (m_moveTime < m_moveLength)
        {
            m_moveTime = Math.Min(m_moveTime + Time.UnscaledDelta, m_moveLength);
            float share = EaseUtilities.OutCubic(m_moveTime / m_moveLength);
            Show(Vector3.Lerp(m_from.Place, m_to.Place, share), float.Lerp(m_from.Alpha, m_to.Alpha, share));
        }
        else if (m_isLeaving)
        {
            SceneObjectPool<ViewFeedbackMessage>.Despawn(this);
        }
    }

    private void Move(Vector3 to, float alpha, float seconds) =>
        (m_from, m_to, m_moveTime, m_moveLength) = ((m_place, m_mainVisibilityHandler.Alpha), (to, alpha), 0, seconds);

    /// <summary>A toast unfolds from its left edge as it becomes visible.</summary>
    private void Show(Vector3 place, float alpha)
    {
        (m_place, m_mainVisibilityHandler.Alpha) = (place, alpha);
        Transform.LocalScale = new Vector3(alpha, 1, 1);
        Transform.LocalPosition = place - new Vector3((1 - alpha) * ((RectTransform)Transform).Rect.Width / 2, 0, 0);
    }
}
