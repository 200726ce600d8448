namespace Corvane.Platform.Metrics;

/// <summary>
/// Keeps the game's events until their receiver has them. All that wait stand in a file, too, so that a game that is killed loses none; its next start sends them.
/// An event may then be sent a second time, which the receiver sees by its text.
/// </summary>
public sealed class AnalyticsSystem : ISystem, IAnalytics
{
    private const string AnalyticsIdNotUsed = "analytics_id_not_used";

    private const int MaxUnready = 100, MaxWaiting = 2000;

    private readonly EventFile m_file;
    private readonly Action<Uri, JSONArray, Action<bool>> m_post;

    /// <summary>Events that lack what only the login tells, and where they go then.</summary>
    private readonly List<(IAnalyticsEvent Happened, int Category)> m_unready = [];

    /// <summary>Those that are on their way, or were the last to be.</summary>
    private readonly List<AnalyticsEventDataHolder> m_batch = [];

    /// <summary>In the order in which they happened. The list is another one once its events are forgotten.</summary>
    private List<AnalyticsEventDataHolder> m_waiting = [];

    private IAnalyticsSettings? m_settings;
    private Action<string, string>? m_exceptionHandler;
    private int m_eventIndex;
    private bool m_isPosting;

    /// <param name="folder">Where the events are kept.</param>
    /// <param name="post">Sends a batch, which is only good until it returns, and says once whether it has arrived.</param>
    public AnalyticsSystem(string folder, Action<Uri, JSONArray, Action<bool>> post)
    {
        (m_file, m_post) = (new EventFile(folder), post);
        ProcessManager.SubscribeToAction(this, SystemAction.Update, _ => Update());
    }

    public bool IsSupported => true;

    public string? AnalyticsId { get; private set; }

    public void Initialise(IAnalyticsSettings settings)
    {
        if (m_settings is not null)
        {
            QXOutput.LogError("Analytics has already been initialised!");
            return;
        }
        QXOutput.LogError(settings is { GameID: "" } or { Environment: "" } or { MaxQueueLength: < 1 } or { MaxSendAttempts: < 1 } or { MaxBatchSize: < 0 },
            "Analytics needs a game and an environment by name, and limits that let something through");
        m_settings = settings;
        AnalyticsId = settings.UseAnalyticsId ? FindAnalyticsId(settings.Environment) : AnalyticsIdNotUsed;
        (m_waiting, int nextIndex) = m_file.Load(settings.MaxReadFileSizeBytes);
        m_eventIndex = settings.PersistentEventIndex ? nextIndex : 0;
        if (settings.UseManagedExceptionHandler)
        {
            m_exceptionHandler = settings.ManagedExceptionHandlerCallback;
            QXEngineCore.Instance?.AddLogExceptionHandler(m_exceptionHandler);
        }
    }

    public void Shutdown()
    {
        if (m_exceptionHandler is not null)
        {
            QXEngineCore.Instance?.RemoveLogExceptionHandler(m_exceptionHandler);
        }
        m_unready.Clear();
        (m_settings, m_exceptionHandler, m_eventIndex, m_waiting) = (null, null, 0, []);        // an answer that still comes is for the next start
    }

    public IAnalyticsSettings? GetAnalyticsSettings() => m_settings;

    public int GetEventIndex() => m_settings is null ? -1 : m_eventIndex++;

    public void ResetEventIndex() => m_eventIndex = 0;

    public void PushAnalyticsEventToAutomaticQueue(IAnalyticsEvent happened) => Push(happened, AnalyticsEventDataHolder.Automatic);

    public void PushAnalyticsEventToManualQueue(IAnalyticsEvent happened, int category)
    {
        if (IsManual(category) && m_settings?.IsAnalyticsEventToManualQueueCollectionEnabled(category) == true)
        {
            Push(happened, category);
        }
        else
        {
            happened.ReleaseEvent();
        }
    }

    public void ProcessAnalyticsEventImmediately(IAnalyticsEvent happened) => Push(happened, AnalyticsEventDataHolder.Due);

    public void ProcessAutomaticQueueImmediately() => Send(one => one.Category == AnalyticsEventDataHolder.Automatic);

    public void ProcessManualQueue() => Send(one => one.Category != AnalyticsEventDataHolder.Automatic);

    public void ProcessManualQueue(int category)
    {
        if (IsManual(category))
        {
            Send(one => one.Category == category);
        }
    }

    public void ResendEventsFromDisk(string path)
    {
        if (m_settings is not null)
        {
            m_file.Read(path, m_settings.MaxReadFileSizeBytes).ForEach(Keep);
            EventFile.Delete(path);
        }
    }

    public void SaveCrashDataToDisk(IAnalyticsEvent happened)
    {
        if (m_settings is { IsAnalyticsEventsCollectionAllowed: true })
        {
            Write(happened, AnalyticsEventDataHolder.Due);
        }
        else
        {
            happened.ReleaseEvent();
        }
    }

    /// <summary>A game that loses its window may have no next frame.</summary>
    public void ApplicationPause(bool paused)
    {
        if (paused)
        {
            Update();
        }
    }

