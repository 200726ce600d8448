using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Ui.Feedback;

/// <summary>Shows toasts below each other; those that find no place wait.</summary>
public sealed class FeedbackMessageDisplayWidget : Component
{
    private readonly float m_desiredMessageHeight = 90;
    private readonly float m_desiredSpacingBetween = 6;
    private readonly int m_maximumAllowedMessages = 4;

    /// <summary>How many there may be while a dialog or another page than home has something to read below the first.</summary>
    private readonly int m_maximumBesideHome = int.MaxValue;
    private readonly Vector3 m_messageOffScreenOffset;

    /// <summary>How much lower toasts stand while a page holds the others back: answers come all the same, and are not to cover its tabs.</summary>
    private readonly float m_belowTabs;
    private readonly MessageTypeTemplatePair[] m_entryTemplates = [];
    private readonly List<ViewFeedbackMessage> m_spawnedMessages = [];
    private readonly List<FeedbackMessage> m_queuedMessages = [];
    private readonly Dictionary<ViewFeedbackMessage, SceneObjectPool<ViewFeedbackMessage>> m_registeredViews = [];
    private bool m_standsBelowTabs;

    /// <summary>Something else is to be read where the second toast would stand.</summary>
    public bool HasRoomForOneOnly { get; set; }

    private int Room => HasRoomForOneOnly ? 1 : DialogSystem.Instance.Empty && MenuSystem.Instance.CurrentPageID == (int)MenuPageIdentifier.home_page
        ? m_maximumAllowedMessages
        : Math.Min(m_maximumAllowedMessages, m_maximumBesideHome);

    protected override void OnEnable() => QXEventDispatch.RegisterInterest(EventNames.OnQueueFeedbackMessage, this);

    /// <summary>What was to be told is old when the display comes back.</summary>
    protected override void OnDisable()
    {
        QXEventDispatch.UnregisterAllInterests(this);
        m_queuedMessages.Clear();
        m_spawnedMessages.Clear();
        foreach (SceneObjectPool<ViewFeedbackMessage> pool in m_registeredViews.Values)
        {
            // those on their way out stand in no list any more
            pool.DespawnEntirePool();
        }
    }

    protected override void OnDestroy()
    {
        foreach (SceneObjectPool<ViewFeedbackMessage> pool in m_registeredViews.Values)
        {
            pool.DespawnAndDestroyEntirePool();
        }
    }

    protected override void Update()
    {
        if (m_standsBelowTabs != FeedbackMessageHold.IsAnyActive)
        {
            m_standsBelowTabs = !m_standsBelowTabs;
            Arrange();
        }
        if (m_spawnedMessages is [{ ShouldDismiss: true }, ..])
        {
            Dismiss(0);                                                     // they leave in the order in which they came
        }
        else if (m_spawnedMessages.FindIndex(static message => !MayShow(message.MessageType)) is >= 0 and int held)
        {
            Dismiss(held);
        }
        else if (m_spawnedMessages.Count > Room)
        {
            m_queuedMessages.Insert(0, m_spawnedMessages[^1].Told);
            Dismiss(m_spawnedMessages.Count - 1);
        }
        if (m_queuedMessages.Count > 0 && m_spawnedMessages.Count < Room && m_queuedMessages.Find(static message => MayShow(message.MessageType)) is { } next)
        {
            m_queuedMessages.Remove(next);
            Spawn(next);
        }
    }

    /// <summary>Answers to what the player does come at once; all else may have to wait.</summary>
    private static bool MayShow(FeedbackMessageTypes type) => type == FeedbackMessageTypes.GeneralFeedbackMessage || !FeedbackMessageHold.IsAnyActive;

    private void Event_OnQueueFeedbackMessage(FeedbackMessage message)
    {
        if (message.PushMessageToFront)
        {
            m_queuedMessages.Clear();
            while (m_spawnedMessages.Count > 0)
            {
                Dismiss(0);
            }
        }
        m_queuedMessages.Add(message);
    }

    private void Spawn(FeedbackMessage message)
    {
        if (FindTemplate(message.MessageType) is { } template && PoolOf(template).SpawnInstance() is { } view)
        {
            Vector3 place = PlaceOf(m_spawnedMessages.Count);
            m_spawnedMessages.Add(view);
            // on their way from above, lower ones would cross those that are being read
            view.SetUp(message, m_spawnedMessages.Count == 1 ? m_messageOffScreenOffset : place, place);
        }
    }

    private ViewFeedbackMessage? FindTemplate(FeedbackMessageTypes type) => m_entryTemplates.Find(type, static (pair, type) => pair.MessageTypes.Contains(type))?.Template;

    private SceneObjectPool<ViewFeedbackMessage> PoolOf(ViewFeedbackMessage template)
    {
        if (!m_registeredViews.TryGetValue(template, out SceneObjectPool<ViewFeedbackMessage>? pool))
        {
            m_registeredViews[template] = pool = SceneObjectPool<ViewFeedbackMessage>.CreatePool(
                template, Transform, m_maximumAllowedMessages, SceneObjectPool<ViewFeedbackMessage>.Behaviour.ExpandIfFull);
        }
        return pool;
    }

    private void Dismiss(int slot)
    {
        m_spawnedMessages[slot].Dismiss(m_messageOffScreenOffset);
        m_spawnedMessages.RemoveAt(slot);
        Arrange();
    }

    private void Arrange()
    {
        for (int i = 0; i < m_spawnedMessages.Count; i++)
        {
            m_spawnedMessages[i].MoveTo(PlaceOf(i));
        }
    }

    /// <summary>Below those that came before; some are higher than others.</summary>
    private Vector3 PlaceOf(int slot)
    {
        float top = m_standsBelowTabs ? m_belowTabs : 0;
        for (int i = 0; i < slot; i++)
        {
            top += Math.Max(m_desiredMessageHeight, ((RectTransform)m_spawnedMessages[i].Transform).Rect.Height) + m_desiredSpacingBetween;
        }
        return new Vector3(0, -top, 0);
    }
}
