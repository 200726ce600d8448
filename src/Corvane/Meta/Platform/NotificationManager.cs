using System.Globalization;
using Corvane.Backend;
using Corvane.Backend.Requests;
using Corvane.Data.Progress;
using Corvane.Localisation;
using Corvane.Platform;
using StateServerApi;
using Tarvo.Enums;

namespace Corvane.Meta.Platform;

/// <summary>
/// Gives the desktop the news that come about while the game is in the background or closed. All are dropped when it returns.
/// Which kinds of news the player wants is kept on this device, and on the server for others.
/// </summary>
public sealed class NotificationManager : ComponentSingleton<NotificationManager>
{
    private const string UnwantedKey = "UnwantedNotifications", UnsentKey = "UnsentNotificationSettings";

    private readonly List<ScheduledNotification> m_scheduled = [];

    /// <summary>What the player does not want. Everything else is told.</summary>
    private readonly HashSet<NotificationCategory> m_unwanted = [];

    /// <summary>What the server does not know yet.</summary>
    private readonly HashSet<NotificationCategory> m_changed = [];

    /// <summary>Tells the player something outside the game; null where nobody looks, as in tests and tools.</summary>
    public static INotificationsNativeBridge? Desktop { get; set; }

    public IReadOnlyList<ScheduledNotification> Scheduled => m_scheduled;

    public bool IsCategoryEnabled(NotificationCategory category) => !m_unwanted.Contains(category);

    /// <summary>Whether the game has such news, and the player wants them.</summary>
    public bool IsNotificationEnabled(Notification notification) => NotificationDefinition.Get(notification) is { Enabled: true } definition && IsCategoryEnabled(definition.Category);

    public void SetCategoryEnabled(NotificationCategory category, bool enabled)
    {
        if (enabled ? m_unwanted.Remove(category) : m_unwanted.Add(category))
        {
            m_changed.Add(category);
        }
    }

    /// <summary>Keeps what has changed, and tells the server. Whatever it does not confirm is told again the next time.</summary>
    public void CommitNotificationSettings()
    {
        if (m_changed.Count == 0)
        {
            return;
        }
        QXPropertyStore.SaveImmediate();
        if (!RESTClient.IsOffline)
        {
            NotificationSetting[] settings = [.. m_changed.Select(category => new NotificationSetting { Category = category, Enabled = IsCategoryEnabled(category) })];
            RESTQueue.PostWithAuthorization(Endpoints.PlayerNotificationSettings, new NotificationSettingsRequest { Settings = settings }, RESTDispatch.CreateBinaryResponseHandler((_, _) => { }));
        }
    }

    /// <summary>Lets the system ask the player whether the game may tell anything, if it does so at all.</summary>
    public static void TryPromptForNotifications()
    {
        if (ExternalServicesManager.Allows(ExternalService.LocalNotifications))
        {
            _ = Desktop?.IsPermissionGranted;
        }
    }

    /// <summary>Schedules news that the player wants to have. What is past is no news any more.</summary>
    /// <param name="fireDate">By the server's clock.</param>
    /// <param name="notification">What they say.</param>
    /// <param name="stringArgs">The values in their text.</param>
    public void ScheduleNotification(DateTime fireDate, Notification notification, params string[] stringArgs)
    {
        if (fireDate > ServerTime.CurrentTime && IsNotificationEnabled(notification) && ExternalServicesManager.Allows(ExternalService.LocalNotifications))
        {
            NotificationDefinition definition = NotificationDefinition.Get(notification)!;
            Strings text = definition.NameStringIDs is { Count: > 0 } texts ? texts[Rng.Shared.Range(0, texts.Count)] : definition.NameStringID;
            m_scheduled.Add(new ScheduledNotification(fireDate, notification, string.Format(CultureInfo.CurrentCulture, StringTable.GetString(text), stringArgs)));
        }
    }

    protected override void Awake()
    {
        base.Awake();
        QXPropertyStore.AddHandlers(OnPropertyStoreLoad, OnPropertyStoreSave);
        RESTDispatch.OnNotificationSettingsResult += OnReceivedNotificationSettings;
        if (AccountManager.Instance.OrNull()?.NotificationSettings is { } settings)
        {
            OnReceivedNotificationSettings(settings);
        }
        Desktop?.Plan([]);
    }

    protected override void OnDestroy()
    {
        QXPropertyStore.RemoveHandlers(OnPropertyStoreLoad, OnPropertyStoreSave);
        RESTDispatch.OnNotificationSettingsResult -= OnReceivedNotificationSettings;
        base.OnDestroy();
    }

    protected override void OnApplicationPause(bool paused)
    {
        if (paused)
        {
            Plan();
        }
        else
        {
            m_scheduled.Clear();
            Desktop?.Plan([]);
        }
    }

    protected override void OnApplicationQuit() => Plan();

    /// <summary>Of several under one name the first is told.</summary>
    private void Plan()
    {
        m_scheduled.Clear();
        List<INotificationSource> sources = [];
        Scenes.FindComponents(includeInactive: false, sources);
        foreach (INotificationSource source in sources)
        {
            try
            {
                source.ScheduleNotifications(this);
            }
            catch (Exception failure)                                       // the others have news, too
            {
                QXOutput.LogException(failure, source, nameof(source.ScheduleNotifications));
            }
        }
        TimeSpan ahead = ServerTime.CurrentTime - DateTime.UtcNow;
        Desktop?.Plan([.. m_scheduled.OrderBy(one => one.FireDate).DistinctBy(one => one.Notification).Select(one => new PlannedNotice(one.FireDate - ahead, one.Text))]);
    }

    /// <summary>What the player has chosen since the server heard of it counts, and is told once more.</summary>
    private void OnReceivedNotificationSettings(NotificationSettingsResult result)
    {
        foreach (NotificationSetting setting in (result.Settings ?? []).OfType<NotificationSetting>())
        {
            if (setting.Enabled == IsCategoryEnabled(setting.Category))
            {
                m_changed.Remove(setting.Category);
            }
            else if (!m_changed.Contains(setting.Category))
            {
                _ = setting.Enabled ? m_unwanted.Remove(setting.Category) : m_unwanted.Add(setting.Category);
            }
        }
    }

    private void OnPropertyStoreLoad(QXPropertyList properties, bool isNewFile)
    {
        Read(UnwantedKey, m_unwanted);
        Read(UnsentKey, m_changed);

        void Read(string key, HashSet<NotificationCategory> into)
        {
            into.Clear();
            foreach (string name in properties.AsString(key).Split(' ', StringSplitOptions.RemoveEmptyEntries))
            {
                if (Enum.TryParse(name, out NotificationCategory category))
                {
                    into.Add(category);
                }
            }
        }
    }

    private void OnPropertyStoreSave(QXPropertyList properties)
    {
        properties.AddProperty(UnwantedKey, string.Join(' ', m_unwanted));
        properties.AddProperty(UnsentKey, string.Join(' ', m_changed));
    }
}