    public void ClearAnalyticsEventsCached()
    {
        m_unready.ForEach(one => one.Happened.ReleaseEvent());
        m_unready.Clear();
        m_waiting = [];
        m_file.Delete();
    }

    public void ClearManualAnalyticsEventsCachedForCategory(int category)
    {
        if (IsManual(category))
        {
            m_unready.RemoveAll(one => one.Category == category);
            m_waiting.RemoveAll(one => one.Category == category);
            m_file.Replace(m_waiting);
        }
    }

    /// <summary>Deletes the name of this device. The next start finds another one.</summary>
    public void ClearAnalyticsId()
    {
        if (m_settings is { UseAnalyticsId: true })
        {
            AnalyticsIdentifiersPreferences.ClearAnalyticsId(m_settings.Environment);
            AnalyticsId = null;
        }
    }

    private static string FindAnalyticsId(string environment)
    {
        string known = AnalyticsIdentifiersPreferences.GetLocalAnalyticsId(environment);
        if (known.Length == 0)
        {
            known = Guid.NewGuid().ToString();
            AnalyticsIdentifiersPreferences.OverrideStoredLocalSavedAnalyticsId(known, environment);
        }
        return known;
    }

    private static bool IsManual(int category)
    {
        QXOutput.LogError(category < 1, $"You can't use category {category}, it's a special category used internally");
        return category >= 1;
    }

    private void Push(IAnalyticsEvent happened, int category)
    {
        if (m_settings is not { IsAnalyticsEventsCollectionAllowed: true })
        {
            happened.ReleaseEvent();
            return;
        }
        if (m_unready.Count == MaxUnready)
        {
            m_unready[0].Happened.ReleaseEvent();
            m_unready.RemoveAt(0);
        }
        m_unready.Add((happened, category));
        TakeReady();
    }

    /// <summary>They leave with the next frame, if they may.</summary>
    private void Send(Func<AnalyticsEventDataHolder, bool> isMeant)
    {
        foreach (AnalyticsEventDataHolder one in m_waiting.Where(isMeant))
        {
            one.Category = AnalyticsEventDataHolder.Due;
        }
    }

    private void Update()
    {
        if (m_settings is null || (m_unready.Count == 0 && m_waiting.Count == 0))
        {
            return;
        }
        if (!m_settings.IsAnalyticsEventsCollectionAllowed)
        {
            ClearAnalyticsEventsCached();
            return;
        }
        TakeReady();
        if (!m_isPosting && m_settings.ServerBaseURL is { } receiver)
        {
            FillBatch(m_settings.IsAnalyticsEventsSendingAllowed, m_settings.MaxBatchSize == 0 ? int.MaxValue : m_settings.MaxBatchSize);
            if (m_batch.Count > 0)
            {
                Post(receiver, m_settings.MaxSendAttempts);
            }
        }
    }

    private void TakeReady()
    {
        for (int i = 0; i < m_unready.Count;)
        {
            (IAnalyticsEvent happened, int category) = m_unready[i];
            if (!happened.IsLateDataReady)
            {
                i++;
                continue;
            }
            m_unready.RemoveAt(i);
            Write(happened, category);
        }
    }

    private void Write(IAnalyticsEvent happened, int category)
    {
        happened.SetLateData();
        using (JSONHashtable data = happened.CreateData())
        {
            if (JSONSerializer.Encode(data) is { } text)
            {
                Keep(new AnalyticsEventDataHolder(text, category, happened.CanBeSentEarly));
            }
        }
        happened.ReleaseEvent();
        if (category == AnalyticsEventDataHolder.Automatic && m_waiting.Count(one => one.Category == category) >= m_settings!.MaxQueueLength)
        {
            ProcessAutomaticQueueImmediately();
        }
    }

    /// <summary>Who never allows that anything is sent does not fill the disk.</summary>
    private void Keep(AnalyticsEventDataHolder happened)
    {
        if (m_waiting.Count < MaxWaiting)
        {
            m_waiting.Add(happened);
            m_file.Add(happened, m_eventIndex);
        }
    }

    private void FillBatch(bool isSendingAllowed, int size)
    {
        m_batch.Clear();
        foreach (AnalyticsEventDataHolder one in m_waiting)
        {
            if (one.Category == AnalyticsEventDataHolder.Due && !one.IsSetAside && (isSendingAllowed || one.CanBeSentEarly) && m_batch.Count < size)
            {
                m_batch.Add(one);
            }
        }
    }

    private void Post(Uri receiver, int maxAttempts)
    {
        m_isPosting = true;
        List<AnalyticsEventDataHolder> waiting = m_waiting;
        JSONArray batch = JSONArray.Spawn();
        m_batch.ForEach(one => batch.Add(JSONSerializer.Decode(one.Data)));
        m_post(receiver, batch, hasArrived =>
        {
            m_isPosting = false;
            if (waiting == m_waiting)
            {
                m_batch.ForEach(one => one.Attempts += hasArrived ? 0 : 1);
                m_batch.ForEach(one => one.IsSetAside = one.Attempts > maxAttempts);
                m_waiting.RemoveAll(one => m_batch.Contains(one) && (hasArrived || one.Attempts > maxAttempts + 1));
                m_file.Replace(m_waiting);
            }
        });
        batch.Release();
    }
}
