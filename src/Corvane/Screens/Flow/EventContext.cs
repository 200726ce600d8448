using Corvane.Backend;
using Corvane.Backend.Player;
using Corvane.Input.Settings;
using Corvane.Platform;
using Corvane.Platform.Metrics;
using Tarvo.Enums;

namespace Corvane.Screens.Flow;

/// <summary>Adds to an event when, where and for whom it happened. The time is that of the event; what only the login tells is read when the event is written.</summary>
public sealed class EventContext(MetricsEvent happened) : IAnalyticsEvent
{
    /// <summary>Servers tell no version.</summary>
    private const string ServerVersion = "-1";

    private readonly long m_time = ServerTime.CurrentTimeMS;
    private readonly int m_index = Analytics.GetEventIndex();
    private readonly string m_controlMethod = SettingsManager.Instance.OrNull()?.SteeringScheme.GetString() ?? "";

    public bool IsLateDataReady => AccountManager.Instance.OrNull() is { IsPlaying: true } && Session is { SessionID.Length: > 0 } && ScreenManager.Instance.OrNull() is not null;

    private static AnalyticsSessionManager? Session => ProcessManager.GetSystemSafe<AnalyticsSessionManager>();

    /// <summary>Has everything counted from now on that the game collects.</summary>
    public static void Listen()
    {
        Ignore();
        MetricsCollector.Collected += Push;
    }

    public static void Ignore() => MetricsCollector.Collected -= Push;

    public JSONHashtable CreateData()
    {
        IAnalyticsSettings settings = Analytics.GetAnalyticsSettings()!;
        JSONHashtable data = JSONHashtable.Create(), session = JSONHashtable.Create();
        session.Add("session_id", Session?.SessionID ?? "");
        session.Add("evtm", m_time);
        session.Add("gid", settings.GameID);
        session.Add("client_version", MasterManifest.VersionNumber);
        session.Add("server_version", ServerVersion);
        session.Add("server_env", AccountManager.Instance?.ServerEnvironment ?? "");
        session.Add("event_idx", m_index);
        session.Add("league", PlayerStateManager.Instance?.LocalPlayerState.Tier.GetString() ?? "");
        session.Add("environment", settings.Environment);
        session.Add("camera_orientation", ScreenManager.Instance?.Orientation.ToString() ?? "");
        session.Add("control_method", m_controlMethod);
        data.Add("eventName", happened.EventName);
        data.Add("eventDetail", happened.FillEventDetail());
        data.Add("session", session);
        data.Add("deviceInfo", JSONHashtable.Create());
        return data;
    }

    private static void Push(MetricsEvent happened) => Analytics.PushAnalyticsEventToManualQueue(new EventContext(happened), AnalyticsSettings.SessionQueueCategory);
}
