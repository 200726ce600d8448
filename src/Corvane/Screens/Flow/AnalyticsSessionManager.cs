using Corvane.Backend.Player;
using Corvane.Platform.Metrics;

namespace Corvane.Screens.Flow;

/// <summary>Cuts the player's time into sessions: after a long absence a new one begins. Counts the starts of the game, too.</summary>
public sealed class AnalyticsSessionManager : ISystem
{
    /// <summary>Who only looks something up is still here.</summary>
    private static readonly TimeSpan s_inactiveGracePeriod = TimeSpan.FromSeconds(60);
    private static readonly TimeSpan s_maxInactiveTime = TimeSpan.FromMinutes(30);
    private static readonly TimeSpan s_sessionMaxLength = TimeSpan.FromDays(1);

    /// <summary>Longer ago nobody asks.</summary>
    private const int MaxKnownSessions = 20;

    private readonly ServerCopy m_serverCopy;

    /// <summary>The last sessions of this device, and those of others that it has heard of: the server may name an older one if it has not heard of the latest.</summary>
    private readonly List<string> m_knownSessionIDs = [];
    private long m_sessionStartTimestamp;
    private long m_sessionSuspendedTimestamp;
    private float m_currentSessionLengthSeconds;

    /// <summary>The servers know the player, and have told whether the last session was here.</summary>
    private bool m_isActive;

    /// <summary>The player has turned to something else: that time does not count.</summary>
    private bool m_isAway;

    /// <summary>This start is not in the count that the server knows.</summary>
    private bool m_newBootSinceLastRefresh = true;

    public AnalyticsSessionManager()
    {
        m_serverCopy = new ServerCopy(callback => PlayerDataManager.SetAnalyticsSessionData(BootCount, SessionID, callback));
        ProcessManager.SubscribeToAction(this, SystemAction.Update, _ => m_currentSessionLengthSeconds += m_isActive && !m_isAway ? Time.UnscaledDelta : 0);
        ProcessManager.SubscribeToAction(this, SystemAction.AppShutdown, _ => Shutdown());
        QXPropertyStore.AddHandlers(OnPropertyStoreLoad, OnPropertyStoreSave);
        QXEventDispatch.RegisterInterest(EventNames.AnalyticsStateUpdated, this);
    }

    /// <summary>The starts of the game on all devices of the player.</summary>
    public int BootCount { get; private set; }

    /// <summary>Empty before the first session.</summary>
    public string SessionID { get; private set; } = "";

    private static long Now => DateTimeOffset.UtcNow.ToUnixTimeMilliseconds();

    /// <summary>Takes note that the player turns to the game, or away from it.</summary>
    public void ApplicationFocus(bool focused)
    {
        m_isAway = !focused;
        if (focused)
        {
            CheckForNewSession();
        }
        else
        {
            ApplicationReload();
            Analytics.ProcessManualQueue(AnalyticsSettings.SessionQueueCategory);
        }
    }

    /// <summary>The player is logged in: sessions count from now on.</summary>
    public void ActivateAnalyticsSessionManagement()
    {
        m_isActive = Analytics.IsSupported;
        CheckForNewSession();
    }

    /// <summary>The player is away for a moment: until the game has the window again, or has begun anew.</summary>
    public void ApplicationReload()
    {
        m_sessionSuspendedTimestamp = m_isActive ? Now : m_sessionSuspendedTimestamp;
        QXPropertyStore.SaveImmediate();
    }

    /// <summary>Begins a session unless the last one goes on.</summary>
    private void CheckForNewSession()
    {
        if (!m_isActive)
        {
            return;
        }
        bool isKnown = SessionID.Length > 0 && m_sessionSuspendedTimestamp > 0;
        var idle = TimeSpan.FromMilliseconds(Now - m_sessionSuspendedTimestamp);
        if (isKnown && (idle <= s_inactiveGracePeriod || (idle <= s_maxInactiveTime && Now - m_sessionStartTimestamp < s_sessionMaxLength.TotalMilliseconds)))
        {
            return;
        }
        MetricsCollector.Collect(new MetricsEvent.SessionEnd(isKnown ? (int)m_currentSessionLengthSeconds : -1));
        Analytics.ProcessManualQueue(AnalyticsSettings.SessionQueueCategory);
        (SessionID, m_currentSessionLengthSeconds) = (Guid.NewGuid().ToString(), 0);
        m_sessionStartTimestamp = m_sessionSuspendedTimestamp = Now;
        Remember(SessionID);
        Keep();
        Analytics.ResetEventIndex();
        MetricsCollector.Collect(new MetricsEvent.SessionStart());
    }

    private void Keep()
    {
        QXPropertyStore.SaveImmediate();
        m_serverCopy.Update();
    }

    private void Remember(string sessionID)
    {
        m_knownSessionIDs.Add(sessionID);
        m_knownSessionIDs.RemoveRange(0, Math.Max(0, m_knownSessionIDs.Count - MaxKnownSessions));
    }

    /// <summary>The player who has logged in may have played on another device since, which has ended the session of this one, or may be somebody new.</summary>
    private void Event_AnalyticsStateUpdated()
    {
        if (!Analytics.IsSupported)
        {
            return;
        }
        AnalyticsState known = PlayerStateManager.Instance!.LocalPlayerState.Analytics;
        if (known.SessionId.Length > 0 && !m_knownSessionIDs.Contains(known.SessionId))
        {
            Analytics.ClearAnalyticsEventsCached();
            (SessionID, m_sessionStartTimestamp, m_sessionSuspendedTimestamp) = (known.SessionId, Now, 0);
            Remember(SessionID);
        }
        if (known.BootCount == 0 || m_newBootSinceLastRefresh)
        {
            m_newBootSinceLastRefresh = false;
            BootCount = Math.Max(BootCount, known.BootCount + 1);
            Keep();
        }
    }

    /// <summary>Whoever ends the game turns away from it, unless that was before.</summary>
    private void Shutdown()
    {
        if (!m_isAway)
        {
            ApplicationReload();
        }
        m_serverCopy.Stop();
        QXEventDispatch.UnregisterAllInterests(this);
        QXPropertyStore.RemoveHandlers(OnPropertyStoreLoad, OnPropertyStoreSave);
    }

    private void OnPropertyStoreLoad(QXPropertyList properties, bool isNewFile)
    {
        BootCount = properties.AsInt("BootCountKey") + (BootCount == 0 ? 1 : 0);
        SessionID = properties.AsString("LastKnownSessionID");
        m_knownSessionIDs.Clear();
        m_knownSessionIDs.AddRange(properties.AsString("KnownSessionIDs").Split(',', StringSplitOptions.RemoveEmptyEntries));
        m_sessionStartTimestamp = properties.AsLong("SessionStartedTimestamp");
        m_sessionSuspendedTimestamp = properties.AsLong("SessionSuspendedTimestamp");
        m_currentSessionLengthSeconds = properties.AsFloat("CurrentSessionLengthSeconds");
    }

    private void OnPropertyStoreSave(QXPropertyList properties)
    {
        properties.AddProperty("BootCountKey", BootCount);
        properties.AddProperty("LastKnownSessionID", SessionID);
        properties.AddProperty("KnownSessionIDs", string.Join(',', m_knownSessionIDs));
        properties.AddProperty("SessionStartedTimestamp", m_sessionStartTimestamp);
        properties.AddProperty("SessionSuspendedTimestamp", m_sessionSuspendedTimestamp);
        properties.AddProperty("CurrentSessionLengthSeconds", m_currentSessionLengthSeconds);
    }
}
