using System.Globalization;
using Corvane.Backend;
using Corvane.Backend.Requests;
using Corvane.Data.Progress;
using Corvane.Localisation;
using StateServerApi;
using Tarvo.Enums;

namespace Corvane.Meta.Platform;

/// <summary>
/// Gives the device the news that come about while the game is in the background. Services schedule them when it goes there; all are dropped when it returns.
/// A desktop shows none of them. Which kinds of news the player wants is kept on the server.
/// </summary>
public sealed class NotificationManager : ComponentSingleton<NotificationManager>
{
    private readonly List<ScheduledNotification> m_scheduled = [];

    /// <summary>What the player has said of each kind. All news are wanted until then.</summary>
    private readonly Dictionary<NotificationCategory, bool> m_enabled = [];

    /// <summary>What the server does not know yet.</summary>
    private readonly HashSet<NotificationCategory> m_changed = [];

    public IReadOnlyList<ScheduledNotification> Scheduled => m_scheduled;

    public bool IsCategoryEnabled(NotificationCategory category) => m_enabled.GetValueOrDefault(category, true);

    /// <summary>Whether the game has such news, and the player wants them.</summary>
    public bool IsNotificationEnabled(Notification notification) => NotificationDefinition.Get(notification) is { Enabled: true } definition && IsCategoryEnabled(definition.Category);

    public void SetCategoryEnabled(NotificationCategory category, bool enabled)
    {
        if (enabled != IsCategoryEnabled(category))
        {
            m_enabled[category] = enabled;
            m_changed.Add(category);
        }
    }

    /// <summary>Tells the server what has changed. Whatever it does not confirm is told again the next time.</summary>
    public void CommitNotificationSettings()
    {
        if (m_changed.Count > 0)
        {
            NotificationSetting[] settings = [.. m_changed.Select(category => new NotificationSetting { Category = category, Enabled = m_enabled[category] })];
            RESTQueue.PostWithAuthorization(Endpoints.PlayerNotificationSettings, new NotificationSettingsRequest { Settings = settings }, RESTDispatch.CreateBinaryResponseHandler((_, _) => { }));
        }
    }

    /// <summary>Schedules news that the player wants to have. What is past is no news any more.</summary>
    /// <param name="fireDate">By the server's clock.</param>
    /// <param name="notification">What they say.</param>
    /// <param name="stringArgs">The values in their text.</param>
    public void ScheduleNotification(DateTime fireDate, Notification notification, params string[] stringArgs)
    {
        if (fireDate > ServerTime.CurrentTime && IsNotificationEnabled(notification))
        {
            NotificationDefinition definition = NotificationDefinition.Get(notification)!;
            Strings text = definition.NameStringIDs is { Count: > 0 } texts ? texts[Rng.Shared.Range(0, texts.Count)] : definition.NameStringID;
            m_scheduled.Add(new ScheduledNotification(fireDate, notification, string.Format(CultureInfo.CurrentCulture, StringTable.GetString(text), stringArgs)));
        }
    }

    protected override void Awake()
    {
        base.Awake();
        RESTDispatch.OnNotificationSettingsResult += OnReceivedNotificationSettings;
        if (AccountManager.Instance.OrNull()?.NotificationSettings is { } settings)
        {
            OnReceivedNotificationSettings(settings);
        }
    }

    protected override void OnDestroy()
    {
        RESTDispatch.OnNotificationSettingsResult -= OnReceivedNotificationSettings;
        base.OnDestroy();
    }

    protected override void OnApplicationPause(bool paused)
    {
        if (!paused)
        {
            m_scheduled.Clear();
        }
    }

    private void OnReceivedNotificationSettings(NotificationSettingsResult result)
    {
        foreach (NotificationSetting setting in (result.Settings ?? []).OfType<NotificationSetting>())
        {
            m_enabled[setting.Category] = setting.Enabled;
            m_changed.Remove(setting.Category);
        }
    }
}
