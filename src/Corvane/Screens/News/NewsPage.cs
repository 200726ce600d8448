using Corvane.Localisation;
using Corvane.Meta.Economy;
using Corvane.Meta.Platform;
using Corvane.Screens.Flow;
using Corvane.Screens.Garage;
using Corvane.Screens.Home;
using Corvane.Ui.Feedback;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.News;

/// <summary>Tells what has happened lately and leads there, and lets the player choose what the desktop may tell while the game is away.</summary>
public sealed class NewsPage : GuiPageContent
{
    private readonly Transform m_rows = null!;
    private readonly string m_rowTemplate = "news_row";
    private readonly List<ViewNewsEntry> m_views = [];
    private NewsEntry[] m_shown = [];
    private NewsEntry? m_chosen;

    public Bindable<bool> HasNews { get; } = new();

    public Bindable<string> UnreadText { get; } = new("");

    /// <summary>The desktop shows no notices at all.</summary>
    public Bindable<bool> IsSilent { get; } = new();

    private static NewsHistory News => ProcessManager.GetSystem<NewsHistory>()!;

    public override void OnShow(GuiPageParameters? parameters)
    {
        base.OnShow(parameters);
        IsSilent.Value = NotificationManager.Desktop is { IsPermissionGranted: false };
        m_chosen = null;
        ShowNews();
        QXEventDispatch.RegisterInterest(EventNames.PlayerStateIngestUpdateComplete, this);
        AtHide(() => QXEventDispatch.UnregisterAllInterests(this));
    }

    /// <summary>Who has seen the page has read the news, and the desktop hears of the switches.</summary>
    public override void OnHide(GuiPageParameters? parameters, UISystemClosureReason reason)
    {
        base.OnHide(parameters, reason);
        if (reason != UISystemClosureReason.AppRestartClose)
        {
            News.MarkAllRead();
            NotificationManager.Instance.OrNull()?.CommitNotificationSettings();
        }
    }

    /// <summary>Goes to where the chosen thing is to be found.</summary>
    public void Action_ShowMe()
    {
        switch (m_chosen?.Category)
        {
            case null:
                break;
            case ClientNotificationCategory.NewProfileItems:
                OverlaySystem.Instance.ShowPage(OverlayPageIdentifier.player_profile);
                break;
            case ClientNotificationCategory.NewMissions or ClientNotificationCategory.QuestCompleted:
                ParentPage.Close();
                break;
            case ClientNotificationCategory.NewDrivers or ClientNotificationCategory.NewCarParts:
                MenuSystem.Instance.MoveToPage(MenuPageIdentifier.garage_page);
                break;
            case ClientNotificationCategory.NewGlimlets or ClientNotificationCategory.EventRewards:
                MenuSystem.Instance.MoveToPage(MenuPageIdentifier.garage_page, new DynamicGaragePageLoadParameters { PageEntry = DynamicPageEntry.Glimlets });
                break;
            case var _ when AppFlow.Offline:
                FeedbackMessageDispatcher.GenerateGeneralFeedbackMessage(StringTable.GetString("TITLE_OFFLINE_MODE"), pushMessageToFront: true);
                break;
            case ClientNotificationCategory.DailyFreeGiftAvailable:
                DialogSystem.Instance.ShowPage(DialogPageIdentifier.giveaway, new GiveawayDialogParameters(
                    FreeGiftManager.IsFreeGiftCollectable(FreeGiftType.DailyFreeGift) ? FreeGiftType.DailyFreeGift : FreeGiftType.Giveaway));
                break;
            case ClientNotificationCategory.EventStarted:
                MenuSystem.Instance.MoveToPage(MenuPageIdentifier.events_page);
                break;
            case ClientNotificationCategory.StoreEvents:
                MenuSystem.Instance.MoveToPage(MenuPageIdentifier.store_page);
                break;
            default:
                MenuSystem.Instance.MoveToPage(MenuPageIdentifier.tiers_page);
                break;
        }
    }

    /// <summary>The gift to which the page leads is taken while it is open.</summary>
    private void Event_PlayerStateIngestUpdateComplete()
    {
        if (!News.Entries.SequenceEqual(m_shown))
        {
            ShowNews();
        }
    }

    private void ShowNews()
    {
        m_shown = [.. News.Entries];
        while (m_views.Count < m_shown.Length)
        {
            m_views.Add(MakeRow(m_views.Count));
        }
        for (int i = 0; i < m_views.Count; i++)
        {
            m_views[i].SetActive(i < m_shown.Length);
            if (i < m_shown.Length)
            {
                m_views[i].Refresh(new ViewNewsEntryParameters(m_shown[i], NewsHistory.IsUnread(m_shown[i])));
            }
        }
        int unread = m_shown.Count(NewsHistory.IsUnread);
        (HasNews.Value, UnreadText.Value) = (m_shown.Length > 0, unread > 0 ? StringTable.GetString("LABEL_NEWS_UNREAD", unread) : "");
        Choose(Math.Max(0, Array.IndexOf(m_shown, m_chosen)));
    }

    private ViewNewsEntry MakeRow(int index)
    {
        SceneObject row = Instantiate(Engine.Resources.Load<SceneObject>(m_rowTemplate)!, m_rows);
        QXButton button = row.GetComponent<QXButton>()!;
        button.OnClick.AddListener(() => Choose(index));
        button.SetNavigationAction(() => Choose(index));
        return row.GetComponent<ViewNewsEntry>()!;
    }

    private void Choose(int index)
    {
        m_chosen = m_shown.ElementAtOrDefault(index);
        for (int i = 0; i < m_views.Count; i++)
        {
            m_views[i].Choose(i == index);
        }
    }
}
