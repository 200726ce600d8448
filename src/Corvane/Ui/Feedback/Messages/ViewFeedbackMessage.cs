using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Ui.Feedback;

/// <summary>A toast: slides in, stays for a while and slides out.</summary>
public abstract class ViewFeedbackMessage : Component, IPoolable<ViewFeedbackMessage>
{
    private readonly CanvasGroup m_mainVisibilityHandler = null!;
    private readonly float m_visibilityTime = 2.4f;
    private readonly float m_timeToSpawn = 0.22f;
    private readonly float m_timeToDismiss = 0.18f;
    private readonly float m_timeToReorder = 0.22f;
    private Routine? m_move;
    private double m_shownAt;
    private Vector3 m_place;

    /// <summary>Whether the toast has been seen long enough.</summary>
    public bool ShouldDismiss => Time.UnscaledNow - m_shownAt > m_visibilityTime;

    public FeedbackMessageTypes MessageType { get; private set; }

    public virtual void SetUp(FeedbackMessage message, Vector3 from, Vector3 to)
    {
        MessageType = message.MessageType;
        m_shownAt = Time.UnscaledNow;
        Show(from, 0);
        Move(to, 1, m_timeToSpawn, null);
    }

    public void MoveTo(Vector3 place) => Move(place, 1, m_timeToReorder, null);

    public void Dismiss(Vector3 to) => Move(to, 0, m_timeToDismiss, () => SceneObjectPool<ViewFeedbackMessage>.Despawn(this));

    public void ClearInstance() => m_mainVisibilityHandler.Alpha = 0;

    private void Move(Vector3 to, float alpha, float seconds, Action? onEnd)
    {
        StopRoutine(m_move);
        Vector3 from = m_place;
        float fromAlpha = m_mainVisibilityHandler.Alpha;
        m_move = StartRoutine(CurveSteps.Glide(seconds, time =>
        {
            float share = EaseUtilities.OutCubic(time);
            Show(Vector3.Lerp(from, to, share), float.Lerp(fromAlpha, alpha, share));
        }, onEnd));
    }

    /// <summary>A toast unfolds from its left edge as it becomes visible.</summary>
    private void Show(Vector3 place, float alpha)
    {
        (m_place, m_mainVisibilityHandler.Alpha) = (place, alpha);
        Transform.LocalScale = new Vector3(alpha, 1, 1);
        Transform.LocalPosition = place - new Vector3((1 - alpha) * ((RectTransform)Transform).Rect.Width / 2, 0, 0);
    }
}
