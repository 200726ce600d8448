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
/// The server says which kinds of news the player wants; until it has, there are none. What it has said is kept on this device, too.
/// </summary>
public sealed class NotificationManager : ComponentSingleton<NotificationManager>
{
    private const string EnabledKey = "EnabledNotifications", UnsentKey = "UnsentNotificationSettings";

    /// <summary>Earlier versions kept what the player did not want.</summary>
    private const string UnwantedKey = "UnwantedNotifications";

    private readonly List<ScheduledNotification> m_scheduled = [];
    private readonly NotificationCategoryData[] m_notificationCategoryData = [.. Enum.GetValues<NotificationCategory>().Select(static category => new NotificationCategoryData(category))];

    /// <summary>Tells the player something outside the game; null where nobody looks, as in tests and tools.</summary>
    public static INotificationsNativeBridge? Desktop { get; set; }

    public IReadOnlyList<ScheduledNotification> Scheduled => m_scheduled;

    public bool IsCategoryEnabled(NotificationCategory category) => Find(category) is { IsEnabled: true };

    /// <summary>Whether the game has such news, and the player wants them.</summary>
    public bool IsNotificationEnabled(Notification notification) => NotificationDefinition.Get(notification) is { Enabled: true } definition && IsCategoryEnabled(definition.Category);

    public void SetCategoryEnabled(NotificationCategory category, bool enabled)
    {
        if (Find(category) is { } kind && kind.IsEnabled != enabled)
        {
            (kind.IsEnabled, kind.HasChanged) = (enabled, true);
        }
    }

    /// <summary>Keeps what has changed, and tells the server. Whatever it does not confirm is told again the next time.</summary>
    public void CommitNotificationSettings()
    {
        NotificationSetting[] settings =
            [.. m_notificationCategoryData.Where(kind => kind.HasChanged).Select(kind => new NotificationSetting { Category = kind.Category, Enabled = kind.IsEnabled })];
        if (settings.Length == 0)
        {
            return;
        }
        QXPropertyStore.SaveImmediate();
        if (!RESTClient.IsOffline)
        {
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
            if (Find(setting.Category) is not { } kind)
            {
                continue;
            }
            if (setting.Enabled == kind.IsEnabled)
            {
                kind.HasChanged = false;
            }
            else if (!kind.HasChanged)
            {
                kind.IsEnabled = setting.Enabled;
            }
        }
    }

    private NotificationCategoryData? Find(NotificationCategory category) => Array.Find(m_notificationCategoryData, kind => kind.Category == category);

    private void OnPropertyStoreLoad(QXPropertyList properties, bool isNewFile)
    {
        bool isOld = !properties.PropertyValid(EnabledKey) && properties.PropertyValid(UnwantedKey);
        string[] named = properties.AsString(isOld ? UnwantedKey : EnabledKey).Split(' '), unsent = properties.AsString(UnsentKey).Split(' ');
        foreach (NotificationCategoryData kind in m_notificationCategoryData)
        {
            (kind.IsEnabled, kind.HasChanged) = (named.Contains(kind.Category.ToString()) != isOld, unsent.Contains(kind.Category.ToString()));
        }
    }

    private void OnPropertyStoreSave(QXPropertyList properties)
    {
        properties.AddProperty(EnabledKey, Join(kind => kind.IsEnabled));
        properties.AddProperty(UnsentKey, Join(kind => kind.HasChanged));

        string Join(Func<NotificationCategoryData, bool> isMeant) => string.Join(' ', m_notificationCategoryData.Where(isMeant).Select(kind => kind.Category));
    }

    /// <summary>A kind of news that the player can switch on and off.</summary>
    private sealed class NotificationCategoryData(NotificationCategory category)
    {
        public NotificationCategory Category => category;

        public bool IsEnabled { get; set; }

        /// <summary>The server does not know it yet.</summary>
        public bool HasChanged { get; set; }
    }
}
