namespace Corvane.Platform.Metrics;

/// <summary>
/// Keeps the game's events until their receiver has them. All that wait stand in a file, too, so that a game that is killed loses none; its next start sends them.
/// An event may then be sent a second time, which the receiver sees by its text.
/// </summary>
public sealed class AnalyticsSystem : ISystem
{
    /// <summary>So many fit into one request.</summary>
    private const int MaxBatchSize = 50;

    /// <summary>An event that failed once more than this is given up.</summary>
    private const int MaxSendAttempts = 3;

    private const int MaxUnready = 100, MaxWaiting = 2000;

    private readonly EventFile m_file;
    private readonly Func<bool> m_isCollectionAllowed, m_isSendingAllowed;
    private readonly Action<JSONArray, Action<bool>> m_post;

    /// <summary>Events that lack what only the login tells.</summary>
    private readonly List<IAnalyticsEvent> m_unready = [];

    /// <summary>In the order in which they happened. The list is another one once its events are forgotten.</summary>
    private List<QueuedEvent> m_waiting;

    /// <summary>How many of those that wait are to be sent as soon as possible.</summary>
    private int m_due;

    private int m_eventIndex;
    private bool m_isPosting;

    /// <summary>The receiver did not answer: it is left alone until the next session.</summary>
    private bool m_hasFailed;

    /// <param name="folder">Where the events are kept.</param>
    /// <param name="isCollectionAllowed">As soon as it is not, everything that waits is forgotten.</param>
    /// <param name="isSendingAllowed">Until it is, events wait.</param>
    /// <param name="post">Sends a batch, which is only good until it returns, and says once whether it has arrived.</param>
    public AnalyticsSystem(string folder, Func<bool> isCollectionAllowed, Func<bool> isSendingAllowed, Action<JSONArray, Action<bool>> post)
    {
        (m_isCollectionAllowed, m_isSendingAllowed, m_post) = (isCollectionAllowed, isSendingAllowed, post);
        m_file = new EventFile(folder);
        (m_waiting, m_eventIndex) = m_file.Load();
        m_due = m_waiting.Count;
        ProcessManager.SubscribeToAction(this, SystemAction.Update, _ => Update());
        ProcessManager.SubscribeToAction(this, SystemAction.AppShutdown, _ => m_waiting = []);      // an answer that still comes is for the next start
    }

    public void PushAnalyticsEvent(IAnalyticsEvent happened)
    {
        if (m_isCollectionAllowed())
        {
            if (m_unready.Count == MaxUnready)
            {
                m_unready.RemoveAt(0);
            }
            m_unready.Add(happened);
            TakeReady();
        }
    }

    public int GetEventIndex() => m_eventIndex++;

    public void ResetEventIndex() => m_eventIndex = 0;

    public void SendAnalyticsEvents(bool isSessionOver)
    {
        m_due = m_waiting.Count;
        m_hasFailed &= !isSessionOver;
        Update();                                                           // a game that loses its window may have no next frame
    }

    public void ClearAnalyticsEvents()
    {
        m_unready.Clear();
        (m_waiting, m_due) = ([], 0);
        m_file.Delete();
    }

    private void Update()
    {
        if (m_unready.Count == 0 && m_waiting.Count == 0)
        {
            return;
        }
        if (!m_isCollectionAllowed())
        {
            ClearAnalyticsEvents();
            return;
        }
        TakeReady();
        if (m_due > 0 && !m_isPosting && !m_hasFailed && m_isSendingAllowed())
        {
            Post(m_waiting, Math.Min(m_due, MaxBatchSize));
        }
    }

    private void TakeReady()
    {
        for (int i = 0; i < m_unready.Count;)
        {
            IAnalyticsEvent happened = m_unready[i];
            if (!happened.IsLateDataReady)
            {
                i++;
                continue;
            }
            m_unready.RemoveAt(i);
            using JSONHashtable data = happened.CreateData();
            if (JSONSerializer.Encode(data) is { } text)
            {
                Keep(new QueuedEvent(text, 0));
            }
        }
    }

    /// <summary>Who never allows that anything is sent does not fill the disk.</summary>
    private void Keep(QueuedEvent happened)
    {
        if (m_waiting.Count < MaxWaiting)
        {
            m_waiting.Add(happened);
            m_file.Add(happened, m_eventIndex);
        }
    }

    private void Post(List<QueuedEvent> events, int count)
    {
        m_isPosting = true;
        JSONArray batch = JSONArray.Spawn();
        foreach (QueuedEvent happened in events.Take(count))
        {
            batch.Add(JSONSerializer.Decode(happened.Data));
        }
        m_post(batch, hasArrived =>
        {
            m_isPosting = false;
            if (events == m_waiting)
            {
                TakeAnswer(count, hasArrived);
            }
        });
        batch.Release();
    }

    private void TakeAnswer(int count, bool hasArrived)
    {
        int before = m_waiting.Count;
        if (hasArrived)
        {
            m_waiting.RemoveRange(0, count);
        }
        else
        {
            m_hasFailed = true;
            for (int i = count - 1; i >= 0; i--)
            {
                m_waiting[i] = m_waiting[i] with { Attempts = m_waiting[i].Attempts + 1 };
                if (m_waiting[i].Attempts > MaxSendAttempts)
                {
                    m_waiting.RemoveAt(i);
                }
            }
        }
        m_due -= before - m_waiting.Count;
        m_file.Replace(m_waiting);
    }
}
